import type { UsuarioState } from '#/features/autenticacao/usuario/UsuarioBloc';
import type { NomeDaRota } from '#/ui/navegacao';

/** The screen that all others stand on, by who uses the app. It changes only with the answer. */
export function rotaDoEstado({ caso, statusAutenticacao, usuario, licenciado }: UsuarioState): NomeDaRota {
  if (caso === 'erroAoCarregar') return '/erro';
  if (statusAutenticacao === 'naoAutenticado') return '/login';
  return usuario && licenciado ? '/home' : '/';
}
