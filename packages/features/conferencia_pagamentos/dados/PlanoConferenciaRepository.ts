import { Emissor } from '#/base/Emissor';
import { doLogin } from '#/base/Escopo';
import { Filas } from '#/base/Fila';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { decidirSobre, EnviosSemResposta } from '#/core/http/decidirSobre';
import { ListaRepository } from '#/core/paginacao/ListaRepository';
import { EventoStore, PaginaStore, PlanoConferenciaStore } from '#/core/store/caixas';
import { estaComoVisto } from '#/features/planos/dados/comoVisto';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import { idsNaAgenda } from '#/features/viagens/dados/idsNaAgenda';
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
        ler(EventoStore),
      ),
  );

  constructor(
    private readonly planos: PlanosDataSource,
    private readonly conferencia: ConferenciaDataSource,
    store: PlanoConferenciaStore,
    paginas: PaginaStore,
    eventos: EventoStore,
  ) {
    super(store, paginas, {
      nome: 'planosConferencia',
      ordem: (a, b) => a.inicio.comparar(b.inicio),
      pertence: (plano) => itensEmConferencia(plano).length > 0,
      idsQueFicam: idsNaAgenda(eventos, 'EventoDeConferencia'),
      consultarPorIds: (ids) => planos.consultarPlanosPorIds(ids),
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
      this.lista.atualizar(() => this.planos.consultarPorId(id)),
    );
  }

  /** Approves items that are as the auditor has seen them. Resolves once the back-end has accepted that. */
  conferir(visto: Plano, itens: readonly ConferenciaDoItem[]): Promise<void> {
    return comFalhasDe(this, 'conferirItensDaConferencia', () =>
      this.decidir(visto, itens, () => this.conferencia.conferirItens(visto.id, itens)),
    );
  }

  /** Returns items to the traveller. Resolves once the back-end has accepted that. */
  devolver(visto: Plano, itens: readonly DevolucaoDoItem[]): Promise<void> {
    return comFalhasDe(this, 'devolverItensDaConferencia', () =>
      this.decidir(visto, itens, () => this.conferencia.devolverItens(visto.id, itens)),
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
    visto: Plano,
    itens: readonly (ConferenciaDoItem | DevolucaoDoItem)[],
    enviar: () => Promise<void>,
  ): Promise<void> {
    await this.#semResposta.durante(`${visto.id}`, () =>
      decidirSobre({
        consultar: () => this.planos.consultarPorId(visto.id),
        enviar,
        foiFeito: (atual) => itens.every((decidido) => ficouAssim(itemDe(atual, decidido), decidido)),
        comoVisto: (atual) =>
          itens.every((decidido) => esperaComoVisto(itemDe(atual, decidido), itemDe(visto, decidido))),
      }),
    );
  }
}

const itemDe = (plano: Plano | undefined, { idItem }: DevolucaoDoItem): ItemDePlano | undefined =>
  plano?.itemDoPlanoPorId(idItem);

/** Whether an item still waits, and is as the auditor has seen it. */
export const esperaComoVisto = (atual: ItemDePlano | undefined, visto: ItemDePlano | undefined): boolean =>
  atual?.status === 'Conferencia' && estaComoVisto(atual, visto);

/** Whether an item has the status and the amount that were decided. Another auditor may have decided otherwise. */
function ficouAssim(item: ItemDePlano | undefined, decidido: ConferenciaDoItem | DevolucaoDoItem): boolean {
  if (!item || item.status === 'Conferencia') return false;
  const conferido = item.status === 'Autorizado' || item.status === 'Pago';
  if (!('valorConferido' in decidido)) return !conferido;
  const { valorBase = decidido.valorConferido } = item.valorConferido ?? {};
  // The back-end may store fewer decimals.
  return conferido && Math.abs(valorBase - decidido.valorConferido) < 0.01;
}
