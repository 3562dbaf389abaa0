import {
  type Classe,
  comPadrao,
  dataHora,
  dentroDe,
  enumerado,
  inteiro,
  lista,
  logico,
  mapa,
  modelo,
  opcional,
  qualquer,
  real,
  registro,
  texto,
} from '#/base/modelo';
import { ItemDePlanejamento, RateioCentroDeCusto } from './despesas';
import { TipoDeServico, tipoDeServicoDoTexto } from './enumeracoes';
import { Justificativa, justificativaDada, politicaAplicada } from './politicas';

/** The verdict of one travel policy on a booking. */
export class PoliticaDaReserva extends modelo(
  'PoliticaDaReserva',
  {
    ...politicaAplicada,
    justificativa: justificativaDada(dentroDe('justificativa', 'descricao')),
    /** The id of the planned item's trip. */
    idViagem: opcional(inteiro({ lerDe: dentroDe('planejamento', 'servico', 'viagem', 'id') })),
    planejamento: opcional(registro((): Classe<ItemDePlanejamento> => ItemDePlanejamento)),
    /** The justifications that people may choose from. */
    justificativasDisponiveis: opcional(lista(() => Justificativa)),
    /** The policy's own value: a flag, a number or a text. */
    valor: opcional(qualquer()),
    valorMenorTarifa: opcional(real()),
    moedaMenorTarifa: opcional(texto()),
  },
  { tipo: 66 },
) {
  comPlanejamento(planejamento: ItemDePlanejamento): PoliticaDaReserva {
    return this.copyWith({ planejamento, idViagem: planejamento.servico?.viagem?.id });
  }
}

/** The booking chosen for a trip. */
export class ReservaDaViagem extends modelo(
  'ReservaDaViagem',
  {
    /** Its place among the trip's options. */
    indice: inteiro(),
    politicas: opcional(lista(() => PoliticaDaReserva)),
    prazo: opcional(dataHora()),
    prazoIgnorado: opcional(logico()),
    /** "ativa", "expirada" or "cancelada", in any letter case. */
    status: opcional(texto()),
    itens: comPadrao(lista(mapa()), []),
    confirmada: opcional(logico()),
    codReserva: opcional(texto()),
  },
  { tipo: 65 },
) {
  get estaExpirada(): boolean {
    return this.status?.toLowerCase() === 'expirada';
  }
  get estaAtiva(): boolean {
    return this.status?.toLowerCase() === 'ativa';
  }
  get estaCancelada(): boolean {
    return this.status?.toLowerCase() === 'cancelada';
  }

  /** Whether the rental company has yet to confirm the car, or a valid booking code is missing. */
  get aguardaConfirmacao(): boolean {
    const carroSobConsulta = this.itens.some((item) => dentroDe('veiculo', 'sobConsulta')(item) === true);
    return (carroSobConsulta && !this.confirmada) || this.codReserva === '' || this.codReserva === '-1';
  }
}

/** The trip behind a linked service. */
export class ViagemDoServico extends modelo(
  'ViagemDoServico',
  {
    /** The travel order's id. */
    id: inteiro(),
    status: opcional(texto()),
    reservaEscolhida: opcional(registro(() => ReservaDaViagem)),
    tipoDeServico: opcional(enumerado(TipoDeServico, { json: 'tipoServico', deTexto: tipoDeServicoDoTexto })),
    centrosDeCusto: comPadrao(
      lista((): Classe<RateioCentroDeCusto> => RateioCentroDeCusto),
      [],
    ),
  },
  { tipo: 63 },
) {
  get estaEmitida(): boolean {
    return this.status?.toLowerCase() === 'emitido';
  }

  get reservaExpiradaAceita(): boolean {
    const reserva = this.reservaEscolhida;
    return !!reserva?.estaExpirada && (this.tipoDeServico === 'Hotel' || reserva.prazoIgnorado === true);
  }

  get semConfirmacaoPendente(): boolean {
    return (
      this.tipoDeServico === 'Aereo' ||
      this.tipoDeServico === 'Seguro' ||
      !this.reservaEscolhida?.aguardaConfirmacao
    );
  }
}

/** The back-end's word for rides. */
export const CORRIDA = 'Taxi';

/** A travel service that is linked to a plan: a flight, a hotel, a car, insurance, a bus trip, a ride. */
export class ServicoDoPlano extends modelo(
  'ServicoDoPlano',
  {
    id: inteiro(),
    tipo: opcional(texto()),
    viagem: opcional(registro(() => ViagemDoServico, { jsonSaida: false })),
    dataPedido: opcional(dataHora()),
    idPlano: opcional(inteiro()),
    excluido: opcional(logico()),
    idViagem: opcional(inteiro({ nada: 0 })),
    idPedido: opcional(inteiro({ nada: 0 })),
  },
  { tipo: 12 },
) {
  /** Whether it is a ride, not a travel order: a ride and an order may have the same id. */
  get ehCorrida(): boolean {
    return this.tipo === CORRIDA;
  }

  /** Whether this booked service is the planned item's own. */
  pertenceAoItem(item: ItemDePlanejamento): boolean {
    return this.viagem?.reservaEscolhida !== undefined && this.id === item.servico?.id;
  }
}
