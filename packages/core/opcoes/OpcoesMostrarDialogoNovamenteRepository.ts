import { DataHora } from '#/base/DataHora';
import { doLogin } from '#/base/Escopo';
import { OpcoesMostrarDialogoNovamenteStore } from '#/core/store/caixas';
import { OpcoesMostrarDialogoNovamente } from '#/models/app';
import { relatarFalha } from '#/platform/relatarFalha';

type Opcoes = ConstructorParameters<typeof OpcoesMostrarDialogoNovamente>[0];

/** Which explanations and suggestions people have seen enough of. */
export class OpcoesMostrarDialogoNovamenteRepository {
  static readonly receita = doLogin(
    (ler) => new OpcoesMostrarDialogoNovamenteRepository(ler(OpcoesMostrarDialogoNovamenteStore)),
  );

  #atuais: OpcoesMostrarDialogoNovamente | undefined;

  constructor(private readonly store: OpcoesMostrarDialogoNovamenteStore) {}

  /** Stores them the first time: the days until something is suggested count from then. */
  async consultarOpcoesMostrarDialogo(): Promise<OpcoesMostrarDialogoNovamente> {
    this.#atuais ??= await this.store.fetch();
    if (this.#atuais) return this.#atuais;
    // An incomplete profile is worth a word on the first day.
    const dataUltimaVezQuePediuParaFinalizarPerfil = DataHora.agora().mais({ dias: -31 });
    return this.guardar(new OpcoesMostrarDialogoNovamente({ dataUltimaVezQuePediuParaFinalizarPerfil }));
  }

  async atualizarOpcoesMostrarDialogo(mudancas: Opcoes): Promise<void> {
    await this.guardar((await this.consultarOpcoesMostrarDialogo()).copyWith(mudancas));
  }

  /** On a full phone, an answer counts until the app is ended: people must be able to go on. */
  private async guardar(opcoes: OpcoesMostrarDialogoNovamente): Promise<OpcoesMostrarDialogoNovamente> {
    this.#atuais = opcoes;
    await this.store.put(opcoes).catch(relatarFalha);
    return opcoes;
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
