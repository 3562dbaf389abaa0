import { Emissor } from '#/base/Emissor';
import { doLogin } from '#/base/Escopo';
import { Filas } from '#/base/Fila';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { EnviosSemResposta } from '#/core/http/enviarOuConferir';
import { ListaRepository } from '#/core/paginacao/ListaRepository';
import { PaginaStore, PlanoConferenciaStore } from '#/core/store/caixas';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import type { ItemDePlano } from '#/models/despesas';
import type { Plano } from '#/models/planos';
import { ConferenciaDataSource, type ConferenciaDoItem, type DevolucaoDoItem } from './ConferenciaDataSource';
import { itensEmConferencia, semItens } from './itensEmConferencia';

/** The plans that wait for the logged-in auditor. */
export class PlanoConferenciaRepository extends ListaRepository<Plano> {
  override readonly falhas: NomesDasFalhas = {
    pacote: 'planos',
    texto: 'Erro no tratamento de eros em plano Conferencia Repository',
  };
  /** Emits the id of a plan when its auditor has closed it or has decided on everything. */
  readonly conferidos = new Emissor<number>();
  /** One queue for each plan. Loading a plan waits until decisions on it have ended. */
  readonly filas = new Filas();
  readonly #semResposta = new EnviosSemResposta();

  static readonly receita = doLogin(
    (ler) =>
      new PlanoConferenciaRepository(
        ler(PlanosDataSource),
        ler(ConferenciaDataSource),
        ler(PlanoConferenciaStore),
        ler(PaginaStore),
      ),
  );

  constructor(
    private readonly planos: PlanosDataSource,
    private readonly conferencia: ConferenciaDataSource,
    store: PlanoConferenciaStore,
    paginas: PaginaStore,
  ) {
    super(store, paginas, {
      nome: 'planosConferencia',
      ordem: (a, b) => a.inicio.comparar(b.inicio),
      pertence: (plano) => itensEmConferencia(plano).length > 0,
    });
  }

  protected override consultarPagina(idConferente: number, pagina: number): Promise<readonly Plano[]> {
    return this.planos.consultarPlanos({ pagina, idConferente });
  }

  /** Fetches these plans and stores them. */
  async buscarPorIds(ids: readonly number[]): Promise<void> {
    await this.lista.buscar(() => this.planos.consultarPlanosPorIds(ids));
  }

  consultarPlanoConferenciaPorId(id: number): Promise<Plano> {
    return comFalhasDe(
      this,
      'consultar planoConferencia por ID',
      async () => (await this.lista.consultarPorId(id)) ?? this.planos.consultarPorId(id),
    );
  }

  /** Fetches a plan and stores it. */
  atualizar(id: number): Promise<Plano> {
    return comFalhasDe(this, 'atualizarPlanoDaConferencia', () =>
      this.lista.atualizar(id, () => this.planos.consultarPorId(id)),
    );
  }

  /** Approves items. Resolves once the back-end has accepted that. */
  conferir(idPlano: number, itens: readonly ConferenciaDoItem[]): Promise<void> {
    return comFalhasDe(this, 'conferirItensDaConferencia', () =>
      this.decidir('conferir', idPlano, itens, () => this.conferencia.conferirItens(idPlano, itens)),
    );
  }

  /** Returns items to the traveller. Resolves once the back-end has accepted that. */
  devolver(idPlano: number, itens: readonly DevolucaoDoItem[]): Promise<void> {
    return comFalhasDe(this, 'devolverItensDaConferencia', () =>
      this.decidir('devolver', idPlano, itens, () => this.conferencia.devolverItens(idPlano, itens)),
    );
  }

  /** Removes the items from the stored plan on which the auditor has decided. */
  async retirar(plano: Plano, ids: readonly number[]): Promise<void> {
    await this.lista.mudar(plano.id, (atual) => semItens(atual, ids), plano);
  }

  /**
   * Updates the lists. Call it when an auditor has closed a plan or decided on everything: doing so after each decision
   * would draw the lists for nothing.
   */
  async anunciar(idPlano: number): Promise<void> {
    await this.lista.publicar();
    this.conferidos.emitir(idPlano);
  }

  private async decidir(
    decisao: 'conferir' | 'devolver',
    idPlano: number,
    itens: readonly (ConferenciaDoItem | DevolucaoDoItem)[],
    enviar: () => Promise<void>,
  ): Promise<void> {
    // The key contains the whole decision: with another amount, for example, it is a different one, and can't
    // have been accepted already.
    const chave = JSON.stringify([decisao, idPlano, itens]);
    await this.#semResposta.enviarOuConferir(chave, enviar, async () => {
      const plano = await this.planos.consultarPorId(idPlano);
      return itens.every((decidido) => ficouAssim(plano.itemDoPlanoPorId(decidido.idItem), decidido));
    });
  }
}

/** Whether an item has the status and the amount that were decided. Another auditor may have decided otherwise. */
function ficouAssim(item: ItemDePlano | undefined, decidido: ConferenciaDoItem | DevolucaoDoItem): boolean {
  if (!item || item.status === 'Conferencia') return false;
  const conferido = item.status === 'Autorizado' || item.status === 'Pago';
  if (!('valorConferido' in decidido)) return !conferido;
  const { valorBase = decidido.valorConferido } = item.valorConferido ?? {};
  // The back-end may store fewer decimals.
  return conferido && Math.abs(valorBase - decidido.valorConferido) < 0.01;
}
