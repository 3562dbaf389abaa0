/*
 * Reads and changes one user over HTTP and turns two refusals about passwords into exceptions of
 * their own. Each of the three requests hands its response to validarResposta together with
 * recusaDaSenha, so callers can tell these refusals apart by class. A profile change needs both
 * the earlier and the new state, because the request body is the difference between them.
 */
import { AppException } from '#/base/falhas';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import type { Resposta } from '#/core/http/Resposta';
import { SILENCIO } from '#/core/http/silencio';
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

export const CONSULTA_DO_USUARIO = { veioDoMobile: true, $select: CAMPOS };

/**
 * Compares the message with the back-end's exact text, as the status 400 alone doesn't tell one
 * refusal from the other. If a single character of either constant differs, the result is
 * undefined and the refusal gets no class of its own here.
 */
function recusaDaSenha({ status, message }: Resposta): AppException | undefined {
  if (status !== 400) return undefined;
  if (message === SENHA_INSEGURA) return new SenhaInseguraException();
  if (message === SENHA_ATUAL_INVALIDA) return new SenhaAtualInvalidaException();
  return undefined;
}

export class UsuarioDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/usuarios';

  async consultar(id: number): Promise<Usuario> {
    const consulta = { path: id, query: CONSULTA_DO_USUARIO, espera: SILENCIO.login };
    const resposta = await this.executarGet(consulta);
    return this.converterObjeto(Usuario, this.validarResposta(resposta, recusaDaSenha));
  }

  /** Sends what has changed in a user's data. */
  async atualizarUsuario(antes: Usuario, agora: Usuario): Promise<void> {
    const resposta = await this.executarPatch(agora.id, mudancasDoUsuario(antes, agora));
    this.validarResposta(resposta, recusaDaSenha);
  }

  async alterarSenha(
    { id, login }: Usuario,
    idLicenciado: number,
    atual: string,
    nova: string,
  ): Promise<void> {
    // The new password fills both novaSenha and contraSenha, so a form that asks for it twice must
    // compare the two entries before it calls this.
    const body = { idLicenciado, usuario: login, senha: atual, novaSenha: nova, contraSenha: nova };
    this.validarResposta(await this.executarPost({ path: `${id}/AlterarSenha`, body }), recusaDaSenha);
  }
}
