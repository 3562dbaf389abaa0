import { translate } from '#/core/i18n/traducoes';
import type { ArquivoDeImagem, Comprovante } from '#/models/despesas';
import { exibirEtapas } from '#/ui/dialogos/Etapas';
import { ImportacaoComprovanteSheet } from './ImportacaoComprovanteSheet';

/** Makes an expense of a new picture, or of a receipt that waits; ends when people have closed the sheet. */
export const abrirImportacaoDeComprovante = (foto: ArquivoDeImagem | Comprovante): Promise<void> =>
  exibirEtapas(<ImportacaoComprovanteSheet foto={foto} />, translate('comprovante'));
