import type { ContentfulStatusCode } from 'hono/utils/http-status';

/** Throw this if a request can't be carried out. The client gets the status and {"message": …}. */
export class Recusa extends Error {
  override name = 'Recusa';
  constructor(
    readonly status: ContentfulStatusCode,
    message: string,
  ) {
    super(message);
  }
}

// The app recognises these messages, so they must stay as they are.
export const sessaoExpirada = () => new Recusa(401, 'Sessão expirada.');
export const usuarioBloqueado = () =>
  new Recusa(401, 'Usuário bloqueado por excesso de tentativas de login inválido.');
export const senhaAtualInvalida = () => new Recusa(400, 'Senha atual inválida.');
export const senhaInsegura = () =>
  new Recusa(
    400,
    'A senha definida não é segura. Utilize pelo menos 6 caracteres, combinando números, letras maiúsculas e minúsculas.',
  );
export const servicoJaExistente = () => new Recusa(400, 'Serviço já existente no Plano.');
export const contasJaPrestadas = () =>
  new Recusa(
    400,
    'Não é permitido adicionar Itens de Planejamento em um Plano para o qual já foi solicitado Prestação de Contas.',
  );
export const planoFechado = () =>
  new Recusa(400, 'Não é permitido adicionar itens de planejamentos neste Plano.');
export const outraEmpresa = () =>
  new Recusa(400, 'Operation is not valid due to the current state of the object.');
export const adiantamentoPendente = () =>
  new Recusa(400, 'Não é possível realizar esta operação pois há Pagamentos de Adiantamento Pendentes');
export const justificativaPendente = () =>
  new Recusa(
    422,
    'Não é possível realizar esta operação com alguma política violada com pendência de justificativa',
  );
export const politicaBloqueada = () =>
  new Recusa(422, 'Não é possível realizar esta operação com alguma política com bloqueio por violação');
/** Must not contain the word "data" (date): the app would take it for a receipt whose date can't be read. */
export const semPlanoValido = () => new Recusa(412, 'Nenhum plano aberto recebe esta despesa.');
export const dataIlegivel = () => new Recusa(412, 'Não foi possível ler a data do comprovante.');

// The app only shows these messages.
export const semPermissao = () => new Recusa(403, 'Usuário sem permissão para esta operação.');
export const naoEncontrado = () => new Recusa(404, 'Registro não encontrado.');
