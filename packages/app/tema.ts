import type { EstadoDoApp } from '#/models/app';
import { buscarParametroLicenciado, type Licenciado, parametroLicenciadoAtivo } from '#/models/licenciado';
import { semPerfilAcesso } from '#/models/usuarios';
import { corDeArgb, paletaDoLicenciado, paletaTeal, paletaVerde, substituirPaleta } from '#/ui/paleta';

/** The licensee's own colour, which it writes as "#" with hexadecimal digits. */
function corPersonalizada(licenciado: Licenciado): string | undefined {
  if (!parametroLicenciadoAtivo(licenciado, 'UsaAppCustomizavel')) return undefined;
  const texto = buscarParametroLicenciado(licenciado, 'CorPrimariaAppCustomizavel')?.valor.trim();
  const argb = texto ? Number(texto.replaceAll('#', '0x')) : Number.NaN;
  return Number.isInteger(argb) ? corDeArgb(argb) : undefined;
}

/**
 * Sets the app's colours: those of the licensee, or one of the two standard palettes,
 * depending on what the user may do.
 */
export function atualizarTema({ licenciado, usuario }: Partial<Pick<EstadoDoApp, 'licenciado' | 'usuario'>>) {
  const cor = licenciado && corPersonalizada(licenciado);
  if (cor) substituirPaleta(paletaDoLicenciado(cor));
  else substituirPaleta(usuario && semPerfilAcesso(usuario) ? paletaVerde : paletaTeal);
}
