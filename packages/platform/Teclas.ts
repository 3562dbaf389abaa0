import type { Escrita } from '#/base/Escrita';

/** For so many milliseconds after the app has heard of a key, a phone may not yet show the answer. */
const ATRASO = 1_000;

/** What people type into one field of a phone. */
export class Teclas {
  /** What the field held after the last key, as it was typed, and what the app has made of it. */
  #digitado = '';
  #resposta = '';
  /** When the app has heard of it. */
  #ultima = Number.NEGATIVE_INFINITY;

  /**
   * Writes what the field holds after a key, as if the phone had shown the last answer in time.
   * @param digitadaEm When people typed it. While the app is busy, it hears of a key only later.
   */
  receber(
    novo: string,
    { ler, escrever }: Pick<Escrita, 'ler' | 'escrever'>,
    digitadaEm = performance.now(),
    agora = performance.now(),
  ): void {
    const atrasada =
      digitadaEm - this.#ultima < ATRASO &&
      // The app has changed the text itself, such as after a message was sent: only a letter more is surely late. A
      // whole word, written in one go, may look like the old text with a letter less.
      (ler() === this.#resposta || novo.length > this.#digitado.length);
    escrever(atrasada ? teclaNoTexto(ler(), this.#digitado, novo) : novo);
    this.#digitado = novo;
    this.#resposta = ler();
    this.#ultima = agora;
  }
}

/**
 * The text that a field would hold if it had shown the last answer in time. Phones drop an answer that comes after the
 * next key: that key has then changed the text as it was typed, without what a mask had made of it.
 */
function teclaNoTexto(
  /** What the field should have shown before this key. */
  mostrado: string,
  /** What it held after the key before this one, as it was typed. */
  digitado: string,
  novo: string,
): string {
  const atrasada = tecla(digitado, novo);
  // Deleting at the end of "632," looks as if "6,32" had lost its comma.
  if (!atrasada || (tecla(mostrado, novo)?.resto ?? Infinity) <= atrasada.resto) return novo;
  const { apagado, inserido, resto } = atrasada;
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
