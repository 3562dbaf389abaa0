import { DataHora } from '#/base/DataHora';
import { Emissor } from '#/base/Emissor';
import { doLogin } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { cicloDeVida } from '#/platform/cicloDeVida';
import type { CicloDeVida } from '#/platform/cicloDeVida.tipos';
import { AuxiliarDeSincronizacao } from './AuxiliarDeSincronizacao';

/** So long, what was fetched counts as fresh: people who look at another app for a moment find this one as they left it. */
const SEGUNDOS_FRESCO = 300;

export interface Novidade {
  readonly conectado: boolean;
  /** Something has changed that the device may not have: fetch at once, however fresh the rest is. */
  readonly urgente: boolean;
}

/**
 * Tells that what screens show may be old: people are back after some minutes or from a web page, the connection has
 * changed, or a notice has come. Whatever shows data of the back-end fetches them then:
 *
 *   this.aoFechar(novidades.ouvir(() => this.enviar({ caso: 'SincronizarListaEvent' })));
 */
export class Novidades {
  readonly #sinais = new Emissor<Novidade>();
  readonly ouvir = this.#sinais.ouvir;
  readonly #paradas: readonly (() => void)[];
  #ultima = DataHora.agora();
  #fora = false;
  /** What has come since people left the app. Nobody looks, so it is told when they are back. */
  #guardada: Novidade | undefined;

  static readonly receita = doLogin(
    (ler) => new Novidades(ler(ConnectivityService), ler(AuxiliarDeSincronizacao), cicloDeVida),
  );

  constructor(
    conexao: ConnectivityService,
    auxiliar: AuxiliarDeSincronizacao,
    ciclo: Pick<CicloDeVida, 'ouvir'>,
  ) {
    this.#paradas = [
      conexao.statusStream.ouvir((status) => this.contar(status === 'Conectado')),
      ciclo.ouvir(async (emSegundoPlano) => {
        this.#fora = emSegundoPlano;
        if (emSegundoPlano) return;
        const guardada = this.#guardada;
        this.#guardada = undefined;
        if (guardada) return this.contar(guardada.conectado, guardada.urgente);
        if (auxiliar.consultadoHaMenosDe(this.#ultima, SEGUNDOS_FRESCO)) return;
        if (await conexao.isConnected()) this.contar(true);
      }),
    ];
  }

  /** Call it when a notice has come, or a web page is closed on which people may have changed something. */
  buscarJa(): void {
    this.contar(true, true);
  }

  fechar(): void {
    for (const parar of this.#paradas) parar();
  }

  private contar(conectado: boolean, urgente = false): void {
    if (this.#fora) {
      this.#guardada = { conectado, urgente: urgente || this.#guardada?.urgente === true };
      return;
    }
    this.#ultima = DataHora.agora();
    this.#sinais.emitir({ conectado, urgente });
  }
}
