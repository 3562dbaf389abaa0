/*
 * Builds the airports' records from a few facts about each. The helper derives the labels, the
 * place id and the full address from the code, city, state and name, so that the spellings of one
 * airport can't drift apart.
 */
import type { Registro } from '../nucleo/formas';

/**
 * For GRU this gives the name "São Paulo, Guarulhos", the segment name "São Paulo, SP - Guarulhos"
 * and the place id "aeroporto-gru".
 */
const aeroporto = (
  codigo: string,
  cidade: string,
  estado: string,
  nome: string,
  latitude: number,
  longitude: number,
) => ({
  codigo,
  nome: `${cidade}, ${nome}`,
  /** The airport's name in the segments of travel orders. */
  noTrecho: `${cidade}, ${estado} - ${nome}`,
  cidade,
  placeIdEndereco: `aeroporto-${codigo.toLowerCase()}`,
  enderecoCompleto: `Aeroporto ${nome} - ${cidade} - ${estado}`,
  latitude,
  longitude,
});

/**
 * Lisbon has its country in the place of the state, so code that looks for a state of two letters
 * in noTrecho finds none there.
 */
export const aeroportos = () =>
  [
    aeroporto('GRU', 'São Paulo', 'SP', 'Guarulhos', -23.4356, -46.4731),
    aeroporto('CGH', 'São Paulo', 'SP', 'Congonhas', -23.6261, -46.6564),
    aeroporto('BSB', 'Brasília', 'DF', 'Juscelino Kubitschek', -15.8697, -47.9208),
    aeroporto('REC', 'Recife', 'PE', 'Guararapes', -8.1265, -34.923),
    aeroporto('CWB', 'Curitiba', 'PR', 'Afonso Pena', -25.5285, -49.1758),
    aeroporto('CNF', 'Belo Horizonte', 'MG', 'Confins', -19.6244, -43.9719),
    aeroporto('SDU', 'Rio de Janeiro', 'RJ', 'Santos Dumont', -22.9105, -43.1631),
    aeroporto('POA', 'Porto Alegre', 'RS', 'Salgado Filho', -29.9944, -51.1714),
    aeroporto('SSA', 'Salvador', 'BA', 'Luís Eduardo Magalhães', -12.9086, -38.3225),
    aeroporto('FLN', 'Florianópolis', 'SC', 'Hercílio Luz', -27.6703, -48.5525),
    aeroporto('GYN', 'Goiânia', 'GO', 'Santa Genoveva', -16.632, -49.2207),
    aeroporto('LIS', 'Lisboa', 'Portugal', 'Humberto Delgado', 38.7742, -9.1342),
  ] satisfies Registro<'Aeroporto'>[];
