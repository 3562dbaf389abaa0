import { Bloc, type Execucao, sequencial } from '#/base/Bloc';
import { doLogin } from '#/base/Escopo';
import { SolicitacoesRepository } from '#/features/autorizacoes/dados/SolicitacoesRepository';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { podeSolicitarAutorizacao } from '#/features/viagens/dados/regrasDoPedido';
import type { Pedido } from '#/models/pedidos';

type MarcacoesDaViagemEvent =
  | { readonly caso: 'ConcluirVooEvent'; readonly pedido: Pedido; readonly idSegmento: number }
  /** People come back from the screen on which they can request the approval. */
  | { readonly caso: 'RecarregarPedidoEvent'; readonly idPedido: number }
  | { readonly caso: 'AutorizacaoSolicitadaEvent'; readonly idPlano: number };

interface MarcacoesDaViagemState {
  readonly caso: 'MarcacoesIniciais' | 'VooConcluido' | 'FalhaAoConcluirVoo';
}

/** What people mark in their orders: that a flight is over, and that they have requested a missing approval. */
export class MarcacoesDaViagemBloc extends Bloc<MarcacoesDaViagemEvent, MarcacoesDaViagemState> {
  static readonly receita = doLogin(
    (ler) => new MarcacoesDaViagemBloc(ler(PedidoRepository), ler(SolicitacoesRepository)),
  );

  constructor(
    private readonly pedidos: PedidoRepository,
    solicitacoes: Pick<SolicitacoesRepository, 'enviadas'>,
  ) {
    super({ caso: 'MarcacoesIniciais' });
    this.tratar({
      ConcluirVooEvent: [this.concluirVoo, sequencial],
      RecarregarPedidoEvent: this.recarregar,
      AutorizacaoSolicitadaEvent: [this.marcarSolicitacao, sequencial],
    });
    this.aoFechar(
      solicitacoes.enviadas.ouvir((idPlano) => this.enviar({ caso: 'AutorizacaoSolicitadaEvent', idPlano })),
    );
  }

  private async concluirVoo(
    { pedido, idSegmento }: Extract<MarcacoesDaViagemEvent, { caso: 'ConcluirVooEvent' }>,
    execucao: Execucao<MarcacoesDaViagemState>,
  ): Promise<void> {
    this.mudar(execucao, 'MarcacoesIniciais');
    await this.tentar(execucao, 'FalhaAoConcluirVoo', async () => {
      await this.pedidos.atualizarServicoAereo(pedido, idSegmento, { foiConcluido: true });
      this.mudar(execucao, 'VooConcluido');
    });
  }

  /** Fetches an order. If that fails, it stays as it was. */
  private async recarregar(
    { idPedido }: { readonly idPedido: number },
    { relatar }: Pick<Execucao<MarcacoesDaViagemState>, 'relatar'>,
  ): Promise<void> {
    await this.pedidos.recarregarPedido(idPedido).catch(relatar);
  }

  /**
   * Marks that the approval of a plan's orders was requested. It fetches them before, since the
   * request may have changed them.
   */
  private async marcarSolicitacao(
    { idPlano }: { readonly idPlano: number },
    execucao: Execucao<MarcacoesDaViagemState>,
  ): Promise<void> {
    const doPlano = (await this.pedidos.consultarTodos()).filter(
      (pedido) => pedido.idPlano === idPlano && podeSolicitarAutorizacao(pedido),
    );
    for (const { id: idPedido } of doPlano) {
      await this.recarregar({ idPedido }, execucao);
      await this.pedidos.marcarAutorizacaoReenviada(idPedido);
    }
  }
}
