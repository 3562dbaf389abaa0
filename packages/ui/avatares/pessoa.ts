/** The initials and the colour that stand for a person without a photo. They are the same on every device and day. */

/** Matches the first letter with its accents, or a whole flag or emoji. */
const PRIMEIRO_CARACTERE =
  /^(?:[\u{1F1E6}-\u{1F1FF}]{2}|.(?:[\u0300-\u036F\uFE0F\u20E3\u{1F3FB}-\u{1F3FF}]|\u200D.)*)/su;

const inicial = (nome: string): string => PRIMEIRO_CARACTERE.exec(nome)?.[0] ?? '';

/**
 * The first and the last of a person's names. Some records have the whole name in the first field, so the fields alone
 * would give other initials.
 */
export function primeiroEUltimo(nome: string, sobrenome = ''): readonly [primeiro: string, ultimo: string] {
  const [primeiro = '', ...outros] = nome.trim().split(/\s+/);
  return [primeiro, sobrenome.trim().split(/\s+/).at(-1) || outros.at(-1) || ''];
}

export function iniciaisDoNome(nome: string, sobrenome = ''): string {
  const iniciais = inicial(nome) + inicial(sobrenome);
  return nome && sobrenome ? iniciais.toUpperCase() : iniciais || 'Erro';
}

/** The colour of a person's avatar, chosen by the length of the names. */
export function corDoAvatar(nome: string, sobrenome = ''): string {
  const sortear = gerador(nome.length + sobrenome.length);
  const matiz = Math.round(sortear() * 360);
  const saturacao = Math.round(20 + sortear() * 80) / 100;
  const brilho = Math.round(50 + sortear() * 34) / 100;
  const canais = [5, 3, 1].map((deslocamento) => {
    const setor = (deslocamento + matiz / 60) % 6;
    const canal = brilho * (1 - saturacao * Math.max(0, Math.min(setor, 4 - setor, 1)));
    return Math.round(canal * 255)
      .toString(16)
      .padStart(2, '0');
  });
  return `#${canais.join('')}`.toUpperCase();
}

/** Makes a generator of numbers from 0 up to 1. The same seed always gives the same numbers. */
function gerador(semente: number): () => number {
  let estado = semente;
  const sortearBits = (bits: number): number => {
    estado = (estado + 0x6d2b79f5) | 0;
    let mistura = Math.imul(estado ^ (estado >>> 15), estado | 1);
    mistura ^= mistura + Math.imul(mistura ^ (mistura >>> 7), mistura | 61);
    return (mistura ^ (mistura >>> 14)) >>> (32 - bits);
  };
  return () => (sortearBits(26) * 2 ** 27 + sortearBits(27)) / 2 ** 53;
}

/** A key for a photo's address that stays the same while other parts of the address change: the photo's number. */
export function chaveDeCacheDaFoto(url: string): string | undefined {
  const [, numero] = /comprovantes\/([^/]*)/.exec(url) ?? [];
  return numero && /^\d+$/.test(numero) ? String(Number(numero)) : undefined;
}
