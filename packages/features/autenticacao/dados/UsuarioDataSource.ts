import { AppException } from '#/base/falhas';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import type { Resposta } from '#/core/http/Resposta';
import { Usuario } from '#/models/usuarios';
import { mudancasDoUsuario } from './mudancasDoUsuario';

export class SenhaInseguraException extends AppException {
  override name = 'SenhaInseguraException';
}
export class SenhaAtualInvalidaException extends AppException {
  override name = 'SenhaAtualInvalidaException';
}

const SENHA_INSEGURA =
  'A senha definida não é segura. Utilize pelo menos 6 caracteres, combinando números, letras maiúsculas e minúsculas.';
const SENHA_ATUAL_INVALIDA = 'Senha atual inválida.';

const CAMPOS =
  'id,login,nome,primeiroNome,sobrenome,cargo,rg,cpf,matricula,passaporte,validadePassaporte,email,' +
  'dataNascimento,travel,usuarioAgencia,perfilAcesso,expense,empresa,idioma,imagemPerfil,nacionalidade,' +
  'grupos,senhaExpirada,contaBancaria,autorizadorDelegado,telefone,celular,' +
  'inicioVigenciaDaAutorizacaoDelegada,vigenciaDaAutorizacaoDelegada,ruaResidencia,bairroResidencia,' +
  'cidadeResidencia,estadoResidencia,paisResidencia,cepResidencia,latitudeResidencia,longitudeResidencia,' +
  'enderecoCompletoResidencia,placeIdResidencia,excluiPlano,registraDespesa,criaPlano,perfilPolitica';

export class UsuarioDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/usuarios';

  async consultar(id: number): Promise<Usuario> {
    const resposta = await this.executarGet({ path: id, query: { veioDoMobile: true, $select: CAMPOS } });
    return this.converterObjeto(Usuario, this.verificarRespostaSenha(resposta));
  }

  /** Sends only what has changed. */
  async atualizarUsuario(antes: Usuario, agora: Usuario): Promise<void> {
    this.verificarRespostaSenha(await this.executarPatch(agora.id, mudancasDoUsuario(antes, agora)));
  }

  async alterarSenha(
    { id, login }: Usuario,
    idLicenciado: number,
    atual: string,
    nova: string,
  ): Promise<void> {
    const body = { idLicenciado, usuario: login, senha: atual, novaSenha: nova, contraSenha: nova };
    this.verificarRespostaSenha(await this.executarPost({ path: `${id}/AlterarSenha`, body }));
  }

  /** Tells the back-end's two objections to a password from all other refusals. */
  private verificarRespostaSenha(resposta: Resposta): Resposta {
    const { status, message } = resposta;
    if (status === 400 && message === SENHA_INSEGURA) throw new SenhaInseguraException();
    if (status === 400 && message === SENHA_ATUAL_INVALIDA) throw new SenhaAtualInvalidaException();
    return this.validarResposta(resposta);
  }
}
