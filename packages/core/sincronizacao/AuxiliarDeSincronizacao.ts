import { DataHora } from '#/base/DataHora';
import { doApp } from '#/base/Escopo';

const INTERVALO_PADRAO_EM_SEGUNDOS = 5;

/** Helps lists to synchronise: not too often, and only until somebody stops it. */
export class AuxiliarDeSincronizacao {
  static readonly receita = doApp(() => new AuxiliarDeSincronizacao());

  /**
   * Whether less than this time has passed since; only whole seconds count. A moment that lies ahead is not
   * recent: people fly west, and clocks are set right.
   */
  consultadoHaMenosDe(ultimaVez: DataHora | undefined, segundos = INTERVALO_PADRAO_EM_SEGUNDOS): boolean {
    if (!ultimaVez) return false;
    const passados = DataHora.agora().instante - ultimaVez.instante;
    return passados >= 0 && Math.trunc(passados / 1000) < segundos;
  }

  /** Runs the steps one after the other. Ends early, and gives true, once `deveParar` says so. */
  async executarPassosSincronizacao(
    deveParar: () => boolean,
    passos: readonly (() => unknown)[],
  ): Promise<boolean> {
    for (const passo of passos) {
      if (deveParar()) return true;
      await passo();
    }
    return false;
  }
}
