import type { ContentfulStatusCode } from 'hono/utils/http-status';

/** Thrown wherever a request can't be carried out; the client gets the status and {"message": …}. */
export class Recusa extends Error {
  override name = 'Recusa';
  constructor(
    readonly status: ContentfulStatusCode,
    message: string,
  ) {
    super(message);
  }
}

// The app compares these texts letter by letter.
export const sessaoExpirada = () => new Recusa(401, 'Sessão expirada.');
export const usuarioBloqueado = () =>
  new Recusa(401, 'Usuário bloqueado por excesso de tentativas de login inválido.');
export const senhaAtualInvalida = () => new Recusa(400, 'Senha atual inválida.');
export const senhaInsegura = () =>
  new Recusa(
    400,
    'A senha definida não é segura. Utilize pelo menos 6 caracteres, combinando números, letras maiúsculas e minúsculas.',
  );

// These it only shows.
export const semPermissao = () => new Recusa(403, 'Usuário sem permissão para esta operação.');
export const naoEncontrado = () => new Recusa(404, 'Registro não encontrado.');
