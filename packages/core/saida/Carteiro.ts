import { comPaciencia } from '#/base/comPrazo';
import { Emissor } from '#/base/Emissor';
import { type Chave, doLogin, Nome } from '#/base/Escopo';
import { AppException, causaDaExcecao, causaDoErro } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { reportFailure } from '#/core/reporting/reportFailure';
import type { CaixaDeSaida } from './CaixaDeSaida';

type Caixa = Pick<CaixaDeSaida<object>, 'pendencias' | 'entregas' | 'sincronizar'>;

/** The boxes of everything that people capture: what isn't among them is never sent. */
export const caixasDoCarteiro = new Nome<readonly Chave<Caixa>[]>('caixasDoCarteiro');

const LOCAL = { package: 'core', area: 'Carteiro', acao: 'enviar' };

/**
 * The postman: sends what people captured, whatever its kind, as long as they are logged in. It leaves by itself at
 * the login, after a change and when the network is back. Who fetches something that it belongs to asks for it first.
 */
export class Carteiro {
  readonly #paradas: readonly (() => void)[];
  /** Each time that something of it has changed at the back-end. */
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
   * Sends all that waits, each kind in its own time. What fails is thrown once everything has had its turn. Nobody
   * waits for what is silent.
   */
  async enviar(): Promise<void> {
    if (!(await this.conexao.isConnected())) return;
    const envios = Promise.allSettled(this.caixas.map((caixa) => caixa.sincronizar()));
    for (const envio of (await comPaciencia(envios)) ?? [])
      if (envio.status === 'rejected') throw envio.reason;
  }

  /** For who doesn't wait for it. */
  enviarEmSegundoPlano(): void {
    this.enviar().catch((erro: unknown) =>
      reportFailure(erro instanceof AppException ? causaDaExcecao(erro) : causaDoErro(erro, LOCAL)),
    );
  }

  fechar(): void {
    for (const parar of this.#paradas) parar();
  }
}
