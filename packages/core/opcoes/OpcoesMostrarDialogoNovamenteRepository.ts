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

  async consultar(): Promise<OpcoesMostrarDialogoNovamente> {
    return (await this.store.fetch()) ?? new OpcoesMostrarDialogoNovamente({});
  }

  async alterar(mudancas: Opcoes): Promise<void> {
    await this.store.put((await this.consultar()).copyWith(mudancas));
  }
}
