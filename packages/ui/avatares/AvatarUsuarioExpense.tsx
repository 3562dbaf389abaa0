import { useSyncExternalStore } from 'react';
import { Nome } from '#/base/Escopo';
import { useDoEscopo } from '#/base/react';
import type { UsuarioExpense } from '#/models/usuarios';
import { FotoUsuario } from './FotoUsuario';

type Pessoa = Pick<UsuarioExpense, 'id' | 'nome' | 'sobrenome'> & {
  readonly imagemPerfil?: { readonly imagem: string } | undefined;
};

/** Where the app's scope tells who is logged in, as their profile was last saved. */
export const usuarioAtual = new Nome<{
  readonly usuario: Pessoa | undefined;
  /** Tells of every change, until the returned function is called. */
  readonly ouvir: (ouvinte: () => void) => () => void;
}>('usuarioAtual');

/** A person of a plan. For the one who is logged in their own profile counts: its photo may be newer. */
export function AvatarUsuarioExpense({
  usuario,
  raio,
}: {
  readonly usuario: Pessoa;
  readonly raio?: number;
}) {
  const atual = useDoEscopo(usuarioAtual);
  const logado = useSyncExternalStore(atual.ouvir, () => atual.usuario);
  const { nome, sobrenome, imagemPerfil } = logado?.id === usuario.id ? logado : usuario;
  return <FotoUsuario nome={nome} sobrenome={sobrenome} foto={imagemPerfil?.imagem} raio={raio} />;
}
