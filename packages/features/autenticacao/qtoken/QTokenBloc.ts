import { Bloc, descartavel, type Execucao } from '#/base/Bloc';
import { doLogin } from '#/base/Escopo';
import { gerarCodigoQToken } from '#/base/qtoken';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { QTokenRepository } from '#/features/autenticacao/dados/QTokenRepository';

interface QTokenEvent {
  readonly caso: 'CarregarQTokenEvent' | 'RegistrarQTokenEvent';
}

interface QTokenState {
  readonly caso:
    | 'QTokenInicial'
    | 'QTokenNaoRegistrado'
    | 'RegistrandoQToken'
    | 'QTokenRegistrado'
    | 'QTokenSemConexao'
    | 'FalhaQToken';
}

const AO_REGISTRAR = {
  fazendo: 'RegistrandoQToken',
  feito: 'QTokenRegistrado',
  falha: 'FalhaQToken',
  semConexao: 'QTokenSemConexao',
} as const;

/** Registers the device as the user's authenticator, and gives its codes. */
export class QTokenBloc extends Bloc<QTokenEvent, QTokenState> {
  /** Not a part of the state: states go into reports. */
  #pin = '';

  static readonly receita = doLogin(
    (ler) => new QTokenBloc(ler(QTokenRepository), ler(AutenticacaoRepository), ler(ConnectivityService)),
  );

  constructor(
    private readonly qtoken: QTokenRepository,
    private readonly autenticacao: AutenticacaoRepository,
    private readonly conexao: ConnectivityService,
  ) {
    super({ caso: 'QTokenInicial' });
    this.tratar({
      CarregarQTokenEvent: this.carregar,
      RegistrarQTokenEvent: [this.registrar, descartavel],
    });
  }

  /** The six digits that are valid at this moment. The device must be registered. */
  codigoEm(instante: number): string {
    return gerarCodigoQToken(this.#pin, instante);
  }

  private async carregar(_: unknown, execucao: Execucao<QTokenState>): Promise<void> {
    await this.tentar(execucao, 'FalhaQToken', async () => {
      const pin = await this.qtoken.lerPin();
      if (pin !== undefined) this.guardar(pin);
      this.mudar(execucao, pin === undefined ? 'QTokenNaoRegistrado' : 'QTokenRegistrado');
    });
  }

  private async registrar(_: unknown, execucao: Execucao<QTokenState>): Promise<void> {
    await this.agir(execucao, this.conexao, AO_REGISTRAR, async () => {
      const sessao = await this.autenticacao.obterSessaoObrigatoria();
      this.guardar(await this.qtoken.registrarQToken(sessao));
    });
  }

  private guardar(pin: string): void {
    // Make a code now: if the PIN doesn't work, this must fail here and not while drawing.
    gerarCodigoQToken(pin);
    this.#pin = pin;
  }
}
