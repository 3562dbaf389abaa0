import { inteiro, modelo, real, texto } from '#/base/modelo';

/** What an approval covered, for the message that says so. */
export class ResultadoAutorizacaoPlano extends modelo('ResultadoAutorizacaoPlano', {
  valorAutorizado: real(),
  nomePlano: texto(),
  totalItens: inteiro(),
  moeda: texto(),
  favorecidoPlano: texto(),
  /** The word between the plan's name and the beneficiary's: "da" Ana, "do" Bruno. */
  sexo: texto(),
  idPlano: inteiro(),
}) {}
