import { possuiPermissaoEscrita } from '#/models/empresas';
import { buscarParametroLicenciado, type Licenciado, parametroLicenciadoAtivo } from '#/models/licenciado';
import type { Usuario } from '#/models/usuarios';

const BLOQUEIO = 'BloqueiaEdicaoDadosPessoaisTelaPerfil';

/** Some licensees keep people's data elsewhere, and for one of their companies or for all. */
export function bloqueiaEdicao({ empresa }: Usuario, licenciado: Licenciado | undefined): boolean {
  const idEmpresa = licenciado && buscarParametroLicenciado(licenciado, BLOQUEIO)?.idEmpresa;
  if (idEmpresa !== undefined && idEmpresa !== empresa?.id) return false;
  return parametroLicenciadoAtivo(licenciado, BLOQUEIO);
}

/** Whether approvals concern somebody: theirs to give, or news of them. */
export const temAutorizacoes = ({ empresa, perfilAcesso }: Usuario): boolean =>
  empresa !== undefined ||
  (perfilAcesso !== undefined && possuiPermissaoEscrita(perfilAcesso, 'autorizacao'));
