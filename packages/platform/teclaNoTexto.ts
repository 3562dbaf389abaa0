/**
 * The text that a field would hold if it had shown the last answer in time. Phones drop an answer that comes after the
 * next key: that key has then changed the text as it was typed, without what a mask had made of it.
 */
export function teclaNoTexto(
  /** What the field should have shown before this key. */
  mostrado: string,
  /** What it held after the key before this one, as it was typed. */
  digitado: string,
  novo: string,
): string {
  if (mostrado === digitado || tecla(mostrado, novo)) return novo;
  const { apagado, inserido, resto } = tecla(digitado, novo) ?? {};
  if (apagado === undefined || resto === undefined) return novo;
  const fim = Math.max(mostrado.length - resto, 0);
  return mostrado.slice(0, Math.max(fim - apagado, 0)) + inserido + mostrado.slice(fim);
}

/** What one key has changed in a text, and how many characters follow it. Nothing if it took more than a key. */
function tecla(antes: string, depois: string) {
  const menor = Math.min(antes.length, depois.length);
  let iguais = 0;
  while (iguais < menor && antes[iguais] === depois[iguais]) iguais++;
  let resto = 0;
  while (resto < menor - iguais && antes.at(-1 - resto) === depois.at(-1 - resto)) resto++;
  const apagado = antes.length - iguais - resto;
  const inserido = depois.slice(iguais, depois.length - resto);
  return apagado + inserido.length === 1 ? { apagado, inserido, resto } : undefined;
}
