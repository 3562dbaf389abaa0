import { translate } from '#/core/i18n/traducoes';
import {
  type DespesaComprovanteRepository,
  numeroDe,
} from '#/features/despesas/dados/DespesaComprovanteRepository';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { capturaInterrompida } from '#/ui/fotos/ImagemService';
import { abrirImportacaoDeComprovante } from './abrirImportacaoDeComprovante';

/**
 * Goes on with a picture for which the system had ended the app. It is told once, so it is kept first; and it may be
 * no receipt but somebody's portrait, so nobody sends it before people have said what it is.
 */
export async function recuperarCaptura(comprovantes: DespesaComprovanteRepository): Promise<void> {
  const imagem = await capturaInterrompida();
  if (!imagem) return;
  const pergunta = translate('foto_recuperada_eh_comprovante');
  const comprovante = await comprovantes.guardarNaDuvida(imagem, pergunta);
  const resposta = await mostrarDialogoDescricao({ descricao: pergunta });
  if (resposta === false) await comprovantes.remover(numeroDe(comprovante));
  if (resposta) await abrirImportacaoDeComprovante(comprovante);
}
