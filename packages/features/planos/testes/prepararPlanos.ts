import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import type { Backend } from '../../../../backend/servidor';

/** Ana, who has 45 plans in the local back-end. */
export const ANA = 7;

/** A phone with a logged-in user, who isn't fetched again during the test. */
export const prepararPlanos = (backend: Backend, usuario = 'ana') =>
  aparelhoDeTeste(usuario, {
    backend,
    trocar: (escopo) => {
      const semUsuario = { enviar: () => undefined, ouvir: () => () => undefined } as unknown as UsuarioBloc;
      escopo.prover(UsuarioBloc, () => semUsuario);
    },
  });
