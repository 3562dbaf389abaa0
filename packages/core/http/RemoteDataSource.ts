import {
  type AppException,
  comoExcecao,
  GeneralException,
  HttpRequestFailure,
  HttpStatusException,
  WrappedException,
} from '#/base/falhas';
import { mascararTexto } from '#/base/textoParaLog';

/** Sends a request: the platform's `fetch`, or one that adds the session to it. */
export type ClienteHttp = (endereco: string, pedido: RequestInit) => Promise<Response>;

/** A reply of any status. */
export interface Resposta {
  readonly status: number;
  readonly corpo: string;
  readonly endereco: string;
}

type Consulta = Readonly<Record<string, string | number | boolean | undefined>>;

export const clienteDaPlataforma: ClienteHttp = (endereco, pedido) => fetch(endereco, pedido);

const CABECALHOS = { 'content-type': 'application/json' };
const ESPERA_MAXIMA = 300_000;
const TEMPO_ESGOTADO = { status: 600, corpo: '{"message":"time out"}' };

/** One resource of the back-end and the record that it answers with. */
export abstract class RemoteDataSource<T> {
  protected abstract readonly modelo: { fromJson(json: unknown): T };

  constructor(
    private readonly cliente: ClienteHttp,
    protected readonly enderecoBase: string,
  ) {}

  protected async executarGet(caminho?: string, consulta: Consulta = {}): Promise<Resposta> {
    const endereco = montarEndereco(this.enderecoBase, caminho, consulta);
    const espera = new AbortController();
    const relogio = setTimeout(() => espera.abort(), ESPERA_MAXIMA);
    try {
      const resposta = await this.cliente(endereco, { headers: CABECALHOS, signal: espera.signal });
      return { status: resposta.status, corpo: await resposta.text(), endereco };
    } catch (erro) {
      if (espera.signal.aborted) return { ...TEMPO_ESGOTADO, endereco };
      throw falhaDoPedido(comoExcecao(erro), endereco);
    } finally {
      clearTimeout(relogio);
    }
  }

  /** Lets 200 to 204 pass; any other status fails with the message that the back-end gives. */
  protected validarResposta(resposta: Resposta): void {
    const { status, corpo, endereco } = resposta;
    if (status >= 200 && status <= 204) return;
    const { message } = Object(lerJson(resposta)) as { readonly message?: unknown };
    const excecao =
      typeof message === 'string'
        ? new HttpStatusException(message, status, corpo, endereco)
        : new GeneralException(`Resposta ${status} sem mensagem`);
    throw falhaDoPedido(excecao, endereco, corpo);
  }

  protected converterObjeto(resposta: Resposta): T {
    return this.modelo.fromJson(lerJson(resposta));
  }
}

function lerJson({ corpo, endereco }: Resposta): unknown {
  try {
    return JSON.parse(corpo);
  } catch (erro) {
    throw falhaDoPedido(comoExcecao(erro), endereco, corpo);
  }
}

/** Names the address without its query, which may hold what somebody typed. */
const falhaDoPedido = (excecao: AppException, endereco: string, corpo = ''): HttpRequestFailure =>
  new HttpRequestFailure({
    cause: new WrappedException(excecao),
    context: [new URL(endereco).pathname, mascararTexto(corpo)],
  });

/** Keys keep their "$" and lists their ","; all else is escaped, so that nothing typed changes the request. */
export function montarEndereco(base: string, caminho: string | undefined, consulta: Consulta): string {
  const pares = Object.entries(consulta)
    .filter(([, valor]) => valor !== undefined)
    .map(([chave, valor]) => `${chave}=${encodeURIComponent(String(valor)).replaceAll('%2C', ',')}`);
  return `${base}${caminho === undefined ? '' : `/${caminho}`}${pares.length > 0 ? `?${pares.join('&')}` : ''}`;
}
