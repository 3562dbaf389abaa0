import { comPadrao, inteiro, modelo, opcional, texto } from '#/base/modelo';

/** Something found by the search, or a subject for a new conversation. */
export class ResultadoDaBuscaUniversal extends modelo('ResultadoDaBuscaUniversal', {
  idRegistro: inteiro(),
  descricao: comPadrao(texto(), ''),
  tipo: texto(),
  tipoServico: texto(),
  idPlano: opcional(inteiro({ nada: 0 })),
  idPedido: opcional(inteiro({ nada: 0 })),
  idDespesa: opcional(inteiro({ nada: 0 })),
}) {}
