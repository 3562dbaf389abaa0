import { iguais } from './igualdade';
import { mascararTexto, textoParaLog } from './textoParaLog';

/**
 * Two kinds of trouble. An exception comes from outside our code and was to be expected: a refused
 * request, a malformed reply, a store that can't open. Anything else that is thrown is a fault of
 * our own code. Each layer that catches something says where it happened and keeps the cause.
 */
export class AppException extends Error {
  override name = 'AppException';
}

/** The plain exception that carries only a text. */
export class GeneralException extends AppException {
  override name = 'Exception';
}

/** An operation needs the stored session and there is none. */
export class SemSessaoException extends AppException {
  override name = 'SemSessaoException';
}

/** The device has no room left for what should be kept. */
export class SemEspacoException extends AppException {
  override name = 'SemEspacoException';
  constructor(opcoes?: ErrorOptions) {
    super('O aparelho está sem espaço', opcoes);
  }
}

/** A reply that the response check refused. */
export class HttpStatusException extends AppException {
  override name = 'HttpStatusException';
  constructor(
    message: string,
    readonly status: number,
    readonly body: string,
    readonly url: string,
  ) {
    super(message);
  }
  override toString(): string {
    return `${this.name}(${this.status}, ${this.message}, ${this.url})`;
  }
}

/** The back-end has refused what people asked for, and the app knows the reason. */
export abstract class RecusaException extends AppException {}

/** The status of the back-end's answer, if there was one. */
export function statusDaFalha(erro: unknown): number | undefined {
  const origem = origemDaFalha(erro);
  return origem instanceof HttpStatusException ? origem.status : undefined;
}

/** Whether the back-end says that what was asked for doesn't exist, or no more. */
export const naoExisteMais = (erro: unknown): boolean => statusDaFalha(erro) === 404;

/** Gives nothing if the back-end says that what was asked for doesn't exist. */
export async function seExistir<T>(consulta: Promise<T>): Promise<T | undefined> {
  try {
    return await consulta;
  } catch (erro) {
    if (naoExisteMais(erro)) return undefined;
    throw erro;
  }
}

/** Whether the back-end failed in the middle, or took too long (408): it may have done what it was asked for. */
export function falhouNoMeio(erro: unknown): boolean {
  const status = statusDaFalha(erro) ?? 0;
  return status >= 500 || status === 408;
}

/** Whether the back-end answered no. After any other failure it may have done what it was asked for. */
export const foiRecusado = (erro: unknown): boolean =>
  origemDaFalha(erro) instanceof RecusaException ||
  ((statusDaFalha(erro) ?? 0) >= 400 && !falhouNoMeio(erro));

/** Whether the back-end may still be working on a request: nobody has answered, or only who was tired of waiting. */
export const podeEstarEmCurso = (erro: unknown): boolean =>
  !foiRecusado(erro) && [undefined, 408, 502, 504].includes(statusDaFalha(erro));

/** Why the back-end answered no, in its own words, if it has said so and people can read it. */
export const motivoDoBackend = (erro: unknown): string | undefined =>
  foiRecusado(erro) ? palavrasDoBackend(erro) : undefined;

/** The same, also if the back-end has failed. */
export function palavrasDoBackend(erro: unknown): string | undefined {
  const origem = origemDaFalha(erro);
  const texto = origem instanceof HttpStatusException ? origem.message.trim() : '';
  // That the session has expired doesn't concern people: the app renews it, if not now, then with the next attempt.
  if (!texto || DO_FRAMEWORK.test(texto) || statusDaFalha(erro) === 401) return undefined;
  return texto.length > MAIOR_MOTIVO ? `${texto.slice(0, MAIOR_MOTIVO)}...` : texto;
}

/** With more, a message would cover half a small screen. */
const MAIOR_MOTIVO = 240;

/** The back-end speaks Portuguese. What its framework says by itself is English, and meant for its developers. */
const DO_FRAMEWORK = /(^|\s)(is|has|was|not|cannot|must|contains)\s|Exception\b/i;

/**
 * Wraps what a platform service or a library threw, once, at the border: from here on it is an
 * exception like any other.
 */
export const comoExcecao = (erro: unknown): AppException =>
  erro instanceof AppException ? erro : new GeneralException(String(erro), { cause: erro });

/** The name of an object's type, as failures and reports write it. Builds keep class names. */
export const nomeDoTipo = (objeto: object): string => objeto.constructor.name;

