import type { UsuarioState } from '#/features/autenticacao/usuario/UsuarioBloc';
import type { NomeDaRota } from '#/ui/navegacao';

/** The first screen of the stack, which depends on who uses the app. If it changes, the other screens close. */
export function rotaDoEstado({ caso, statusAutenticacao, usuario, licenciado }: UsuarioState): NomeDaRota {
  if (caso === 'erroAoCarregar') return '/erro';
  if (statusAutenticacao === 'naoAutenticado') return '/login';
  return usuario && licenciado ? '/home' : '/';
}
