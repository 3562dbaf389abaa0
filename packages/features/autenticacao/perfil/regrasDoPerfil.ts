import { possuiPermissaoEscrita } from '#/models/empresas';
import { type Licenciado, parametroLicenciadoAtivo } from '#/models/licenciado';
import type { Usuario } from '#/models/usuarios';

const BLOQUEIO = 'BloqueiaEdicaoDadosPessoaisTelaPerfil';

/**
 * Whether the licensee has locked the user's data, since it manages them in another system. A company's own setting
 * counts before the one for all companies.
 */
export function bloqueiaEdicao({ empresa }: Usuario, licenciado: Licenciado | undefined): boolean {
  const da = (id?: number) => licenciado?.parametros.filter(({ idEmpresa }) => idEmpresa === id) ?? [];
  const parametros = [...da(empresa?.id), ...da()];
  return parametroLicenciadoAtivo(licenciado?.copyWith({ parametros }), BLOQUEIO);
}

/** Whether the user gives approvals or hears about them. */
export const temAutorizacoes = ({ empresa, perfilAcesso }: Usuario): boolean =>
  empresa !== undefined ||
  (perfilAcesso !== undefined && possuiPermissaoEscrita(perfilAcesso, 'autorizacao'));
