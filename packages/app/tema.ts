import type { EstadoDoApp } from '#/models/app';
import { buscarParametroLicenciado, type Licenciado, parametroLicenciadoAtivo } from '#/models/licenciado';
import { semPerfilAcesso } from '#/models/usuarios';
import { corDeArgb, paletaDoLicenciado, paletaTeal, paletaVerde, substituirPaleta } from '#/ui/paleta';

/** The colour that a licensee wants its people to see, written as "#" and its hexadecimal digits. */
function corPersonalizada(licenciado: Licenciado): string | undefined {
  if (!parametroLicenciadoAtivo(licenciado, 'UsaAppCustomizavel')) return undefined;
  const texto = buscarParametroLicenciado(licenciado, 'CorPrimariaAppCustomizavel')?.valor.trim();
  const argb = texto ? Number(texto.replaceAll('#', '0x')) : Number.NaN;
  return Number.isInteger(argb) ? corDeArgb(argb) : undefined;
}

/** Dresses the app for whoever uses it: in their licensee's colour, or by what they may do in it. */
export function atualizarTema({ licenciado, usuario }: Partial<Pick<EstadoDoApp, 'licenciado' | 'usuario'>>) {
  const cor = licenciado && corPersonalizada(licenciado);
  if (cor) substituirPaleta(paletaDoLicenciado(cor));
  else substituirPaleta(usuario && semPerfilAcesso(usuario) ? paletaVerde : paletaTeal);
}
