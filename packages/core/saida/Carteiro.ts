import { comPaciencia } from '#/base/comPrazo';
import { Emissor } from '#/base/Emissor';
import { type Chave, doLogin, Nome } from '#/base/Escopo';
import { AppException, causaDaExcecao, causaDoErro } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { relatarCamadas } from '#/core/reporting/relatarCamadas';
import { CadernoDeSaida } from './CadernoDeSaida';
import type { CaixaDeSaida } from './CaixaDeSaida';

type Caixa = Pick<CaixaDeSaida<object>, 'pendencias' | 'entregas' | 'sincronizar'>;

/** The scope's key for all outboxes. Records in other boxes are never sent. */
export const caixasDoCarteiro = new Nome<readonly Chave<Caixa>[]>('caixasDoCarteiro');

const LOCAL = { package: 'core', area: 'Carteiro', acao: 'enviar' };

/**
 * The postman: sends everything that people have captured, as long as they are logged in. It does so at the login, after
 * each change, when there is a connection again, and once more after requests without an answer. Before you fetch
 * something to which such records belong, call `enviar`.
 */
export class Carteiro {
  readonly #paradas: readonly (() => void)[];
  /** Emits when captured records have changed something at the back-end. */
  readonly entregas = new Emissor();
  #outra: ReturnType<typeof setTimeout> | undefined;
  #fechado = false;

  static readonly receita = doLogin(
    (ler) =>
      new Carteiro(
        ler(caixasDoCarteiro).map((caixa) => ler(caixa)),
        ler(ConnectivityService),
        ler(CadernoDeSaida),
      ),
  );

  constructor(
    private readonly caixas: readonly Caixa[],
    private readonly conexao: ConnectivityService,
    private readonly caderno: Pick<CadernoDeSaida, 'rescaldo'>,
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

  /**
   * The same for what must lack nothing, such as accounts: if a connection has just broken, this waits until it can send
   * that again. Doesn't throw failures.
   */
  async enviarSemFalta(): Promise<void> {
    await this.enviar().catch(() => undefined);
    const rescaldo = await this.caderno.rescaldo();
    if (rescaldo === 0) return;
    await new Promise((passou) => setTimeout(passou, rescaldo));
    await this.enviar().catch(() => undefined);
  }

  /** Sends everything without waiting for it. Failures are reported, however late they come. */
  enviarEmSegundoPlano(): void {
    relatarSeFalhar(this.enviarTudo());
  }

  private async enviarTudo(): Promise<void> {
    await this.fazerRodada().finally(() => this.marcarOutra());
  }

  private async fazerRodada(): Promise<void> {
    if (!(await this.conexao.isConnected())) return;
    const envios = await Promise.allSettled(this.caixas.map((caixa) => caixa.sincronizar()));
    for (const envio of envios) if (envio.status === 'rejected') throw envio.reason;
  }

  /**
   * Lets another round follow as soon as what has got no answer can be sent again. After that one, none follows by
   * itself: behind a firewall, the same photos would be uploaded again and again.
   */
  private async marcarOutra(): Promise<void> {
    const rescaldo = await this.caderno.rescaldo();
    if (rescaldo === 0 || this.#fechado) return;
    clearTimeout(this.#outra);
    this.#outra = setTimeout(() => relatarSeFalhar(this.fazerRodada()), rescaldo);
  }

  fechar(): void {
    this.#fechado = true;
    clearTimeout(this.#outra);
    for (const parar of this.#paradas) parar();
  }
}

function relatarSeFalhar(envio: Promise<void>): void {
  envio.catch((erro: unknown) =>
    relatarCamadas(erro instanceof AppException ? causaDaExcecao(erro) : causaDoErro(erro, LOCAL)),
  );
}