interface LocalDaFalha {
  /** The module's word ("core", "planos"), or the box of a store. */
  readonly package?: string | undefined;
  /** The type that failed, or a base address. */
  readonly area?: string | undefined;
  /** The operation that failed. */
  readonly acao?: string | undefined;
  /** Names the failure's origin; taken from the cause when not given. */
  readonly key?: string | undefined;
}

interface DadosDaExcecao extends LocalDaFalha {
  readonly cause?: ExceptionFailure | undefined;
  readonly context?: readonly string[] | undefined;
}

/** An exception together with the place where it was caught. */
export abstract class ExceptionFailure extends AppException {
  override readonly cause: ExceptionFailure | undefined;
  readonly package: string | undefined;
  readonly area: string | undefined;
  readonly acao: string | undefined;
  readonly key: string | undefined;
  readonly context: readonly string[] | undefined;

  constructor(dados: DadosDaExcecao) {
    super();
    this.cause = dados.cause;
    this.package = dados.package;
    this.area = dados.area;
    this.acao = dados.acao;
    this.key = dados.key ?? dados.cause?.key;
    this.context = dados.context;
  }

  /** Lines that a report adds to the failure's place. */
  get detalhes(): readonly string[] {
    return [''];
  }

  /** The failure with its place: "RepositoryException sincronizar PedidoRepository". */
  override toString(): string {
    return [this.name, this.acao, this.area].filter(Boolean).join(' ');
  }

  /** The exception at the end of the chain of causes. */
  get rootException(): AppException | undefined {
    let raiz: AppException | undefined;
    for (let falha = this.cause; falha; falha = falha.cause) {
      if (falha instanceof WrappedException) raiz = falha.exception;
    }
    return raiz;
  }
}

export class WrappedException extends ExceptionFailure {
  override name = 'WrappedException';
  constructor(readonly exception: AppException) {
    super({ acao: '', area: '', package: '' });
  }
}

export class StoreException extends ExceptionFailure {
  override name = 'StoreException';
}

export class RepositoryException extends ExceptionFailure {
  override name = 'RepositoryException';
  override get detalhes(): readonly string[] {
    // Misspelt in every report so far: one search finds them all.
    return [`error in repostiroy: ${this.key}`];
  }
}

export class HttpRequestFailure extends ExceptionFailure {
  override name = 'HttpRequestFailure';
  /** "GET /api/core.1/pedidos" */
  override toString(): string {
    return `${this.acao} ${this.area}`;
  }
  override get detalhes(): readonly string[] {
    return this.context ?? [];
  }
}

export class BlocException extends ExceptionFailure {
  override name = 'BlocException';
  constructor(
    dados: DadosDaExcecao,
    readonly bloc: { readonly state: unknown },
  ) {
    super(dados);
  }
  override get detalhes(): readonly string[] {
    return [`state:${textoParaLog(this.bloc.state)}`];
  }
}

interface DadosDoErro extends LocalDaFalha {
  readonly cause?: ErrorFailure | undefined;
  readonly fatal?: boolean | undefined;
  readonly context?: readonly unknown[] | undefined;
}

/** A fault of our own code together with the place where it was caught. */
export abstract class ErrorFailure extends Error {
  override readonly cause: ErrorFailure | undefined;
  readonly package: string | undefined;
  readonly area: string;
  readonly acao: string;
  readonly key: string | undefined;
  readonly fatal: boolean;
  readonly context: readonly unknown[] | undefined;

  constructor(dados: DadosDoErro) {
    super();
    this.cause = dados.cause;
    this.package = dados.package;
    this.area = dados.area ?? '';
    this.acao = dados.acao ?? '';
    this.key = dados.key ?? dados.cause?.key;
    this.fatal = dados.fatal === true || dados.cause?.fatal === true;
    this.context = dados.context;
  }

  get detalhes(): readonly string[] {
    return [textoParaLog(this.context)];
  }

  /** The fault at the end of the chain of causes. */
  get rootError(): unknown {
    return this.cause?.rootError;
  }

  /** What a kind of failure compares and prints besides the common fields. */
  protected get campos(): readonly unknown[] {
    return [];
  }

  private get lista(): readonly unknown[] {
    const { fatal, cause, package: pacote, area, acao, context, campos } = this;
    return [fatal, cause, pacote, area, acao, undefined, undefined, context, ...campos];
  }

