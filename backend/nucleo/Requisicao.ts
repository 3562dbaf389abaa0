import type { HttpBindings } from '@hono/node-server';
import type { Context } from 'hono';
import { type Direito, possuiDireito } from '../dados/perfisDeAcesso';
import type { Pessoa } from '../dados/pessoas';
import { type Sessao, sessoes } from '../dados/sessoes';
import type { Dados } from './dados';
import type { Forma, Valor } from './formas';
import type { Interruptores, RequisicaoRecebida } from './interruptores';
import { ErroDeForma, escreverJson, estaCompleto, lerJson } from './json';
import { naoEncontrado, Recusa, semPermissao, sessaoExpirada } from './recusas';

export interface Ambiente {
  Bindings: HttpBindings;
  Variables: { recebida: RequisicaoRecebida };
}

export interface Arquivo {
  readonly nome: string;
  readonly tipo: string;
  readonly bytes: Uint8Array<ArrayBuffer>;
}

/** A request, as the action of a route gets it. */
export class Requisicao {
  constructor(
    /** The framework's own object, for what this class lacks, such as headers and cookies. */
    readonly c: Context<Ambiente>,
    private readonly dados: Dados,
    private readonly modo: Interruptores,
  ) {}

  /** The session to which the request's token belongs. Without a valid token, the request ends here with a 401. */
  exigirSessao(): Sessao {
    const sessao = this.dados.ler(sessoes).doToken(this.c.req.header('SecurityToken'));
    if (!sessao) throw sessaoExpirada();
    return sessao;
  }

  get usuario(): Pessoa {
    return this.exigirSessao().usuario;
  }

  exigirDireito(direito: Direito): void {
    if (!possuiDireito(this.usuario, direito)) throw semPermissao();
  }

  /** A part of the path, such as ":nome" in the route. */
  param(nome: string): string {
    const valor = this.c.req.param(nome);
    if (valor === undefined) throw new Error(`a rota não tem ":${nome}"`);
    return valor;
  }

  id(nome = 'id'): number {
    const id = Number(this.param(nome));
    if (!Number.isInteger(id)) throw naoEncontrado();
    return id;
  }

  query(nome: string): string | undefined {
    return this.recebida.query[nome];
  }

  /** A list of ids that are separated by ",". Repeated ids count once. */
  ids(nome: string): ReadonlySet<number> | undefined {
    const texto = this.query(nome);
    return texto === undefined ? undefined : new Set(texto.split(',').filter(Boolean).map(Number));
  }

  /** The part of a list that "$top" and "$skip" ask for. */
  pagina<T>(lista: readonly T[]): T[] {
    const inicio = Number(this.query('$skip') ?? 0);
    const tamanho = Number(this.query('$top') ?? this.query('top') ?? lista.length);
    return lista.slice(inicio, inicio + tamanho);
  }

  /** Reads the JSON body according to a notation. */
  corpo<const F extends Forma>(forma: F): Valor<F> {
    try {
      return lerJson(forma, this.recebida.body);
    } catch (erro) {
      if (erro instanceof ErroDeForma) throw new Recusa(400, `Requisição inválida: ${erro.message}.`);
      throw erro;
    }
  }

  /** The file in a form. */
  async arquivo(): Promise<Arquivo> {
    const { arquivo } = await this.c.req.parseBody();
    if (!(arquivo instanceof File)) throw new Recusa(400, 'Requisição inválida: falta o arquivo.');
    return { nome: arquivo.name, tipo: arquivo.type, bytes: new Uint8Array(await arquivo.arrayBuffer()) };
  }

  /** Answers with JSON. Routes that name a notation do this by themselves. */
  json<const F extends Forma>(forma: F, valor: Valor<F>): Response {
    const { c } = this;
    const { echo, wholeDoubles, nullForAbsent } = this.modo;
    const { method, body } = this.recebida;
    const json =
      echo && method === 'POST' && estaCompleto(forma, body)
        ? JSON.stringify({ ...body, id: body['id'] || (valor as { id: unknown }).id })
        : escreverJson(forma, valor, { wholeDoubles, nullForAbsent, endereco: new URL(c.req.url).origin });
    return c.body(json, 200, { 'content-type': 'application/json; charset=utf-8' });
  }

  imagem(tipo: string, bytes: Uint8Array<ArrayBuffer>): Response {
    return this.c.body(bytes, 200, { 'content-type': tipo });
  }

  private get recebida(): RequisicaoRecebida {
    return this.c.get('recebida');
  }
}
