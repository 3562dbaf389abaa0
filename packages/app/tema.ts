import { useMemo } from 'react';
import { buscarParametroLicenciado, type Licenciado, parametroLicenciadoAtivo } from '#/models/licenciado';
import { corDeArgb, paletaDoLicenciado, paletaTeal, substituirPaleta, usePaleta } from '#/ui/paleta';
import { criarTema } from '#/ui/tema';

/** The colour that a licensee wants its people to see, written as "#" and its hexadecimal digits. */
export function corPersonalizada(licenciado: Licenciado): string | undefined {
  if (!parametroLicenciadoAtivo(licenciado, 'UsaAppCustomizavel')) return undefined;
  const texto = buscarParametroLicenciado(licenciado, 'CorPrimariaAppCustomizavel')?.valor;
  const argb = texto ? Number(texto.replaceAll('#', '0x')) : Number.NaN;
  return Number.isInteger(argb) ? corDeArgb(argb) : undefined;
}

/** Dresses the app in the colours of whoever it greets. */
export function atualizarTema(licenciado: Licenciado): void {
  const cor = corPersonalizada(licenciado);
  substituirPaleta(cor ? paletaDoLicenciado(cor) : paletaTeal);
}

/** The theme of the colours in force. */
export function useTema() {
  const paleta = usePaleta();
  return useMemo(() => criarTema(paleta), [paleta]);
}
