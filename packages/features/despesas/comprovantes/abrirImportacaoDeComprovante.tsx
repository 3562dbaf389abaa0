import { translate } from '#/core/i18n/traducoes';
import type { ArquivoDeImagem } from '#/models/despesas';
import { exibirEtapas } from '#/ui/dialogos/Etapas';
import { ImportacaoComprovanteSheet } from './ImportacaoComprovanteSheet';

/** Makes an expense of a picture under people's eyes; ends when they have closed the sheet. */
export const abrirImportacaoDeComprovante = (imagem: ArquivoDeImagem): Promise<void> =>
  exibirEtapas(<ImportacaoComprovanteSheet imagem={imagem} />, translate('comprovante'));
