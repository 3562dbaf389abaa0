import { DataHora } from '#/base/DataHora';
import { comHeranca, ehObjeto, type Objeto, primeiroValor } from '#/base/leitura';
import {
  type Campo,
  type Classe,
  comPadrao,
  dataHora,
  inteiro,
  lista,
  logico,
  modelo,
  opcional,
  registro,
  texto,
} from '#/base/modelo';
import { Aeroporto, CalculoDeTrajeto, CondicaoDoTempo, PrevisaoDoTempo } from './assistencia';
import { type TipoDeServico, tipoDeServicoDoTexto } from './enumeracoes';

/** The segments of a travel order: each is one flight, stay, rental, insurance or coach trip. */

/** Reads forecasts, and adds the city that they are for: the segment's origin or destination. */
const previsaoPara = (cidade: 'origem' | 'destino', chave: string) => ({
  lerDe: (json: Objeto, lidos: Objeto) => comHeranca(json[chave], { cidade: lidos[cidade] }),
});

const segmento = {
  id: inteiro(),
  /** The code of an airport or a city. */
  codOrigem: texto(),
  origem: comPadrao(texto({ comparado: false }), ''),
  codDestino: opcional(texto()),
  destino: comPadrao(texto(), ''),
  dataInicio: dataHora(),
  dataFim: opcional(dataHora()),
  climaCondicaoAtual: opcional(registro(() => CondicaoDoTempo)),
  climaPrevisao: opcional(registro(() => PrevisaoDoTempo, previsaoPara('destino', 'climaPrevisao'))),
  climaPrevisaoOrigem: opcional(
    registro(() => PrevisaoDoTempo, previsaoPara('origem', 'climaPrevisaoOrigem')),
  ),
  climaObservacao: opcional(texto({ nada: 'null' })),
  /** Only flights keep the forecasts of several days. */
  previsoesOrigem: opcional(lista(() => PrevisaoDoTempo, { json: false })),
  previsoesDestino: opcional(lista(() => PrevisaoDoTempo, { json: false })),
};

export class ServicoAereo extends modelo(
  'ServicoAereo',
  {
    ...segmento,
    previsoesOrigem: opcional(lista(() => PrevisaoDoTempo, previsaoPara('origem', 'previsoesOrigem'))),
    previsoesDestino: opcional(lista(() => PrevisaoDoTempo, previsaoPara('destino', 'previsoesDestino'))),
    numeroDoVoo: comPadrao(texto(), ''),
    /** The airline that sells the flight. */
    codCiaAerea: comPadrao(texto({ lerDe: primeiroValor('codCiaVenda', 'codCiaAerea') }), ''),
    nomeCiaAerea: comPadrao(texto({ lerDe: primeiroValor('nomeCiaVenda', 'nomeCiaAerea') }), ''),
    /** The airline that flies. */
    codigoReservaCiaOperando: comPadrao(
      texto({
        lerDe: primeiroValor('codCiaOperadora', 'codigoReservaCiaOperado'),
        jsonSaida: 'codigoReservaCiaOperado',
      }),
      '',
    ),
    classe: texto(),
    status: opcional(texto()),
    // From here on the app's own additions, which no back-end sends.
    foiConcluido: opcional(logico({ comparado: false })),
    fezCheckIn: opcional(logico({ comparado: false })),
    calculoDeTrajeto: opcional(
      registro(() => CalculoDeTrajeto, { json: false, jsonSaida: 'calculoDeTrajeto' }),
    ),
    aeroporto: opcional(registro(() => Aeroporto)),
    /** The status of the planned item for this flight. */
    statusItemDePlanejamento: opcional(texto()),
    statusDaReserva: opcional(texto({ json: false })),
  },
  { tipo: 43 },
) {
  get estaAtivo(): boolean {
    return this.statusDaReserva?.toLowerCase() === 'ativa';
  }
  get estaCancelado(): boolean {
    return this.statusDaReserva?.toLowerCase() === 'cancelada';
  }
}

export class ServicoDeHotel extends modelo(
  'ServicoDeHotel',
  {
    ...segmento,
    hotel: comPadrao(texto({ comparado: false }), ''),
    endereco: comPadrao(texto({ comparado: false }), ''),
    acomadacao: comPadrao(texto({ json: 'acomodacao', comparado: false }), ''),
    /** Until then cancelling is free. Some hotels write a sentence instead of a date: it is ignored. */
    prazoDeCancelamento: opcional(
      dataHora({
        comparado: false,
        lerDe: ({ prazoDeCancelamento: prazo }) => (typeof prazo === 'string' ? DataHora.ler(prazo) : prazo),
      }),
    ),
  },
  { tipo: 42 },
) {}

export class LojaDaLocadora extends modelo(
  'LojaDaLocadora',
  { localizacao: texto(), endereco: texto(), cidade: texto() },
  { tipo: 49 },
) {}

export class Veiculo extends modelo(
  'Veiculo',
  {
    tipo: comPadrao(texto(), ''),
    modelo: texto(),
    lojaDevolucao: opcional(registro(() => LojaDaLocadora)),
    lojaRetirada: opcional(registro(() => LojaDaLocadora)),
  },
  { tipo: 48 },
) {}

export class ServicoDeCarro extends modelo(
  'ServicoDeCarro',
  { ...segmento, veiculo: opcional(registro(() => Veiculo)) },
  { tipo: 41 },
) {}

export class ServicoDeSeguro extends modelo(
  'ServicoDeSeguro',
  { ...segmento, seguradora: texto(), plano: texto(), tipo: texto() },
  { tipo: 47 },
) {}

export class ServicoRodoviario extends modelo(
  'ServicoRodoviario',
  { ...segmento, climaObservacao: opcional(texto({ json: false })), tipoOnibus: comPadrao(texto(), '') },
  { tipo: 44 },
) {}

export type ServicoDoPedido =
  ServicoAereo | ServicoDeHotel | ServicoDeCarro | ServicoDeSeguro | ServicoRodoviario;

const classes: Readonly<Record<TipoDeServico, Classe<ServicoDoPedido>>> = {
  Aereo: ServicoAereo,
  Hotel: ServicoDeHotel,
  Carro: ServicoDeCarro,
  Seguro: ServicoDeSeguro,
  Rodoviario: ServicoRodoviario,
};

export const lerTipoDeServico = ({ tipoServico }: Objeto): TipoDeServico =>
  tipoDeServicoDoTexto(String(tipoServico ?? null));

/** Adds to bookings and segments their kind of service, which only the order around them says. */
export const comTipoDeServico = (chave: string) => ({
  lerDe: (json: Objeto) => comHeranca(json[chave], { tipoServico: json['tipoServico'] }),
});

export const listaDeServicos = (chave: string): Campo<readonly ServicoDoPedido[]> =>
  lista((json) => classes[lerTipoDeServico(json)], comTipoDeServico(chave));

/** A flight as one text, for a notification to carry; its nested records are texts inside it. */
export const segmentoParaNotificacao = (voo: ServicoAereo): string =>
  JSON.stringify(voo.toJson(), (chave, valor) => (chave && ehObjeto(valor) ? JSON.stringify(valor) : valor));

export const lerSegmentoDaNotificacao = (texto: string): ServicoAereo =>
  ServicoAereo.fromJson(
    JSON.parse(texto, (_, valor) =>
      typeof valor === 'string' && valor.startsWith('{"') ? JSON.parse(valor) : valor,
    ),
  );
