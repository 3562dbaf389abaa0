import { possuiPermissaoEscrita } from '#/models/empresas';
import { semPerfilAcesso, type Usuario } from '#/models/usuarios';

/**
 * Whether the user may use something. That depends on their own access profile, or on their
 * company's if they have none.
 */
export function podeUsar({ perfilAcesso, empresa }: Usuario, recurso: string): boolean {
  const perfil = perfilAcesso ?? empresa?.perfilAcessoDefault;
  return perfil !== undefined && possuiPermissaoEscrita(perfil, recurso);
}

export const registraDespesas = ({ expense, registraDespesa }: Usuario): boolean =>
  Boolean(expense?.financeiro || (expense?.solicitante && registraDespesa));

/** The class of people who approve travel orders. */
const AUTORIZADOR_DE_VIAGENS = 7;

/** Whether the person approves travel orders, and nothing else. */
export const aprovaViagens = (usuario: Usuario): boolean =>
  semPerfilAcesso(usuario) && usuario.travel.classeUsuario === AUTORIZADOR_DE_VIAGENS;
