/*
 * Keeps the ways between home and airport in step with the user's flights, home and choices. A
 * change of home seen in the user's state becomes an event: a move first gives up the old home and
 * then starts a round over all flights, while a first home starts the round directly. A choice for
 * one flight goes to the same repository method as the round, but reports its progress through the
 * state. The ways themselves are kept by the repository, not in this bloc's state.
 */
import { agrupavel, Bloc, type Execucao, sequencial } from '#/base/Bloc';
import { doLogin } from '#/base/Escopo';
import { AppException } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import {
  CalculoDeTrajetoRepository,
  type PedidoDeTrajeto,
} from '#/features/assistente_de_viagem/dados/CalculoDeTrajetoRepository';
import { UsuarioBloc, type UsuarioState } from '#/features/autenticacao/usuario/UsuarioBloc';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { servicoNaoTerminou } from '#/features/viagens/dados/regrasDoPedido';
import type { Pedido } from '#/models/pedidos';
import { ServicoAereo, type ServicoDoPedido } from '#/models/segmentos';
import { usaTrajetoDeCasa } from './regrasDoTrajeto';

type TrajetosDeCasaEvent =
  /** Calculates the ways for all flights in the future. */
  | { readonly caso: 'SincronizarCalculosDeTrajetoEvent' }
  | { readonly caso: 'MudarDeCasaEvent'; readonly antiga: string }
  /** Calculates the way for one flight, for which people have just chosen something. */
  | ({ readonly caso: 'CalcularTrajetoEvent' } & PedidoDeTrajeto);

/**
 * Tells how the calculation that people asked for is going. Rounds and moves leave it alone, so a
 * failure in the background shows up nowhere here.
 */
interface TrajetosDeCasaState {
  readonly caso:
    | 'TrajetosDeCasaInicial'
    | 'CalculandoTrajeto'
    | 'TrajetoCalculado'
    | 'FalhaAoCalcularTrajeto'
    | 'TrajetoSemConexao';
}

/**
 * The state for each stage of `agir`. Without `as const` the values would widen to `string` and no
 * longer fit `caso`.
 */
const AO_CALCULAR = {
  fazendo: 'CalculandoTrajeto',
  feito: 'TrajetoCalculado',
  falha: 'FalhaAoCalcularTrajeto',
  semConexao: 'TrajetoSemConexao',
} as const;

/** Calculates when people have to leave home for their flights, and keeps that up to date. */
export class TrajetosDeCasaBloc extends Bloc<TrajetosDeCasaEvent, TrajetosDeCasaState> {
  static readonly receita = doLogin(
    (ler) =>
      new TrajetosDeCasaBloc(
        ler(CalculoDeTrajetoRepository),
        ler(PedidoRepository),
        ler(UsuarioBloc),
        ler(ConnectivityService),
      ),
  );

  constructor(
    private readonly trajetos: CalculoDeTrajetoRepository,
    private readonly pedidos: Pick<PedidoRepository, 'consultarTodos'>,
    private readonly usuario: Pick<UsuarioBloc, 'state' | 'ouvir'>,
    private readonly conexao: Pick<ConnectivityService, 'isConnected'>,
  ) {
    super({ caso: 'TrajetosDeCasaInicial' });
    this.tratar({
      SincronizarCalculosDeTrajetoEvent: [this.sincronizarCalculosDeTrajeto, agrupavel],
      MudarDeCasaEvent: [this.mudarDeCasa, sequencial],
      CalcularTrajetoEvent: [this.calcular, sequencial],
    });
    // `ouvir` returns the function that ends the listening, and `aoFechar` takes it so that this
    // happens when the bloc closes.
    this.aoFechar(
      usuario.ouvir((novo, anterior) => {
        const antiga = casaDe(anterior);
        // Nothing to do while the user is first loaded, or if another part of the user changed.
        // From place “a” to “b”, or to none, a move with `antiga` “a” is sent; from none to “b”,
        // just a round.
        if (!anterior.usuario || casaDe(novo) === antiga) return;
        if (antiga) this.enviar({ caso: 'MudarDeCasaEvent', antiga });
        else this.enviar({ caso: 'SincronizarCalculosDeTrajetoEvent' });
      }),
    );
  }

  private async sincronizarCalculosDeTrajeto(
    _: unknown,
    { sinal }: Execucao<TrajetosDeCasaState>,
  ): Promise<void> {
    if (!usaTrajetoDeCasa(this.usuario.state)) return;
    for (const pedido of await this.pedidos.consultarTodos()) {
      for (const { id: idSegmento } of voosPelaFrente(pedido)) {
        // Each calculation takes a while, and the round may have been cancelled meanwhile. Asking
        // before each flight keeps it from starting another one.
        if (sinal.aborted) return;
        try {
          await this.trajetos.sincronizarTrajeto({ idPedido: pedido.id, idSegmento }, this.cidadeDeCasa);
        } catch (erro) {
          // Go on with the next flight. Those between other cities have no way from home, and a failed one is
          // calculated again with the next change.
          if (!(erro instanceof AppException)) throw erro;
        }
      }
    }
  }

  private async mudarDeCasa({ antiga }: { readonly antiga: string }): Promise<void> {
    // Has to finish before the round is sent, so that the round finds the ways of the old home
    // already dealt with. The city is read now and is that of the new home.
    await this.trajetos.deixarCasa(antiga, this.cidadeDeCasa);
    this.enviar({ caso: 'SincronizarCalculosDeTrajetoEvent' });
  }

  private async calcular(escolha: PedidoDeTrajeto, execucao: Execucao<TrajetosDeCasaState>): Promise<void> {
    await this.agir(execucao, this.conexao, AO_CALCULAR, () =>
      this.trajetos.sincronizarTrajeto(escolha, this.cidadeDeCasa),
    );
  }

  /**
   * Read from the user's state at each call, so a round that is under way when people move goes on
   * with the new city.
   */
  private get cidadeDeCasa(): string | undefined {
    return this.usuario.state.usuario?.enderecoResidencia?.cidade;
  }
}

/**
 * Homes are compared by place id, so a new address object for the same place doesn't count as a
 * move.
 */
const casaDe = ({ usuario }: UsuarioState): string | undefined => usuario?.enderecoResidencia?.placeId;

/**
 * An order without a chosen reservation has no flights to calculate. Services other than flights
 * and those that have ended are left out.
 */
const voosPelaFrente = ({ reservaEscolhida }: Pedido): readonly ServicoDoPedido[] =>
  (reservaEscolhida?.itens ?? []).filter(
    (servico) => servico instanceof ServicoAereo && servicoNaoTerminou(servico),
  );
