/*
 * Reduces a stored drive to what its summary shows; fim and ate stay undefined if it has none.
 */
import type { DespesaPorDistanciaRodada } from '#/models/quilometragem';
import type { TrajetoFeito } from './ResumoDoTrajeto';

export const trajetoFeito = (trajeto: DespesaPorDistanciaRodada): TrajetoFeito => ({
  distancia: trajeto.distancia,
  inicio: trajeto.dataInicial,
  fim: trajeto.dataFinal,
  de: trajeto.enderecoInicial,
  ate: trajeto.enderecoFinal,
});
