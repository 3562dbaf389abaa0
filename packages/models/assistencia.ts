import { primeiroValor } from '#/base/leitura';
import {
  dataHora,
  enumerado,
  inteiro,
  lista,
  logico,
  modelo,
  opcional,
  real,
  registro,
  texto,
} from '#/base/modelo';
import { TipoDaMensagem, TipoEvento, tipoDaMensagemDoNumero } from './enumeracoes';
import { PontoGps } from './quilometragem';

/** Records of the travel assistant: the way to the airport, the weather, tips and the agenda's events. */

/** A flight's departure airport, and where it stands. */
export class Aeroporto extends modelo(
  'Aeroporto',
  {
    codigo: opcional(texto()),
    latitude: opcional(real({ nada: 0 })),
    longitude: opcional(real({ nada: 0 })),
    placeIdEndereco: opcional(texto()),
    /** Read from the airport's name, which begins with the city: "São Paulo, Guarulhos". */
    cidade: opcional(
      texto({ lerDe: ({ nome }) => (typeof nome === 'string' ? nome.split(',', 1)[0] : nome) }),
    ),
    enderecoCompleto: opcional(texto({ nada: 'null' })),
  },
  { tipo: 89 },
) {}

/** A distance, a duration or a time: as shown, and as a number. */
export class TextoEValor extends modelo(
  'TextoEValor',
  { text: opcional(texto()), value: opcional(inteiro()) },
  { tipo: 88 },
) {}

export class LocalDoTrajeto extends modelo(
  'LocalDoTrajeto',
  {
    enderecoCompleto: texto(),
    coordenadas: registro(() => PontoGps),
    placeId: texto({ json: 'place_id', jsonSaida: 'placeId' }),
  },
  { tipo: 87 },
) {}

export class HorarioComFuso extends modelo(
  'HorarioComFuso',
  {
    timeZone: opcional(texto({ json: 'time_zone', jsonSaida: 'timeZone' })),
    horario: registro(() => TextoEValor),
  },
  { tipo: 86 },
) {}

/** A check-in that people have begun on the airline's page. */
export class CheckInIniciado extends modelo(
  'CheckInIniciado',
  { idPedido: inteiro(), idSegmento: inteiro() },
  { tipo: 118 },
) {}

/** The "tipoTrajeto" of the way home from the airport. */
const TRAJETO_DE_VOLTA = 1;

/** The way between home and the airport for one flight. */
export class CalculoDeTrajeto extends modelo(
  'CalculoDeTrajeto',
  {
    idPedido: inteiro({ json: 'IDPedido', jsonSaida: 'idPedido' }),
    idSegmento: inteiro({ json: 'IDSegmento', jsonSaida: 'idSegmento' }),
    distancia: registro(() => TextoEValor),
    duracao: registro(() => TextoEValor),
    duracaoComTrafego: registro(() => TextoEValor),
    origem: registro(() => LocalDoTrajeto),
    destino: registro(() => LocalDoTrajeto),
    tipoDeTransporte: opcional(texto({ comparado: false })),
    horaDeChegada: registro(() => HorarioComFuso),
    horaDeSaida: registro(() => HorarioComFuso),
    /** Minutes at the airport before the flight leaves. */
    antecedencia: opcional(inteiro()),
    /** True for the way from home to the airport, false for the way back. */
    segmentoViagemIda: opcional(logico({ lerDe: ({ tipoTrajeto }) => tipoTrajeto !== TRAJETO_DE_VOLTA })),
  },
  { tipo: 85 },
) {}

const medidas = {
  coberturaNuvens: real(),
  umidade: real(),
  intensidadePrecipitacao: real(),
  probabilidadePrecipitacao: real(),
  temperatura: real(),
  temperaturaAparente: real(),
  indiceUV: real(),
  /** The weather service's number for "cloudy", "light rain" … */
  codigoTempo: real(),
  visibilidade: real(),
  velocidadeVento: real(),
  /** The id of the place that the weather was asked for. */
  idClimaCoordenadasConsultar: inteiro({
    lerDe: primeiroValor('idClima_CoordenadasConsultar', 'idClimaCoordenadasConsultar'),
  }),
};

/** The weather now. */
export class CondicaoDoTempo extends modelo(
  'CondicaoDoTempo',
  { id: inteiro(), dataDaConsulta: dataHora(), ...medidas, intensidadeChuva: real() },
  { tipo: 81 },
) {}

/** The weather to come. */
export class PrevisaoDoTempo extends modelo(
  'PrevisaoDoTempo',
  {
    id: inteiro(),
    dataDaPrevisao: dataHora(),
    dataDaConsulta: dataHora(),
    ...medidas,
    temperaturaMaxima: real(),
    temperaturaMinima: real(),
    /** Not sent by the back-end: whoever reads a forecast adds the city that it was asked for. */
    cidade: opcional(texto({ jsonSaida: false })),
  },
  { tipo: 82 },
) {}

/** What to pack for a trip. */
export class DicasDoTempo extends modelo(
  'DicasDoTempo',
  { cidadeOrigem: texto(), cidadeDestino: texto(), dataDoVoo: dataHora(), dicas: lista(texto()) },
  { tipo: 106 },
) {}

/** "São Paulo, Recife, 2024-05-31 09:10:00.000" */
export const chaveDasDicas = (
  viagem: Pick<DicasDoTempo, 'cidadeOrigem' | 'cidadeDestino' | 'dataDoVoo'>,
): string =>
  `${viagem.cidadeOrigem}, ${viagem.cidadeDestino}, ${viagem.dataDoVoo.toJSON().replace('T', ' ')}`;

/** Advice for the way to the airport. */
export class DicaDoTrajeto extends modelo('DicaDoTrajeto', {
  ID: inteiro(),
  Titulo: opcional(texto()),
  Mensagem: texto(),
  Idioma: texto(),
  TipoDaMensagem: opcional(
    enumerado(TipoDaMensagem, { lerDe: (json) => tipoDaMensagemDoNumero(Number(json['TipoDaMensagem'])) }),
  ),
}) {}

const tipoEvento = enumerado(TipoEvento);

/** One entry of the home's agenda. */
export class Evento extends modelo(
  'Evento',
  {
    /** The id of what the event is about, such as an expense or a flight. */
    id: inteiro({ json: 'idEvento' }),
    idPai: inteiro(),
    /** Stored by name, unlike other enumerations. */
    tipoEvento: {
      ...tipoEvento,
      tipo: 'texto',
      deMapa: tipoEvento.deJson,
      paraMapa: tipoEvento.paraJson,
    },
    data: dataHora(),
  },
  { tipo: 40 },
) {
  /** The id of the plan, order or ride to fetch for it: the parent's, or its own if there is none. */
  get idDoRegistro(): number {
    return this.idPai || this.id;
  }
  /** Whether it is about a flight, a stay or another service of a travel order. */
  get ehDePedido(): boolean {
    return this.tipoEvento === 'EventoDeServico' || this.tipoEvento === 'EventoDeReserva';
  }
}
