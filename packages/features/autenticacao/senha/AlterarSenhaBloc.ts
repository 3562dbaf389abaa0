import { Bloc, descartavel, type Execucao } from '#/base/Bloc';
import { foiRecusado, origemDaFalha } from '#/base/falhas';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { type Campos, Formulario, preenchido } from '#/core/formularios/Formulario';
import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
import type { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import {
  SenhaAtualInvalidaException,
  SenhaInseguraException,
} from '#/features/autenticacao/dados/UsuarioDataSource';
import type { UsuarioRepository } from '#/features/autenticacao/dados/UsuarioRepository';
import type { Usuario } from '#/models/usuarios';

interface Senhas {
  readonly senhaAtual: string;
  readonly novaSenha: string;
  /** The new password, typed again. */
  readonly contraSenha: string;
}

const CAMPOS: Campos<Senhas> = {
  // No rule for its length: it may have been set under other rules.
  senhaAtual: { rotulo: 'senha_atual', tipo: 'senhaAtual', regra: preenchido },
  novaSenha: { rotulo: 'nova_senha', tipo: 'novaSenha', regra: comTamanhoCerto },
  contraSenha: {
    rotulo: 'confirmar_senha',
    tipo: 'novaSenha',
    regra: (contraSenha, { novaSenha }) =>
      comTamanhoCerto(contraSenha) ?? (contraSenha === novaSenha ? undefined : 'senhas_nao_conferem'),
  },
};

function comTamanhoCerto(senha: string): ChaveDeTraducao | undefined {
  if (senha.length > 12) return 'senha_maximo_caracteres';
  return preenchido(senha) ?? (senha.length < 6 ? 'senha_minimo_caracteres' : undefined);
}

interface AlterarSenhaState {
  readonly caso: 'AlterarSenhaInicial' | 'SalvandoSenha' | 'SenhaAlterada' | 'FalhaAlterarSenha';
  /** The latest failure, if its message doesn't belong under a field. */
  readonly mensagem?: ChaveDeTraducao;
}

interface AlterarSenhaEvent {
  readonly caso: 'SalvarSenhaEvent';
}

interface Colaboradores {
  readonly usuarios: UsuarioRepository;
  readonly autenticacao: AutenticacaoRepository;
  readonly conexao: ConnectivityService;
  /** The user whose password changes. */
  readonly usuario: Usuario;
  readonly idLicenciado: number;
}

/** Changes the user's password. */
export class AlterarSenhaBloc extends Bloc<AlterarSenhaEvent, AlterarSenhaState> {
  readonly formulario = new Formulario(CAMPOS, { senhaAtual: '', novaSenha: '', contraSenha: '' });
  /** The new password of a change that got no answer. The back-end may have accepted it. */
  #semResposta: string | undefined;

  constructor(private readonly com: Colaboradores) {
    super({ caso: 'AlterarSenhaInicial' });
    this.tratar({ SalvarSenhaEvent: [this.salvar, descartavel] });
  }

  private async salvar(_: unknown, { emitir, relatar }: Execucao<AlterarSenhaState>): Promise<void> {
    const { autenticacao, conexao } = this.com;
    const { novaSenha } = this.formulario.valores;
    const falhar = (mensagem: ChaveDeTraducao) => emitir({ caso: 'FalhaAlterarSenha', mensagem });
    emitir({ caso: 'SalvandoSenha' });
    try {
      if (!(await conexao.isConnected())) return falhar('usuario_sem_internet');
      await this.trocar();
    } catch (erro) {
      if (this.explicar(erro)) return emitir({ caso: 'FalhaAlterarSenha' });
      // Without an answer, the password may have been changed. People must know that, or they may wonder
      // why the old one is refused.
      falhar(foiRecusado(erro) ? 'falha_inesperada' : 'sem_resposta');
      relatar(erro);
      return;
    }
    emitir({ caso: 'SenhaAlterada' });
    // A session that logs in again with its password needs the new one.
    await autenticacao.alterarSessao((sessao) =>
      sessao.senha ? sessao.copyWith({ senha: novaSenha }) : sessao,
    );
  }

  /**
   * Changes the password. If an earlier attempt got no answer, the change may have been made; then the back-end refuses
   * the "current" password, and this checks whether the new one works already.
   */
  private async trocar(): Promise<void> {
    const { usuarios, autenticacao, usuario, idLicenciado } = this.com;
    const { senhaAtual, novaSenha } = this.formulario.valores;
    try {
      await usuarios.alterarSenha(usuario, idLicenciado, senhaAtual, novaSenha);
    } catch (erro) {
      if (!(origemDaFalha(erro) instanceof SenhaAtualInvalidaException)) this.#semResposta = novaSenha;
      else if (this.#semResposta === novaSenha) {
        if (await autenticacao.confereSenha({ idLicenciado, usuario: usuario.login, senha: novaSenha }))
          return;
        // Check only once: too many failed logins block the user.
        this.#semResposta = undefined;
      }
      throw erro;
    }
  }

  /** If the back-end has refused one of the passwords, shows that under its field. Says whether it was so. */
  private explicar(erro: unknown): boolean {
    const origem = origemDaFalha(erro);
    if (origem instanceof SenhaAtualInvalidaException) {
      this.formulario.recusar('senhaAtual', 'senha_atual_invalida');
    } else if (origem instanceof SenhaInseguraException) {
      this.formulario.recusar('novaSenha', 'senha_insegura');
    } else return false;
    return true;
  }
}
