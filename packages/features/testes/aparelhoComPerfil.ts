import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { UsuarioRepository } from '#/features/autenticacao/dados/UsuarioRepository';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import type { Usuario } from '#/models/usuarios';
import { aparelhoDeTeste } from './aparelhoDeTeste';

/** A phone that has loaded the logged-in user with their permissions and policies, and doesn't fetch them again. */
export async function aparelhoComPerfil(usuario: string) {
  const state: { usuario?: Usuario } = {};
  const usuarioBloc = { state, enviar: () => undefined } as unknown as UsuarioBloc;
  const aparelho = await aparelhoDeTeste(usuario, {
    trocar: (escopo) => escopo.prover(UsuarioBloc, () => usuarioBloc),
  });
  const { idUsuario = 0 } = await aparelho.ler(AutenticacaoRepository).obterSessaoObrigatoria();
  state.usuario = await aparelho.ler(UsuarioRepository).consultarPeloId(idUsuario);
  return aparelho;
}
