import { comPaciencia } from '#/base/comPrazo';
import { Emissor } from '#/base/Emissor';
import { type Chave, doLogin, Nome } from '#/base/Escopo';
import { AppException, causaDaExcecao, causaDoErro } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { relatarCamadas } from '#/core/reporting/relatarCamadas';
import type { CaixaDeSaida } from './CaixaDeSaida';

type Caixa = Pick<CaixaDeSaida<object>, 'pendencias' | 'entregas' | 'sincronizar'>;

/** The scope's key for all outboxes. Records in other boxes are never sent. */
export const caixasDoCarteiro = new Nome<readonly Chave<Caixa>[]>('caixasDoCarteiro');

const LOCAL = { package: 'core', area: 'Carteiro', acao: 'enviar' };

/**
 * The postman: sends everything that people have captured, as long as they are logged in. It does so at the
 * login, after each change, and when there is a connection again. Before you fetch something to which such
 * records belong, call `enviar`.
 */
export class Carteiro {
  readonly #paradas: readonly (() => void)[];
  /** Emits when captured records have changed something at the back-end. */
  readonly entregas = new Emissor();

  static readonly receita = doLogin(
    (ler) =>
      new Carteiro(
        ler(caixasDoCarteiro).map((caixa) => ler(caixa)),
        ler(ConnectivityService),
      ),
  );

  constructor(
    private readonly caixas: readonly Caixa[],
    private readonly conexao: ConnectivityService,
  ) {
    const enviar = () => this.enviarEmSegundoPlano();
    this.#paradas = [
      conexao.statusStream.ouvir(enviar),
      ...caixas.map(({ pendencias }) => pendencias.ouvir(enviar)),
      ...caixas.map(({ entregas }) => entregas.ouvir(() => this.entregas.emitir())),
    ];
  }

  /**
   * Sends all outboxes at the same time. Throws a failure only after all were tried. Doesn't wait for
   * those that get no answer.
   */
  async enviar(): Promise<void> {
    await comPaciencia(this.enviarTudo());
  }

  /** Sends everything without waiting for it. Failures are reported, however late they come. */
  enviarEmSegundoPlano(): void {
    this.enviarTudo().catch((erro: unknown) =>
      relatarCamadas(erro instanceof AppException ? causaDaExcecao(erro) : causaDoErro(erro, LOCAL)),
    );
  }

  private async enviarTudo(): Promise<void> {
    if (!(await this.conexao.isConnected())) return;
    const envios = await Promise.allSettled(this.caixas.map((caixa) => caixa.sincronizar()));
    for (const envio of envios) if (envio.status === 'rejected') throw envio.reason;
  }

  fechar(): void {
    for (const parar of this.#paradas) parar();
  }
}
