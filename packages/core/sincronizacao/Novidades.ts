import { DataHora } from '#/base/DataHora';
import { Emissor } from '#/base/Emissor';
import { doLogin } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { CaixaDeEntrada } from '#/core/push/CaixaDeEntrada';
import { cicloDeVida } from '#/platform/cicloDeVida';
import type { CicloDeVida } from '#/platform/cicloDeVida.tipos';
import { AuxiliarDeSincronizacao } from './AuxiliarDeSincronizacao';

/** People who look at another app for a moment find this one as they left it. */
const SEGUNDOS_FORA = 300;

/**
 * Tells that what screens show may be old: people are back after some minutes, the connection has changed, or a notice
 * has come. Whatever shows data of the back-end fetches them then:
 *
 *   this.aoFechar(novidades.ouvir(() => this.enviar({ caso: 'SincronizarListaEvent' })));
 */
export class Novidades {
  /** Emits whether the device is online. */
  readonly #avisos = new Emissor<boolean>();
  readonly ouvir = this.#avisos.ouvir;
  readonly #paradas: readonly (() => void)[];
  #ultima = DataHora.agora();

  static readonly receita = doLogin(
    (ler) =>
      new Novidades(
        ler(ConnectivityService),
        ler(AuxiliarDeSincronizacao),
        cicloDeVida,
        ler(CaixaDeEntrada).chegadas,
      ),
  );

  constructor(
    conexao: ConnectivityService,
    auxiliar: AuxiliarDeSincronizacao,
    ciclo: Pick<CicloDeVida, 'ouvir'>,
    notificacoes: Emissor,
  ) {
    const avisar = (conectado: boolean) => {
      this.#ultima = DataHora.agora();
      this.#avisos.emitir(conectado);
    };
    this.#paradas = [
      conexao.statusStream.ouvir((status) => avisar(status === 'Conectado')),
      notificacoes.ouvir(() => avisar(true)),
      ciclo.ouvir(async (emSegundoPlano) => {
        if (emSegundoPlano || auxiliar.consultadoHaMenosDe(this.#ultima, SEGUNDOS_FORA)) return;
        if (await conexao.isConnected()) avisar(true);
      }),
    ];
  }

  fechar(): void {
    for (const parar of this.#paradas) parar();
  }
}
