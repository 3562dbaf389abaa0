/** What an avatar shows of a person whose photo isn't there, the same on every device and every day. */

/** A letter with its accents, a flag, or an emoji with its tone and companions. */
const PRIMEIRO_CARACTERE =
  /^(?:[\u{1F1E6}-\u{1F1FF}]{2}|.(?:[\u0300-\u036F\uFE0F\u20E3\u{1F3FB}-\u{1F3FF}]|\u200D.)*)/su;

const inicial = (nome: string): string => PRIMEIRO_CARACTERE.exec(nome)?.[0] ?? '';

/**
 * Some records give the whole name as the first, others have no last one: the same person has the same letters and
 * colour with all of them.
 */
export function primeiroEUltimo(nome: string, sobrenome = ''): readonly [primeiro: string, ultimo: string] {
  const [primeiro = '', ...outros] = nome.trim().split(/\s+/);
  return [primeiro, sobrenome.trim().split(/\s+/).at(-1) || outros.at(-1) || ''];
}

export function iniciaisDoNome(nome: string, sobrenome = ''): string {
  const iniciais = inicial(nome) + inicial(sobrenome);
  return nome && sobrenome ? iniciais.toUpperCase() : iniciais || 'Erro';
}

/** Names of the same length share a colour. */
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

/** Numbers from 0 up to 1 that follow from the seed alone. */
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

/** Photos are receipts' neighbours in the back-end: their address holds their number, beside what may change. */
export function chaveDeCacheDaFoto(url: string): string | undefined {
  const [, numero] = /comprovantes\/([^/]*)/.exec(url) ?? [];
  return numero && /^\d+$/.test(numero) ? String(Number(numero)) : undefined;
}
