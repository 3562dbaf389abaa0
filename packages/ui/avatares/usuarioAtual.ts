import { Nome } from '#/base/Escopo';
import type { UsuarioExpense } from '#/models/usuarios';

export type Pessoa = Pick<UsuarioExpense, 'id' | 'nome' | 'sobrenome'> & {
  readonly imagemPerfil?: { readonly imagem: string } | undefined;
};

/** The scope's key for the logged-in user, as their profile was last saved. */
export const usuarioAtual = new Nome<{
  readonly state: { readonly usuario?: Pessoa | undefined };
  /** Calls the listener after every change, until the returned function is called. */
  readonly ouvir: (ouvinte: () => void) => () => void;
}>('usuarioAtual');