  igualA(outro: unknown): boolean {
    return outro instanceof ErrorFailure && outro.name === this.name && iguais(outro.lista, this.lista);
  }

  override toString(): string {
    return `${this.name}(${this.lista.map((item) => textoParaLog(item)).join(', ')})`;
  }
}

export class WrappedError extends ErrorFailure {
  override name = 'WrappedError';
  constructor(
    readonly error: unknown,
    local: LocalDaFalha,
  ) {
    super(local);
  }
  override get rootError(): unknown {
    return this.error;
  }
  protected override get campos(): readonly unknown[] {
    return [this.error];
  }
}

export class StoreError extends ErrorFailure {
  override name = 'StoreError';
}

export class RepositoryError extends ErrorFailure {
  override name = 'RepositoryError';
}

export class HttpRequestError extends ErrorFailure {
  override name = 'HttpRequestError';
  constructor(
    dados: DadosDoErro,
    readonly url: string,
    readonly headers: string,
    readonly body: string,
  ) {
    super({ ...dados, context: [url, headers, body] });
  }
  protected override get campos(): readonly unknown[] {
    return [this.url, this.headers, this.body];
  }
}

export class GenericBlocFailure extends ErrorFailure {
  override name = 'GenericBlocFailure';
  /** Misspelt in every report so far: one search finds them all. */
  readonly tipo = 'genercic';
  constructor(
    dados: DadosDoErro,
    readonly state: unknown,
  ) {
    super({ ...dados, context: [state, 'genercic'] });
  }
  override get detalhes(): readonly string[] {
    return [this.tipo, textoParaLog(this.state)];
  }
}

/** An exception as the cause of another failure. */
export const causaDaExcecao = (erro: AppException): ExceptionFailure =>
  erro instanceof ExceptionFailure ? erro : new WrappedException(erro);

/** A fault of our own code as the cause of another failure. */
export const causaDoErro = (erro: unknown, local: LocalDaFalha): ErrorFailure =>
  erro instanceof ErrorFailure ? erro : new WrappedError(erro, local);

/** What was thrown first, without the failures that say where it passed. */
export const origemDaFalha = (erro: unknown): unknown =>
  erro instanceof ExceptionFailure ? erro.rootException : erro;

/** Whether something couldn't be stored because the device is full. */
export const faltouEspaco = (erro: unknown): boolean => origemDaFalha(erro) instanceof SemEspacoException;

export function criarFalhaDeRequisicao(
  acao: string,
  erro: AppException,
  pacote: string,
  repositorio: object,
): RepositoryException {
  const area = nomeDoTipo(repositorio);
  return new RepositoryException({
    acao,
    area,
    package: pacote,
    key: `repository_${area}`,
    cause: causaDaExcecao(erro),
  });
}

export function criarFalhaInterna(
  acao: string,
  erro: unknown,
  pacote: string,
  repositorio: object,
  { fatal = false } = {},
): RepositoryError {
  const local = { acao, area: nomeDoTipo(repositorio), package: pacote };
  return new RepositoryError({
    ...local,
    fatal,
    key: `repository_${local.area}`,
    cause: causaDoErro(erro, local),
  });
}

/** How a repository names itself in its failures. */
export interface NomesDasFalhas {
  readonly pacote: string;
  /** The message where something was thrown that isn't an error. */
  readonly texto: string;
  /** Whether faults of our own code are reported as fatal. */
  readonly fatal?: boolean;
}

/** Runs a repository's operation: whatever goes wrong in it leaves as a failure of that repository. */
export async function comFalhasDe<T>(
  repositorio: { readonly falhas: NomesDasFalhas },
  acao: string,
  operacao: () => T | Promise<T>,
): Promise<T> {
  try {
    return await operacao();
  } catch (erro) {
    const { pacote, texto, fatal = false } = repositorio.falhas;
    if (erro instanceof AppException) throw criarFalhaDeRequisicao(acao, erro, pacote, repositorio);
    if (erro instanceof Error) throw criarFalhaInterna(acao, erro, pacote, repositorio, { fatal });
    throw new GeneralException(texto);
  }
}

/** The text of a failure with its chain of causes, down to what began it, for the debug log. */
export function textoDaFalha(erro: unknown): string {
  if (erro instanceof WrappedException) return textoDaFalha(erro.exception);
  const texto = mascararTexto(String(erro));
  return erro instanceof Error && erro.cause ? `${texto} ← ${textoDaFalha(erro.cause)}` : texto;
}
