import type { Escopo } from '#/base/Escopo';
import { clienteDaPlataforma } from '#/core/http/RemoteDataSource';
import { ajustes } from '#/platform/ajustes';
import { BoasVindasBloc } from './boas_vindas/BoasVindasBloc';
import { LicenciadoRepository } from './dados/LicenciadoRepository';
import { LicenciadosDataSource } from './dados/LicenciadosDataSource';

/** The licensee that this app serves. */
const ID_LICENCIADO = 121;

/** What the app knows before anybody is logged in. */
export const proverAutenticacao = (escopo: Escopo): Escopo =>
  escopo
    .prover(
      LicenciadoRepository,
      () =>
        new LicenciadoRepository(
          new LicenciadosDataSource(
            clienteDaPlataforma,
            `${ajustes.enderecoDoBackend}/api/core.1/licenciados`,
          ),
          ID_LICENCIADO,
        ),
    )
    .prover(BoasVindasBloc, (ler) => new BoasVindasBloc(ler(LicenciadoRepository)));
