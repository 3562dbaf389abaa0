import { numeroDoTexto, type Objeto } from '#/base/leitura';
import { comPadrao, dataHora, inteiro, modelo, opcional, real, registro, texto } from '#/base/modelo';
import { TextoEValor } from './assistencia';
import { PontoGps } from './quilometragem';

/** Records of rides, of their estimates and of routes between places. */

const grau = (chave: 'latitude' | 'longitude') =>
  comPadrao(real({ lerDe: (json) => numeroDoTexto(json[chave] || undefined) }), 0);

export class Coordenada extends modelo(
  'Coordenada',
  { latitude: grau('latitude'), longitude: grau('longitude') },
  { tipo: 53 },
) {}

/** Where and when a ride began or ended. */
export class PontoDaCorrida extends modelo(
  'PontoDaCorrida',
  { endereco: texto(), data: dataHora(), posicao: registro(() => Coordenada) },
  { tipo: 38 },
) {}

export class PassageiroDaCorrida extends modelo(
  'PassageiroDaCorrida',
  { nome: texto(), email: texto(), documento: opcional(texto()) },
  { tipo: 39 },
) {}

/** A taxi ride on the company's account. */
export class CorridaDeTaxi extends modelo(
  'CorridaDeTaxi',
  {
    id: inteiro(),
    provedor: texto(),
    /** The ride's number at its provider. */
    codigo: texto(),
    passageiro: registro(() => PassageiroDaCorrida),
    inicio: registro(() => PontoDaCorrida),
    fim: registro(() => PontoDaCorrida),
    quilometragem: comPadrao(inteiro(), 0),
    moeda: texto(),
    tarifa: real(),
    observacoes: opcional(texto()),
    cambio: comPadrao(real(), 1),
    unidade: opcional(texto()),
    idPlano: opcional(inteiro({ nada: 0 })),
    placaVeiculo: opcional(texto({ comparado: false })),
  },
  { tipo: 37 },
) {}

export class FaixaDeEstimativa extends modelo('FaixaDeEstimativa', {
  menor: real(),
  maior: opcional(real()),
  moeda: texto(),
}) {}

/** What a ride would cost. */
export class EstimativaDeCorrida extends modelo('EstimativaDeCorrida', {
  id: opcional(texto()),
  provedor: opcional(texto()),
  categoria: opcional(texto()),
  preco: registro(() => FaixaDeEstimativa),
  /** Minutes until the car comes. */
  tempo: opcional(inteiro()),
  /** Opens the provider's app. */
  deep_link: opcional(texto()),
}) {}

interface RespostaDeRotas {
  readonly routes?: readonly { readonly legs?: readonly Objeto[] }[];
}
const daPrimeiraRota = (chave: string) => (json: Objeto) =>
  (json as RespostaDeRotas).routes?.[0]?.legs?.[0]?.[chave];

const pontoDaRota = (chave: string) =>
  registro(() => PontoGps, {
    lerDe: (json) => {
      const ponto = daPrimeiraRota(chave)(json) as { lat: number; lng: number } | undefined;
      return ponto && { latitude: ponto.lat, longitude: ponto.lng };
    },
  });

/** The way that the maps service proposes first; read from its whole reply. */
export class RotaDirections extends modelo('RotaDirections', {
  distance: registro(() => TextoEValor, { lerDe: daPrimeiraRota('distance') }),
  duration: registro(() => TextoEValor, { lerDe: daPrimeiraRota('duration') }),
  end_location: pontoDaRota('end_location'),
  start_location: pontoDaRota('start_location'),
}) {}

export class SugestaoDeLocal extends modelo('SugestaoDeLocal', { description: opcional(texto()) }) {}

/** Where somebody wants to leave from or to get to. */
export interface Lugar {
  readonly endereco: string;
  /** Where it lies, if that is known. */
  readonly ponto?: Coordenadas | undefined;
}

interface Coordenadas {
  readonly latitude: number;
  readonly longitude: number;
}
