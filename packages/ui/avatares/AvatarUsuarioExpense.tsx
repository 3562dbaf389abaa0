import { useSyncExternalStore } from 'react';
import { useDoEscopo } from '#/base/react';
import { FotoUsuario } from './FotoUsuario';
import { type Pessoa, usuarioAtual } from './usuarioAtual';

/**
 * The avatar of a person in a plan. If that is the logged-in user, it comes from their own profile,
 * whose photo may be newer.
 */
export function AvatarUsuarioExpense({
  usuario,
  raio,
}: {
  readonly usuario: Pessoa;
  readonly raio?: number;
}) {
  const atual = useDoEscopo(usuarioAtual);
  const logado = useSyncExternalStore(atual.ouvir, () => atual.state.usuario);
  const { nome, sobrenome, imagemPerfil } = logado?.id === usuario.id ? logado : usuario;
  return <FotoUsuario nome={nome} sobrenome={sobrenome} foto={imagemPerfil?.imagem} raio={raio} />;
}
