import { emCadaEscopo } from '#/base/Escopo';
import {
  AppException,
  causaDaExcecao,
  causaDoErro,
  comoExcecao,
  GeneralException,
  HttpRequestError,
  HttpRequestFailure,
  HttpStatusException,
  nomeDoTipo,
} from '#/base/falhas';
import { type Campo, type Classe, lerOPossivel, lista, registro } from '#/base/modelo';
import { resumoDoCorpo, textoParaLog } from '#/base/textoParaLog';
import { relatarCamadas } from '#/core/reporting/relatarCamadas';
import { metricas } from '#/platform/metricas';
import { rede } from '#/platform/rede';
import { ApiClient } from './ApiClient';
import { buildRequestUri, type Query } from './buildRequestUri';
import type { AoProgredir, ClienteHttp, Metodo, Pedido } from './ClienteHttp';
import { type ArquivoParaEnviar, multipart } from './multipart';
import { Resposta } from './Resposta';
import { SILENCIO, SilencioException } from './silencio';

type Cabecalhos = Readonly<Record<string, string>>;

interface OpcoesDoPedido {
  /** Added to the resource's address. */
  readonly path?: string | number | undefined;
  readonly query?: Query | undefined;
  /** A complete address. It replaces resource, path and query. */
  readonly uri?: string | undefined;
  /** Replaces the usual headers. */
  readonly headers?: Cabecalhos | undefined;
  readonly sinal?: AbortSignal | undefined;
  /** Replaces the usual time without any data after which a request ends: one of `SILENCIO`. */
  readonly espera?: number | undefined;
}

interface OpcoesDoPost extends OpcoesDoPedido {
  readonly body?: unknown;
  /** `false` for a text that must be sent unchanged, such as XML. */
  readonly encode?: boolean | undefined;
}

const defaultHeaders: Cabecalhos = { 'content-type': 'application/json', ...rede.cabecalhos };
const TEMPO_ESGOTADO = new TextEncoder().encode('{"message":"time out"}');
/** The most that a report contains of a body. */
const MAXIMO_NA_FALHA = 2_000;

/**
 * The requests for one resource of the back-end:
 *
 *   export class MoedasDataSource extends RemoteDataSource {
 *     protected readonly recurso = '/api/core.1/moedas';
 *
 *     async consultar(): Promise<readonly Moeda[]> {
 *       return this.converterLista(Moeda, this.validarResposta(await this.executarGet()));
 *     }
 *   }
 *
 * The `executar…` methods give the answer, whatever its status, and fail only without one. All failures name the
 * request.
 */
export abstract class RemoteDataSource {
  /** The resource's path on the back-end's host. */
  protected abstract readonly recurso: string;

  static readonly receita = emCadaEscopo(
    (ler, Classe: new (cliente: ClienteHttp) => RemoteDataSource) => new Classe(ler(ApiClient)),
  );

  constructor(protected readonly cliente: ClienteHttp) {}

  protected get baseUrl(): string {
    return this.cliente.enderecoDoBackend + this.recurso;
  }

  protected executarGet(opcoes: OpcoesDoPedido = {}): Promise<Resposta> {
    return this.executar('GET', { espera: SILENCIO.consulta, ...opcoes });
  }

  protected executarPost({ body, encode = true, ...opcoes }: OpcoesDoPost = {}): Promise<Resposta> {
    const texto = body === undefined ? undefined : encode ? JSON.stringify(body) : String(body);
    return this.executar('POST', opcoes, { body: texto });
  }

  /** Sends those changes that have a value. */
  protected executarPatch(
    path: string | number,
    changes: Readonly<Record<string, unknown>>,
  ): Promise<Resposta> {
    const comValor = Object.entries(changes).filter(([, valor]) => valor !== null && valor !== undefined);
    return this.executar('PATCH', { path }, { body: JSON.stringify(Object.fromEntries(comValor)) });
  }

  protected executarDelete(opcoes: OpcoesDoPedido = {}): Promise<Resposta> {
    return this.executar('DELETE', opcoes);
  }

  /** Uploads a file, in the form field "arquivo". */
  protected enviarMultipart(
    arquivo: ArquivoParaEnviar,
    { aoProgredir, ...opcoes }: OpcoesDoPedido & { readonly aoProgredir?: AoProgredir | undefined } = {},
  ): Promise<Resposta> {
    const { body, headers } = multipart('arquivo', arquivo);
    const todos = { ...opcoes.headers, ...headers };
    return this.executar('POST', { ...opcoes, headers: todos }, { body, aoProgredir, comSessaoNova: true });
  }

  /**
   * Gives the answer if its status is 200 to 204. Otherwise fails with the back-end's message. For refusals that the
   * app must recognise, `recusa` gives an exception of their own. A web page is no answer, whatever its status.
   */
  protected validarResposta(
    resposta: Resposta,
    recusa?: (resposta: Resposta) => AppException | undefined,
  ): Resposta {
    if (!resposta.ok) throw recusa?.(resposta) ?? this.falhaDaResposta(excecaoDoStatus(resposta), resposta);
    if (resposta.ehPagina) throw this.falhaDaResposta(new GeneralException('Veio uma página'), resposta);
    return resposta;
  }

  /**
   * Checks the answer to a deletion. 404 is fine, too: an earlier attempt may have deleted it, and its answer was lost.
   */
  protected validarExclusao(resposta: Resposta): void {
    const jaExcluido = resposta.status === 404 && resposta.message !== undefined;
    if (!jaExcluido) this.validarResposta(resposta);
  }

