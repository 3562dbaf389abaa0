import type { InformacoesDoApp } from '#/platform/infoDoApp.tipos';
import { translate } from './traducoes';

/** "v1.2.3+45", or "Versão: 1.2.3+45"; nothing where the app has no version. */
export function VersaoAppLabel(
  { versao, numeroDaBuild }: Pick<InformacoesDoApp, 'versao' | 'numeroDaBuild'>,
  { comRotulo = false } = {},
): string {
  if (versao === '') return '';
  return (comRotulo ? `${translate('versao_app')}: ` : 'v') + versao + (numeroDaBuild && `+${numeroDaBuild}`);
}
