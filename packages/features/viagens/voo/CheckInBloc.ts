import { umMomento } from '#/base/aosPoucos';
import { agrupavel, Bloc, type Execucao, sequencial } from '#/base/Bloc';
import { DataHora } from '#/base/DataHora';
import { doLogin } from '#/base/Escopo';
import { CheckInRepository, type VooDoPedido } from '#/features/viagens/dados/CheckInRepository';
import { servicoDoPedidoPorId } from '#/features/viagens/dados/regrasDoPedido';
import { ServicoAereo } from '#/models/segmentos';
import { checkInAberto } from './regrasDoVoo';

type CheckInEvent =
  /** People leave the app for the airline's page. */
  | (VooDoPedido & { readonly caso: 'SolicitarCheckInEvent' })
  /** People see the app again. It may have been started anew. */
  | { readonly caso: 'RetornoDoCheckInEvent' }
  /**
   * The answer whether they have checked in. Without one, people are asked again the next time: they may only have come
   * back for their booking code.
   */
  | { readonly caso: 'ConfirmarCheckInEvent'; readonly fez: boolean | undefined };

interface CheckInState {
  readonly caso:
    | 'CheckInInicial'
    | 'CheckInSolicitado'
    | 'ConfirmacaoDeCheckIn'
    | 'CheckInRegistrado'
    | 'FalhaAoRegistrarCheckIn';
  /** The flight for which people are asked whether they have checked in. */
  readonly voo?: ServicoAereo | undefined;
}

/** Asks people who come back from the airline's page whether they have checked in: the app can't see that. */
export class CheckInBloc extends Bloc<CheckInEvent, CheckInState> {
  static readonly receita = doLogin((ler) => new CheckInBloc(ler(CheckInRepository)));

  constructor(private readonly checkIns: CheckInRepository) {
    super({ caso: 'CheckInInicial' });
    this.tratar({
      SolicitarCheckInEvent: this.iniciar,
      RetornoDoCheckInEvent: [this.voltar, agrupavel],
      ConfirmarCheckInEvent: [this.confirmar, sequencial],
    });
  }

  private async iniciar(
    { pedido, idSegmento }: VooDoPedido,
    execucao: Execucao<CheckInState>,
  ): Promise<void> {
    this.mudar(execucao, 'CheckInSolicitado', { voo: undefined });
    await this.checkIns.iniciar({ pedido, idSegmento });
  }

  private async voltar(_: unknown, execucao: Execucao<CheckInState>): Promise<void> {
    if (this.state.caso === 'ConfirmacaoDeCheckIn') return;
    await umMomento();
    const iniciado = await this.checkIns.iniciado();
    if (!iniciado) return;
    const voo = servicoDoPedidoPorId(iniciado.pedido, iniciado.idSegmento);
    if (voo instanceof ServicoAereo && checkInAberto(voo, DataHora.agora())) {
      this.mudar(execucao, 'ConfirmacaoDeCheckIn', { voo });
    } else {
      await this.checkIns.terminar(false);
    }
  }

  private async confirmar(
    { fez }: { readonly fez: boolean | undefined },
    execucao: Execucao<CheckInState>,
  ): Promise<void> {
    if (fez === undefined) return this.mudar(execucao, 'CheckInSolicitado', { voo: undefined });
    const semVoo = { voo: undefined };
    const terminar = async () => {
      await this.checkIns.terminar(fez);
      this.mudar(execucao, 'CheckInRegistrado', semVoo);
    };
    await this.tentar(execucao, 'FalhaAoRegistrarCheckIn', terminar, () => semVoo);
  }
}
