import { translate } from '#/core/i18n/traducoes';
import type { ArquivoDeImagem, Comprovante } from '#/models/despesas';
import { exibirEtapas } from '#/ui/dialogos/Etapas';
import { ImportacaoComprovanteSheet } from './ImportacaoComprovanteSheet';

/**
 * Opens the sheet that turns a new picture or a waiting receipt into an expense. Resolves when people have closed it.
 */
export const abrirImportacaoDeComprovante = (foto: ArquivoDeImagem | Comprovante): Promise<void> =>
  exibirEtapas(<ImportacaoComprovanteSheet foto={foto} />, translate('comprovante'));
