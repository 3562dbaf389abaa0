import { doLogin } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { ListaRepository } from '#/core/paginacao/ListaRepository';
import { EventoStore, PaginaStore, PedidoStore } from '#/core/store/caixas';
import type { Pedido } from '#/models/pedidos';
import { AeroportoRepository } from './AeroportoRepository';
import { idsNaAgenda } from './idsNaAgenda';
import {
  atualizarServicoAereoNoPedido,
  type MarcacoesDoVoo,
  marcarAutorizacaoReenviada,
  preservarMarcacoesLocais,
} from './marcacoesDoPedido';
import { PedidosDataSource, type Viajante } from './PedidosDataSource';
import { aindaNaoTerminou, servicosAereosDosPedidos, ultimasViagensPrimeiro } from './regrasDoPedido';

/**
 * The user's travel orders, stored on the device. What people have marked in an order, such as a check-in, survives
 * every answer of the back-end. An order without changes stays the same object.
 */
export class PedidoRepository extends ListaRepository<Pedido, Viajante> {
  override readonly falhas: NomesDasFalhas = {
    pacote: 'pedidos',
    texto: 'Erro no tratamento de eros em pedido Repository',
  };
  readonly pedidosStream = this.publicacoes;

  static readonly receita = doLogin(
    (ler) =>
      new PedidoRepository(
        ler(PedidosDataSource),
        ler(AeroportoRepository),
        ler(PedidoStore),
        ler(PaginaStore),
        ler(EventoStore),
      ),
  );

  constructor(
    private readonly pedidos: PedidosDataSource,
    private readonly aeroportos: AeroportoRepository,
    private readonly store: PedidoStore,
    paginas: PaginaStore,
    eventos: EventoStore,
  ) {
    super(store, paginas, {
      nome: 'pedidos',
      ordem: ultimasViagensPrimeiro,
      aoReceber: preservarMarcacoesLocais,
      // A trip of today may have been ordered long ago.
      idsQueFicam: idsNaAgenda(eventos, 'EventoDeServico', 'EventoDeReserva'),
    });
  }

  /** All stored orders, unsorted: sorting would have to read each of them as a whole. */
  consultarTodos(): Promise<readonly Pedido[]> {
    return comFalhasDe(this, 'consultarTodos', () => this.store.fetchAll());
  }

  protected override consultarPagina(usuario: Viajante, pagina: number): Promise<readonly Pedido[]> {
    return this.pedidos.consultarPaginaDePedidos(usuario, pagina);
  }

  consultarPedidoPorId(id: number): Promise<Pedido> {
    return comFalhasDe(
      this,
      'consultar pedido por ID',
      async () => (await this.lista.consultarPorId(id)) ?? this.pedidos.consultarPedidoNoServidor(id),
    );
  }

  /** Fetches these orders and stores them. */
  async consultarPedidosPorIds(ids: readonly number[]): Promise<void> {
    if (ids.length === 0) return;
    await this.lista.buscar(() => this.pedidos.consultarPedidosNoServidorPorIds(ids));
    await this.lista.publicar();
  }

  async recarregarPedido(id: number): Promise<void> {
    await this.lista.atualizar(() => this.pedidos.consultarPedidoNoServidor(id));
    await this.lista.publicar();
  }

  /**
   * Marks one flight of an order, such as for a check-in. It changes the stored order, or the
   * given one if none is stored.
   */
  async atualizarServicoAereo(pedido: Pedido, idSegmento: number, marcacoes: MarcacoesDoVoo): Promise<void> {
    const marcar = (atual: Pedido) => atualizarServicoAereoNoPedido(atual, idSegmento, marcacoes);
    await this.lista.mudar(pedido.id, marcar, pedido);
    await this.lista.publicar();
  }

  async marcarAutorizacaoReenviada(id: number): Promise<void> {
    await this.lista.mudar(id, marcarAutorizacaoReenviada);
    await this.lista.publicar();
  }

  /** Stores to which plan an order belongs. The back-end must have linked it before. */
  vincularPedidoAPlano(id: number, idPlano: number): Promise<void> {
    return comFalhasDe(this, 'vincularPedidoAPlano', async () => {
      await this.lista.mudar(id, (pedido) => pedido.copyWith({ idPlano }));
      await this.lista.publicar();
    });
  }

  /** Adds the data of the airport to each flight in the future. */
  async completarAeroportos(pedidos: readonly Pedido[]): Promise<void> {
    for (const pedido of pedidos.filter(aindaNaoTerminou)) {
      for (const voo of servicosAereosDosPedidos([pedido])) {
        const aeroporto = voo.aeroporto ? undefined : await this.aeroportos.consultarPorCodigo(voo.codOrigem);
        if (aeroporto) await this.atualizarServicoAereo(pedido, voo.id, { aeroporto });
      }
    }
  }
}
