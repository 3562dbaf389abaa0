import type { Ler } from '#/base/Escopo';
import { SemSessaoException } from '#/base/falhas';
import { UsuarioBloc } from './UsuarioBloc';

/** Who is logged in, for what is made with a login: that person stays the same as long as it lives. */
export function idDoUsuario(ler: Ler): number {
  const { usuario } = ler(UsuarioBloc).state;
  if (!usuario) throw new SemSessaoException();
  return usuario.id;
}
