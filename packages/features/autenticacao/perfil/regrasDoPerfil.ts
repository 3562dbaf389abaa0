import { possuiPermissaoEscrita } from '#/models/empresas';
import { buscarParametroLicenciado, type Licenciado, parametroLicenciadoAtivo } from '#/models/licenciado';
import type { Usuario } from '#/models/usuarios';

const BLOQUEIO = 'BloqueiaEdicaoDadosPessoaisTelaPerfil';

/**
 * Whether the licensee has locked the user's data, since it manages them in another system. The lock is for
 * all companies or for one.
 */
export function bloqueiaEdicao({ empresa }: Usuario, licenciado: Licenciado | undefined): boolean {
  const idEmpresa = licenciado && buscarParametroLicenciado(licenciado, BLOQUEIO)?.idEmpresa;
  if (idEmpresa !== undefined && idEmpresa !== empresa?.id) return false;
  return parametroLicenciadoAtivo(licenciado, BLOQUEIO);
}

/** Whether the user gives approvals or hears about them. */
export const temAutorizacoes = ({ empresa, perfilAcesso }: Usuario): boolean =>
  empresa !== undefined ||
  (perfilAcesso !== undefined && possuiPermissaoEscrita(perfilAcesso, 'autorizacao'));
