import { Bloc, descartavel, type Execucao } from '#/base/Bloc';
import { origemDaFalha } from '#/base/falhas';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
import type { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import {
  SenhaAtualInvalidaException,
  SenhaInseguraException,
} from '#/features/autenticacao/dados/UsuarioDataSource';
import type { UsuarioRepository } from '#/features/autenticacao/dados/UsuarioRepository';
import type { Usuario } from '#/models/usuarios';

/** Crash reports carry this state, and mask what has "senha" in its name. */
interface Senhas {
  readonly senhaAtual: string;
  readonly novaSenha: string;
  /** The new one again. */
  readonly contraSenha: string;
}

interface AlterarSenhaState extends Senhas {
  readonly caso:
    | 'AlterarSenhaInicial'
    | 'CamposSenhaAlterados'
    | 'SalvandoSenha'
    | 'SenhaAlterada'
    | 'FalhaAlterarSenha';
  readonly mensagem?: ChaveDeTraducao | undefined;
}

type AlterarSenhaEvent =
  | { readonly caso: 'AlterarCamposSenhaEvent'; readonly senhas: Partial<Senhas> }
  | { readonly caso: 'SalvarSenhaEvent' };

interface Colaboradores {
  readonly usuarios: UsuarioRepository;
  readonly autenticacao: AutenticacaoRepository;
  readonly conexao: ConnectivityService;
  /** Whose password it is. */
  readonly usuario: Usuario;
  readonly idLicenciado: number;
}

/** Gives whoever is logged in another password. */
export class AlterarSenhaBloc extends Bloc<AlterarSenhaEvent, AlterarSenhaState> {
  constructor(private readonly com: Colaboradores) {
    super({ caso: 'AlterarSenhaInicial', senhaAtual: '', novaSenha: '', contraSenha: '' });
    this.tratar({
      AlterarCamposSenhaEvent: ({ senhas }, { emitir }) =>
        emitir({ ...this.state, ...senhas, caso: 'CamposSenhaAlterados', mensagem: undefined }),
      SalvarSenhaEvent: [this.salvar, descartavel],
    });
  }

  private async salvar(_: unknown, { emitir, relatar }: Execucao<AlterarSenhaState>): Promise<void> {
    const { usuarios, autenticacao, conexao, usuario, idLicenciado } = this.com;
    const { senhaAtual, novaSenha } = this.state;
    const falhar = (mensagem: ChaveDeTraducao) =>
      emitir({ ...this.state, caso: 'FalhaAlterarSenha', mensagem });
    emitir({ ...this.state, caso: 'SalvandoSenha', mensagem: undefined });
    try {
      if (!(await conexao.isConnected())) return falhar('usuario_sem_internet');
      await usuarios.alterarSenha(usuario, idLicenciado, senhaAtual, novaSenha);
    } catch (erro) {
      const recusa = explicar(erro);
      falhar(recusa ?? 'falha_inesperada');
      if (!recusa) relatar(erro);
      return;
    }
    emitir({ ...this.state, caso: 'SenhaAlterada' });
    // A session that logs in again by its password needs the new one.
    await autenticacao.alterarSessao((sessao) =>
      sessao.senha ? sessao.copyWith({ senha: novaSenha }) : sessao,
    );
  }
}

function explicar(erro: unknown): ChaveDeTraducao | undefined {
  const origem = origemDaFalha(erro);
  if (origem instanceof SenhaAtualInvalidaException) return 'senha_atual_invalida';
  if (origem instanceof SenhaInseguraException) return 'senha_insegura';
  return undefined;
}
