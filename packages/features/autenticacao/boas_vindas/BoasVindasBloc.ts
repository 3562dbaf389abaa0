/*
 * Fetches the licensee from the server and publishes the outcome as one of three states. It begins
 * in the progress state, but the fetch waits for a `CarregarLicenciadoEvent`.
 */
import { Bloc, descartavel, type Execucao } from '#/base/Bloc';
import type { LicenciadoRepository } from '#/features/autenticacao/dados/LicenciadoRepository';
import type { Licenciado } from '#/models/licenciado';

type BoasVindasEvent = { readonly tipo: 'CarregarLicenciadoEvent' };

export type BoasVindasState =
  | { readonly tipo: 'CarregarLicenciadoEmProgresso' }
  | { readonly tipo: 'LicenciadoCarregado'; readonly licenciado: Licenciado; readonly logotipo: string }
  | { readonly tipo: 'FalhaCarregarLicenciado' };

/** Finds out whose app this is, to greet in their colours. */
export class BoasVindasBloc extends Bloc<BoasVindasEvent, BoasVindasState> {
  constructor(private readonly licenciados: LicenciadoRepository) {
    super({ tipo: 'CarregarLicenciadoEmProgresso' });
    this.on('CarregarLicenciadoEvent', this.carregar, descartavel);
  }

  private async carregar(_: BoasVindasEvent, { emitir, relatar }: Execucao<BoasVindasState>) {
    // The first load is in this state already. After a failure, this line replaces the error while
    // a new attempt runs.
    emitir({ tipo: 'CarregarLicenciadoEmProgresso' });
    try {
      const licenciado = await this.licenciados.consultarLicenciadoDoServidor();
      emitir({ tipo: 'LicenciadoCarregado', licenciado, logotipo: this.licenciados.logotipoBranco });
    } catch (erro) {
      // The state carries no detail of the error, which goes to `relatar` instead.
      emitir({ tipo: 'FalhaCarregarLicenciado' });
      relatar(erro);
    }
  }
}
