import type { Ler } from '#/base/Escopo';
import { SemSessaoException } from '#/base/falhas';
import { UsuarioBloc } from './UsuarioBloc';

/** The number of the logged-in user, for recipes of objects that live as long as a login. */
export function idDoUsuario(ler: Ler): number {
  const { usuario } = ler(UsuarioBloc).state;
  if (!usuario) throw new SemSessaoException();
  return usuario.id;
}
