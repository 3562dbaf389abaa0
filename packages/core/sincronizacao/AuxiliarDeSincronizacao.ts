import { DataHora } from '#/base/DataHora';
import { doApp } from '#/base/Escopo';

const INTERVALO_PADRAO_EM_SEGUNDOS = 5;

/** What the lists share when they fetch news: not too often, and only for as long as somebody wants them. */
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

  /** One step after the other, until `deveParar` says so; tells whether it did. */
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
