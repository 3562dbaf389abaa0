import { Subject } from 'rxjs';
import { doLogin } from '#/base/Escopo';
import { AppException, comFalhasDe, type NomesDasFalhas, naoExisteMais } from '#/base/falhas';
import { enviarOuConferir } from '#/core/http/enviarOuConferir';
import type { FonteDaLista } from '#/core/paginacao/ListaBloc';
import { ListaPaginada } from '#/core/paginacao/ListaPaginada';
import { AutorizacaoStore, PaginaStore } from '#/core/store/caixas';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import { ResultadoAutorizacaoPlano } from '#/models/autorizacoes';
import type { Plano } from '#/models/planos';
import { AutorizacoesDataSource } from './AutorizacoesDataSource';
import {
  comoDecidido,
  type FonteDeAutorizacoes,
  mesmoValor,
  NaoEsperaMaisException,
  ValorMudouException,
} from './FonteDeAutorizacoes';
import { comoEsperaPor, itensQueEsperam, totalDosItens } from './itensQueEsperam';

/** The plan holds nothing that this person could approve it with. */
export class SemTokenDeAutorizacaoException extends AppException {
  override name = 'SemTokenDeAutorizacaoException';
  constructor(
    idPlano: number,
    /** Somebody else has been asked. */
    readonly esperaOutraPessoa: boolean,
  ) {
    super(`Plano ${idPlano} sem token de autorização`);
  }
}

/** What an item becomes once it is approved. */
const APROVADOS: ReadonlySet<string> = new Set(['Conferencia', 'Autorizado', 'Pago']);

/** The plans that wait for this person's approval. */
export class AutorizacoesRepository
  implements FonteDaLista<Plano>, FonteDeAutorizacoes<Plano, ResultadoAutorizacaoPlano>
{
  readonly falhas: NomesDasFalhas = {
    pacote: 'planos',
    texto: 'Erro tratar exceções em autorizações repository',
  };
  readonly #lista: ListaPaginada<Plano>;
  /** Until the back-end lists them again: others may still ask for them. */
  readonly #autorizados = new Set<number>();
  /** Each plan that has just been approved here. */
  readonly autorizados = new Subject<number>();

  static readonly receita = doLogin(
    (ler) =>
      new AutorizacoesRepository(
        ler(AutorizacoesDataSource),
        ler(PlanosDataSource),
        ler(AutorizacaoStore),
        ler(PaginaStore),
      ),
  );

  constructor(
    private readonly autorizacoes: AutorizacoesDataSource,
    private readonly planos: PlanosDataSource,
    store: AutorizacaoStore,
    paginas: PaginaStore,
  ) {
    this.#lista = new ListaPaginada(store, paginas, {
      nome: 'autorizacoes',
      ordem: (a, b) => a.inicio.comparar(b.inicio),
      emPaginas: false,
    });
  }

  get publicacoes() {
    return this.#lista.publicacoes;
  }

  /** Those on the device, the earliest first. */
  consultar() {
    return comFalhasDe(this, 'consultar todas as autorizações', () => this.#lista.consultar());
  }

  sincronizar(idUsuario: number): Promise<void> {
    return comFalhasDe(this, 'sincronizar', () =>
      this.#lista.sincronizar(async () => {
        const antes = new Set(this.#autorizados);
        const planos = await this.consultarPendentes(idUsuario);
        for (const { id } of planos) if (antes.has(id)) this.#autorizados.delete(id);
        return planos;
      }),
    );
  }

  /** Fetches these anew, and keeps them. */
  async buscarPorIds(ids: readonly number[], idUsuario: number): Promise<void> {
    const pendentes = ids.filter((id) => !this.#autorizados.has(id));
    if (pendentes.length === 0) return;
    await this.#lista.buscar(async () =>
      (await this.planos.consultarPlanosPorIds(pendentes)).map((plano) => comoEsperaPor(plano, idUsuario)),
    );
  }

  autorizar(visto: Plano, idUsuario: number): Promise<ResultadoAutorizacaoPlano> {
    return comFalhasDe(this, 'autorizar plano', async () => {
      const { id } = visto;
      // Whom it waits for, and how much it asks for, may have changed since the list was fetched.
      const plano = await this.consultarAtual(id, idUsuario);
      if (itensQueEsperam(plano).length === 0) throw new NaoEsperaMaisException();
      const token = decodeURIComponent(tokenDe(plano, idUsuario));
      await this.exigirValorVisto(visto, plano, idUsuario);
      const enviar = () => this.autorizacoes.autorizarPorDispositivoMovel(id, token);
      const foiAutorizado = () => this.foiAutorizado(plano);
      const resultado = await comoDecidido(() => enviarOuConferir(enviar, foiAutorizado), foiAutorizado);
      return resultado ?? resultadoPara(plano);
    });
  }

  async retirar(id: number): Promise<void> {
    this.#autorizados.add(id);
    await this.#lista.excluir(id);
    await this.#lista.publicar();
    this.autorizados.next(id);
  }

  private async consultarPendentes(idUsuario: number): Promise<readonly Plano[]> {
    const planos = await this.autorizacoes.consultarAutorizacoes(idUsuario);
    return planos.map((plano) => comoEsperaPor(plano, idUsuario));
  }

  /** One that was deleted waits for nobody. */
  private async consultarAtual(id: number, idUsuario: number): Promise<Plano> {
    try {
      return comoEsperaPor(await this.planos.consultarPorId(id), idUsuario);
    } catch (erro) {
      throw naoExisteMais(erro) ? new NaoEsperaMaisException() : erro;
    }
  }

  /** The list has the last word, since it is what people have seen: a plan alone may hold more than waits for them. */
  private async exigirValorVisto(visto: Plano, plano: Plano, idUsuario: number): Promise<void> {
    if (mesmoValor(valorDe(plano), valorDe(visto))) return;
    const lista = await this.consultarPendentes(idUsuario);
    const atual = lista.find(({ id }) => id === plano.id) ?? plano;
    if (!mesmoValor(valorDe(atual), valorDe(visto))) throw new ValorMudouException(atual);
  }

  /** Whether all that waited in the plan waits no more, because it was approved. */
  private async foiAutorizado(antes: Plano): Promise<boolean> {
    const depois = await this.planos.consultarPorId(antes.id);
    const itens = itensQueEsperam(antes).map(({ id }) => depois.itemDoPlanoPorId(id));
    return itens.length > 0 && itens.every((item) => item && APROVADOS.has(item.status));
  }
}

const valorDe = (plano: Plano) => ({ moeda: plano.moeda, total: totalDosItens(itensQueEsperam(plano)) });

function tokenDe({ id, autorizacoes }: Plano, idUsuario: number): string {
  const comToken = autorizacoes.filter(({ tokenAutorizacao }) => tokenAutorizacao);
  const sua = comToken.find(({ autorizadorNotificado }) => autorizadorNotificado?.id === idUsuario);
  if (!sua?.tokenAutorizacao) throw new SemTokenDeAutorizacaoException(id, comToken.length > 0);
  return sua.tokenAutorizacao;
}

/** What the back-end would have said. */
function resultadoPara(plano: Plano): ResultadoAutorizacaoPlano {
  const itens = itensQueEsperam(plano);
  return new ResultadoAutorizacaoPlano({
    idPlano: plano.id,
    nomePlano: plano.titulo,
    favorecidoPlano: plano.favorecido.nome,
    sexo: 'de',
    moeda: plano.moeda,
    totalItens: itens.length,
    valorAutorizado: totalDosItens(itens),
  });
}
