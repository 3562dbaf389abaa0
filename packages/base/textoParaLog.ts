/**
 * The one place that decides what logs and crash reports may show. Whatever leaves the app for a log
 * passes through `textoParaLog` (values) or `mascararTexto` (texts that somebody else wrote).
 */

const MASCARA = '***';
const MAXIMO_DE_ITENS = 20;
const MAXIMO_DE_NIVEIS = 6;

/** In names of passwords, tokens, sessions' ids, codes and verifiers. */
const PARTES = 'senha|password|pwd|token|sessionid|cookie|verifier|secret|authorization';
/** Whole names: a PIN, and who people are, where they live and bank. */
const NOMES =
  'pin|cpf|rg|passaporte|documento|dataNascimento|contaBancaria|telefone|celular|\\w+Residencia|enderecoCompleto\\w*';
/** Names that only speak of a secret. */
const INOCENTES = 'senhaExpirada|deveAlterarSenha';
const SEGREDO = `(?!(?:${INOCENTES})(?![\\w.-]))(?=[\\w.-]*?(?:${PARTES})|(?:${NOMES})(?![\\w.-]))[\\w.-]+`;

const NOME_SECRETO = new RegExp(`^${SEGREDO}$`, 'i');

const ehSegredo = (nome: string): boolean => NOME_SECRETO.test(nome);

/** A value that writes its own text, with its secrets masked. */
export interface ComTextoParaLog {
  textoParaLog(nivel: number): string;
}

const escreveSeuTexto = (valor: object): valor is ComTextoParaLog =>
  typeof (valor as Partial<ComTextoParaLog>).textoParaLog === 'function';

export function textoParaLog(valor: unknown, nivel = 0): string {
  if (typeof valor === 'string') return mascararTexto(valor);
  if (typeof valor === 'function') return valor.name || 'função';
  if (typeof valor !== 'object' || valor === null) return String(valor ?? null);
  if (valor instanceof Error) return mascararTexto(String(valor));
  if (valor instanceof Uint8Array) return `${valor.length} bytes`;
  if (nivel > MAXIMO_DE_NIVEIS) return '…';
  if (escreveSeuTexto(valor)) return valor.textoParaLog(nivel);
  if (Array.isArray(valor)) {
    const itens = valor.slice(0, MAXIMO_DE_ITENS).map((item) => textoParaLog(item, nivel + 1));
    if (valor.length > MAXIMO_DE_ITENS) itens.push(`… ${valor.length} itens`);
    return `[${itens.join(', ')}]`;
  }
  return `{${entradasParaLog(Object.entries(valor), nivel)}}`;
}

/** The entries of a map, a record or a state: "nome: valor, senha: ***". */
export function entradasParaLog(entradas: readonly (readonly [string, unknown])[], nivel: number): string {
  return entradas
    .filter(([, valor]) => valor !== undefined)
    .map(([nome, valor]) => `${nome}: ${ehSegredo(nome) ? MASCARA : textoParaLog(valor, nivel + 1)}`)
    .join(', ');
}

/** "senha": "x", senha: x and senha=x, as JSON (also inside JSON), maps, headers and addresses write them. */
const PAR_SECRETO = new RegExp(
  `(?<![\\w.-])(${SEGREDO})(\\\\*["']?\\s*[:=]\\s*)(?:(\\\\*["'])(?:.*?[^\\\\])??\\3|\\{[^{}]*\\}|[^"',;&{}\\[\\]<>\\n]+)`,
  'gi',
);
const ELEMENTO_SECRETO = new RegExp(`(<(?:\\w+:)?${SEGREDO}>)[^<]+`, 'gi');

/** Masks the secrets inside a text that somebody else wrote: a body, an address, an error's message. */
export const mascararTexto = (texto: string): string =>
  texto.replace(PAR_SECRETO, `$1$2${MASCARA}`).replace(ELEMENTO_SECRETO, `$1${MASCARA}`);
