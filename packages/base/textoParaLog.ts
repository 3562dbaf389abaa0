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
/** Names that look secret, but hold a yes or no. */
const INOCENTES = 'senhaExpirada|deveAlterarSenha';
const SEGREDO = `(?!(?:${INOCENTES})(?![\\w.-]))(?=[\\w.-]*?(?:${PARTES})|(?:${NOMES})(?![\\w.-]))[\\w.-]+`;

const NOME_SECRETO = new RegExp(`^${SEGREDO}$`, 'i');

const ehSegredo = (nome: string): boolean => NOME_SECRETO.test(nome);

/** A value that writes its own text. */
export interface ComTextoParaLog {
  textoParaLog(): string;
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
  if (escreveSeuTexto(valor)) return valor.textoParaLog();
  if (Array.isArray(valor)) {
    const itens = valor.slice(0, MAXIMO_DE_ITENS).map((item) => textoParaLog(item, nivel + 1));
    if (valor.length > MAXIMO_DE_ITENS) itens.push(`… ${valor.length} itens`);
    return `[${itens.join(', ')}]`;
  }
  return `{${entradasParaLog(Object.entries(valor), nivel)}}`;
}

/** "id", "idPlano": they say what something was about, and nobody's name. */
export const ehId = (nome: string): boolean => /^id([A-Z]|$)/.test(nome);

/**
 * What a report tells of the body of a request or a reply: which keys it has, the ids among them, and what the
 * back-end says. Everything else are people's names, papers, places and texts.
 */
export function resumoDoCorpo(corpo: string): string {
  if (corpo === '' || corpo.trimStart().startsWith('<')) return mascararTexto(corpo);
  try {
    return resumir(JSON.parse(corpo));
  } catch {
    return `${corpo.length} caracteres`;
  }
}

function resumir(valor: unknown): string {
  if (Array.isArray(valor)) {
    const ids = valor.slice(0, MAXIMO_DE_ITENS).flatMap((item) => Object(item).id ?? []);
    return `${valor.length} itens: ${ids.join(', ')}`;
  }
  if (typeof valor !== 'object' || valor === null) return typeof valor;
  const entradas = Object.entries(valor).map(([nome, dentro]) =>
    ehId(nome) || nome === 'message' ? `${nome}: ${mascararTexto(String(dentro))}` : nome,
  );
  return `{${entradas.join(', ')}}`;
}

/** The entries of a map or a state: "nome: valor, senha: ***". */
function entradasParaLog(entradas: readonly (readonly [string, unknown])[], nivel: number): string {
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