  protected converterObjeto<T>(modelo: Classe<T>, resposta: Resposta): T {
    return this.converter(resposta, registro(() => modelo).deJson);
  }

  /**
   * Reads a list. `null` counts as an empty one. An empty body, any other value, and a list without a single
   * readable item are failures: they must not replace what the device has stored. If the body isn't JSON,
   * give a `json` that reads it.
   */
  protected converterLista<T>(
    item: Classe<T> | Campo<T>,
    resposta: Resposta,
    json = () => lerJson(resposta.corpo),
  ): readonly T[] {
    const conferir = (itens: readonly T[], [ilegivel]: readonly unknown[]) => {
      if (itens.length === 0 && ilegivel) throw ilegivel;
    };
    return this.converterResposta(resposta, converterItens(item), { json, conferir });
  }

  /** Reads records that were asked for by their ids. Unlike in `converterLista`, all of them may be unreadable. */
  protected converterAchados<T>(item: Classe<T> | Campo<T>, resposta: Resposta): readonly T[] {
    return this.converterResposta(resposta, converterItens(item));
  }

  /** Reads the JSON of the body with `ler`, which gets `undefined` for an empty body. */
  protected converter<T>(resposta: Resposta, ler: (json: unknown) => T): T {
    return this.converterResposta(resposta, ler);
  }

  /** Reads the answer. Items that can't be read are left out of their lists, and reported. */
  private converterResposta<T>(
    resposta: Resposta,
    ler: (json: unknown) => T,
    {
      json = () => lerJson(resposta.corpo),
      conferir,
    }: {
      readonly json?: () => unknown;
      readonly conferir?: (lido: T, ilegiveis: readonly unknown[]) => void;
    } = {},
  ): T {
    const ilegiveis: unknown[] = [];
    try {
      const lido = lerOPossivel(
        () => ler(json()),
        (erro) => ilegiveis.push(erro),
      );
      conferir?.(lido, ilegiveis);
      if (ilegiveis.length > 0) relatarCamadas(this.falhaDaResposta(ilegiveis[0], resposta));
      return lido;
    } catch (erro) {
      throw this.falhaDaResposta(erro, resposta);
    }
  }

  private async executar(
    metodo: Metodo,
    { path, query, uri, headers = defaultHeaders, sinal, espera }: OpcoesDoPedido,
    corpo: Pick<Pedido, 'body' | 'aoProgredir' | 'comSessaoNova'> = {},
  ): Promise<Resposta> {
    let endereco = '';
    try {
      endereco = uri ?? buildRequestUri(this.baseUrl, path, query);
      const parar = metricas.medir({ metodo, endereco, cliente: nomeDoTipo(this) });
      const resposta = await this.cliente
        .enviar(endereco, { method: metodo, headers, signal: sinal, espera, ...corpo })
        .catch((erro: unknown) => {
          // A GET without an answer has simply failed. For all other requests, nobody knows
          // whether they were carried out.
          if (metodo !== 'GET' || !(erro instanceof SilencioException)) throw erro;
          return new Resposta(600, new Headers(), TEMPO_ESGOTADO, { metodo, endereco });
        });
      parar({
        status: resposta.status,
        contentType: resposta.headers.get('content-type') ?? undefined,
        tamanho: resposta.bytes.length,
      });
      return resposta;
    } catch (erro) {
      const { body = '' } = corpo;
      const enviado = typeof body === 'string' ? resumoDoCorpo(body) : textoParaLog(body);
      throw this.falha(erro, metodo, endereco, enviado, textoParaLog(headers));
    }
  }

  private falhaDaResposta(
    erro: unknown,
    { pedido, corpo, headers }: Resposta,
  ): HttpRequestFailure | HttpRequestError {
    const textoDosHeaders = textoParaLog(Object.fromEntries(headers));
    return this.falha(erro, pedido.metodo, pedido.endereco, resumoDoCorpo(corpo), textoDosHeaders);
  }

  private falha(
    erro: unknown,
    acao: Metodo,
    endereco: string,
    corpo: string,
    headers: string,
  ): HttpRequestFailure | HttpRequestError {
    const caminho = semQuery(endereco).replace(/^\w+:\/\/[^/]*/, '');
    const body = corpo.slice(0, MAXIMO_NA_FALHA);
    if (erro instanceof AppException) {
      const context = [caminho, body, headers];
      return new HttpRequestFailure({ acao, area: caminho, cause: causaDaExcecao(erro), context });
    }
    const local = { acao, area: this.baseUrl };
    const cause = causaDoErro(erro, { ...local, package: '' });
    return new HttpRequestError({ ...local, key: nomeDoTipo(this), cause }, caminho, headers, body);
  }
}

const converterItens = <T>(item: Classe<T> | Campo<T>): ((json: unknown) => readonly T[]) =>
  lista(typeof item === 'function' ? registro(() => item) : item).deJson;

function lerJson(corpo: string): unknown {
  if (corpo === '') return undefined;
  try {
    return JSON.parse(corpo);
  } catch (erro) {
    throw comoExcecao(erro);
  }
}

const excecaoDoStatus = ({ message, status, corpo, pedido }: Resposta): AppException =>
  message === undefined
    ? new GeneralException(`Resposta ${status} sem mensagem`)
    : new HttpStatusException(message, status, corpo, semQuery(pedido.endereco));

/** The address without its query, for failures: the query may contain a key, or texts that people have typed. */
const semQuery = (endereco: string): string => endereco.replace(/[?#].*$/s, '');
