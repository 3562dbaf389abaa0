import type { Comprovante } from '#/models/despesas';
import { abrirVisualizadorDeImagem } from '#/ui/fotos/abrirVisualizadorDeImagem';
import { urlImagemComprovante } from '#/ui/fotos/ImagemService';

/** Shows a stored receipt. */
export const abrirComprovante = ({ id }: Comprovante): void =>
  void abrirVisualizadorDeImagem({ imagem: urlImagemComprovante(id) });
