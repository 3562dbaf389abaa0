import { possuiPermissaoEscrita } from '#/models/empresas';
import type { Usuario } from '#/models/usuarios';

/** Whether the person's own access profile, or else their company's, opens this to them. */
export function podeUsar({ perfilAcesso, empresa }: Usuario, recurso: string): boolean {
  const perfil = perfilAcesso ?? empresa?.perfilAcessoDefault;
  return perfil !== undefined && possuiPermissaoEscrita(perfil, recurso);
}
