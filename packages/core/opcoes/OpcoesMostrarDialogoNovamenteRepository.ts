import { DataHora } from '#/base/DataHora';
import { doLogin } from '#/base/Escopo';
import { OpcoesMostrarDialogoNovamenteStore } from '#/core/store/caixas';
import { OpcoesMostrarDialogoNovamente } from '#/models/app';

type Opcoes = ConstructorParameters<typeof OpcoesMostrarDialogoNovamente>[0];

/** Which explanations and suggestions people have seen enough of. */
export class OpcoesMostrarDialogoNovamenteRepository {
  static readonly receita = doLogin(
    (ler) => new OpcoesMostrarDialogoNovamenteRepository(ler(OpcoesMostrarDialogoNovamenteStore)),
  );

  constructor(private readonly store: OpcoesMostrarDialogoNovamenteStore) {}

  /** Stores them the first time: the days until something is suggested count from then. */
  async consultarOpcoesMostrarDialogo(): Promise<OpcoesMostrarDialogoNovamente> {
    const guardadas = await this.store.fetch();
    if (guardadas) return guardadas;
    const novas = new OpcoesMostrarDialogoNovamente({
      // An incomplete profile is worth a word on the first day.
      dataUltimaVezQuePediuParaFinalizarPerfil: DataHora.agora().mais({ dias: -31 }),
    });
    await this.store.put(novas);
    return novas;
  }

  async atualizarOpcoesMostrarDialogo(mudancas: Opcoes): Promise<void> {
    await this.store.put((await this.consultarOpcoesMostrarDialogo()).copyWith(mudancas));
  }

  /** Whether people may be asked now to rate the app. Then they aren't asked again for a day. */
  async sugerirAvaliacao(): Promise<boolean> {
    const { jaAvaliouApp, dataUltimaVezQueSugeriuAvaliarApp: ultimaVez } =
      await this.consultarOpcoesMostrarDialogo();
    const agora = DataHora.agora();
    if (jaAvaliouApp || ultimaVez.mais({ dias: 1 }).comparar(agora) >= 0) return false;
    await this.atualizarOpcoesMostrarDialogo({ dataUltimaVezQueSugeriuAvaliarApp: agora });
    return true;
  }

  /** Whether people may be reminded now of what their profile lacks. Then they aren't again for 15 days. */
  async lembrarDoPerfil(): Promise<boolean> {
    const { podePedirParaFinalizarPerfil, dataUltimaVezQuePediuParaFinalizarPerfil: ultimaVez } =
      await this.consultarOpcoesMostrarDialogo();
    const agora = DataHora.agora();
    if (!podePedirParaFinalizarPerfil || ultimaVez.mais({ dias: 15 }).comparar(agora) >= 0) return false;
    await this.atualizarOpcoesMostrarDialogo({ dataUltimaVezQuePediuParaFinalizarPerfil: agora });
    return true;
  }
}
