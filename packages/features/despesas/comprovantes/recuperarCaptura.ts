import { translate } from '#/core/i18n/traducoes';
import {
  type DespesaComprovanteRepository,
  numeroDe,
} from '#/features/despesas/dados/DespesaComprovanteRepository';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { capturaInterrompida } from '#/ui/fotos/ImagemService';
import { abrirImportacaoDeComprovante } from './abrirImportacaoDeComprovante';

/**
 * Deals with a picture that was lost because the system had ended the app while the camera was open. The system gives
 * it only once, so it is stored first. It may be somebody's portrait, or belong to an expense that exists, so it isn't
 * sent before people have said that they want a new expense.
 */
export async function recuperarCaptura(comprovantes: DespesaComprovanteRepository): Promise<void> {
  const imagem = await capturaInterrompida();
  if (!imagem) return;
  const pergunta = translate('foto_recuperada_cria_despesa');
  const comprovante = await comprovantes.guardarNaDuvida(imagem, pergunta);
  const resposta = await mostrarDialogoDescricao({ descricao: pergunta });
  if (resposta === false) await comprovantes.remover(numeroDe(comprovante));
  if (resposta) await abrirImportacaoDeComprovante(comprovante);
}
