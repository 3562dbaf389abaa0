import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import type { Backend } from '../../../../backend/servidor';

/** In the local back-end she has 45 plans. */
export const ANA = 7;

/** Somebody in front of their plans; nobody fetches the person themselves meanwhile. */
export const prepararPlanos = (backend: Backend, usuario = 'ana') =>
  aparelhoDeTeste(usuario, {
    backend,
    trocar: (escopo) => {
      const semUsuario = { enviar: () => undefined, ouvir: () => () => undefined } as unknown as UsuarioBloc;
      escopo.prover(UsuarioBloc, () => semUsuario);
    },
  });
