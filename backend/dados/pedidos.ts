/*
 * Builds sample travel orders around the current day, so that past, present and coming trips exist
 * whenever the program starts. Small helpers make the segments for flights, hotel stays and car
 * rentals; pedido wraps them in a booking and an order, and the list is sorted by creation date.
 * Plans link to these same objects, and vincularPedido writes idPlano into them. The exported
 * functions at the end read an order's segments and title, while decolar moves one flight after
 * the list is built.
 */
import { DataHora } from '#/base/DataHora';
import type { Dados } from '../nucleo/dados';
import type { Registro } from '../nucleo/formas';
import { aeroportos } from './aeroportos';
import { previsaoPara } from './clima';
import { type Pessoa, pessoaPorId } from './pessoas';
import { diasDesdeAViagem, VIAGENS_PASSADAS } from './viagensPassadas';

type Segmento = Registro<'ServicoDoPedido'>;
/** A booking with the keys for orders and for plans: each is sent with a part of them. */
type Reserva = Omit<Registro<'Reserva'>, 'politicas'> & Registro<'ReservaDaViagem'>;

/** A travel order. Plans refer to it as the trip behind one of their services. */
export interface Pedido extends Registro<'Pedido'> {
  /**
   * Unset while the order is pending; segmentosDe then falls back to itensSolicitados.
   */
  reservaEscolhida?: Reserva | undefined;
  readonly dataCriacao: DataHora;
}

interface Dado {
  readonly id: number;
  readonly segmentos: readonly Segmento[];
  readonly total: number;
  readonly tipoServico?: string;
  readonly passageiro?: Pessoa;
  /** "Emitido" when not given. An order with "Pendente" has no booking yet. */
  readonly status?: string;
  /**
   * Replaces single keys of the generated booking, such as codReserva or prazo. A pending order
   * ignores it, as it gets no booking.
   */
  readonly reserva?: Partial<Reserva>;
  readonly autorizacoes?: Pedido['autorizacoes'];
  /** How many days before the trip it was ordered. */
  readonly antecedencia?: number;
}

const CIAS = { GOL: 'G3', LATAM: 'LA', AZUL: 'AD' };
/**
 * Looked up by the same codes as the airports. A code that isn't here gets the general hotel in
 * estada.
 */
const HOTEIS: Readonly<Record<string, readonly [hotel: string, endereco: string]>> = {
  REC: ['Hotel Coqueiral do Recife', 'Avenida do Coqueiral, 1500 - Boa Viagem, Recife - PE'],
  CWB: ['Pousada Gralha Azul', 'Rua Araucária, 310 - Batel, Curitiba - PR'],
  POA: ['Hotel Laçador', 'Rua dos Andradas Velhos, 77 - Centro, Porto Alegre - RS'],
  SSA: ['Hotel Farol do Dendê', 'Ladeira do Dendê, 12 - Rio Vermelho, Salvador - BA'],
};

/** Ana's flight that left an hour ago. */
const NO_AR = 507;

/** The travel orders, the latest first. */
export const pedidos = (dados: Dados): Pedido[] => {
  const pessoa = pessoaPorId(dados);
  const [ana, gabriela, heitor] = [pessoa(7), pessoa(13), pessoa(15)];
  const { hoje, inicio } = dados;
  const agora = DataHora.de(inicio.ano, inicio.mes, inicio.dia, inicio.hora, inicio.minuto);
  // Counts from hoje: dia(4, 17) is 4 days and 17 hours after it, and negative days lie in the
  // past.
  const dia = (dias: number, horas = 0) => hoje.mais({ dias, horas });
  const lugar = (codigo: string) =>
    dados.ler(aeroportos).find((cada) => cada.codigo === codigo)?.noTrecho ?? codigo;

  const trecho = (codOrigem: string, codDestino: string, dataInicio: DataHora, minutos: number) => ({
    id: 0,
    codOrigem,
    codDestino,
    origem: lugar(codOrigem),
    destino: lugar(codDestino),
    dataInicio,
    dataFim: dataInicio.mais({ minutos }),
  });
  /** The weather in both cities for each hour of a flight. There are forecasts for the next five days only. */
  const climaDoVoo = (de: string, para: string, saida: DataHora, minutos: number): Partial<Segmento> => {
    if (saida.comparar(hoje) < 0 || saida.comparar(dia(5)) > 0) return {};
    // A flight of 95 minutes counts as 2 hours. Up to 4 hourly forecasts are then kept for each
    // city; entry 0 at the origin stands for departure and entry 2 at the destination for arrival.
    const horas = Math.ceil(minutos / 60);
    const [previsoesOrigem, previsoesDestino] = [de, para].map((codigo) =>
      previsaoPara(lugar(codigo).split(',', 1)[0] ?? '', saida, 1)?.slice(0, horas + 2),
    );
    return {
      previsoesOrigem,
      previsoesDestino,
      climaPrevisaoOrigem: previsoesOrigem?.[0],
      climaPrevisao: previsoesDestino?.[horas],
    };
  };
  const voo = (
    cia: keyof typeof CIAS,
    numeroDoVoo: string,
    ...[de, para, saida, minutos]: Parameters<typeof trecho>
  ): Segmento => ({
    ...trecho(de, para, saida, minutos),
    ...climaDoVoo(de, para, saida, minutos),
    numeroDoVoo,
    codCiaVenda: CIAS[cia],
    codCiaOperadora: CIAS[cia],
    nomeCiaVenda: cia,
    classe: 'Econômica',
    status: 'HK',
  });
  const estada = (codigo: string, chegada: DataHora, noites: number): Segmento => {
    const [hotel, endereco] = HOTEIS[codigo] ?? ['Hotel Ipê Branco', 'Avenida Central, 900 - Centro'];
    // Ends three hours earlier in the day than it began: 3 nights from 14:00 give 4320 - 180 =
    // 4140 minutes, which end at 11:00.
    return {
      ...trecho(codigo, codigo, chegada, noites * 24 * 60 - 180),
      hotel,
      endereco,
      acomodacao: 'Solteiro, com café da manhã',
      prazoDeCancelamento: chegada.mais({ dias: -1 }),
    };
  };
  const carro = (codigo: string, retirada: DataHora, dias: number): Segmento => {
    const loja = {
      localizacao: 'Aeroporto',
      endereco: 'Saguão do desembarque, loja 4',
      cidade: lugar(codigo),
    };
    return {
      ...trecho(codigo, codigo, retirada, dias * 24 * 60),
      veiculo: { modelo: 'Hatch 1.0 com ar', tipo: 'Econômico', lojaRetirada: loja, lojaDevolucao: loja },
    };
  };

  const pedido = (dado: Dado): Pedido => {
    const { id, total, passageiro = ana, status = 'Emitido', tipoServico = 'Aereo' } = dado;
    // Order 501 numbers its segments 5010, 5011 and so on; more than ten would run into the ids of
    // order 502. The order and its booking share this one array, so a change to a segment shows in
    // both.
    const itens = dado.segmentos.map((segmento, i) => ({ ...segmento, id: id * 10 + i }));
    const partida = itens[0]?.dataInicio ?? hoje;
    // Order 509 leaves in 20 days and has an antecedencia of 25, so it was created about five days
    // ago.
    const dataCriacao = partida.mais({ dias: -(dado.antecedencia ?? 12), horas: -3 });
    const emitido = status === 'Emitido';
    // codReserva is derived from the id, so it stays the same at each start: the product is
    // written in base 36 and its last six characters are kept. dado.reserva is spread last so that
    // its keys win.
    const reserva: Reserva = {
      indice: 0,
      codSisRes: tipoServico.toUpperCase(),
      codReserva: (id * 7_919_317).toString(36).slice(-6).toUpperCase(),
      total,
      moedaTarifa: 'BRL',
      cambio: 1,
      status: 'ativa',
      prazo: partida.mais({ dias: -1 }),
      confirmada: true,
      itens,
      politicas: [],
      ...dado.reserva,
    };
    // A pending order must lack both reservas and reservaEscolhida: the agenda checks the first,
    // segmentosDe the second.
    return {
      id,
      tipoServico,
      formaPagtoCliente: 'FaturadoAgencia',
      status,
      solicitante: passageiro,
      passageiros: [{ ...passageiro, nomeCompleto: passageiro.nome }],
      consultor: gabriela,
      empresa: passageiro.empresa,
      itensSolicitados: itens,
      reservas: status === 'Pendente' ? [] : [reserva],
      reservaEscolhida: status === 'Pendente' ? undefined : reserva,
      dataCriacao,
      statusAutorizacao: emitido ? 'emitido' : 'pendente',
      autorizacoes: dado.autorizacoes ?? [],
    };
  };

  // These take the ids 511 to 525. A longer slice would clash with order 526 below.
  const doPassado = VIAGENS_PASSADAS.slice(0, 15).map(([, cidade, noites], i) => {
    const chegada = dia(-diasDesdeAViagem(i), 14);
    const comum = { id: 511 + i, total: 389.9 + i * 21.35 };
    // Positions 2, 7 and 12 become hotel stays, and 4, 9 and 14 car rentals; the rest are return
    // flights.
    if (i % 5 === 2) {
      return pedido({ ...comum, tipoServico: 'Hotel', segmentos: [estada(cidade, chegada, noites)] });
    }
    if (i % 5 === 4) {
      return pedido({ ...comum, tipoServico: 'Carro', segmentos: [carro(cidade, chegada, noites)] });
    }
    const cia = (['LATAM', 'GOL', 'AZUL'] as const)[i % 3] ?? 'GOL';
    const ida = voo(cia, String(3100 + i * 7), 'CGH', cidade, dia(-diasDesdeAViagem(i), 7), 95);
    // The outbound flight leaves at hour 7 of its day, so 11 hours more put the return at hour 18,
    // noites days later.
    const volta = voo(
      cia,
      String(3101 + i * 7),
      cidade,
      'CGH',
      ida.dataInicio.mais({ dias: noites, horas: 11 }),
      95,
    );
    return pedido({ ...comum, segmentos: [ida, volta] });
  });

  // Departures move one day later with each i, but antecedencia grows by two, so order 900 + i was
  // created about i days ago. Had it grown by one, all would share the same creation day. With i =
  // 10, the flight is in 20 days and was ordered 30 days before.
  const paraHeitor = Array.from({ length: 25 }, (_, i) => {
    const [de, para] =
      [
        ['CGH', 'SDU'],
        ['CGH', 'BSB'],
        ['GRU', 'SSA'],
        ['CNF', 'CGH'],
      ][i % 4] ?? [];
    const cia = (['GOL', 'LATAM', 'AZUL'] as const)[i % 3] ?? 'GOL';
    return pedido({
      id: 900 + i,
      passageiro: pessoa([16, 8, 19][i % 3] ?? 16),
      segmentos: [voo(cia, String(1200 + i * 11), de ?? 'CGH', para ?? 'SDU', dia(10 + i, 8 + (i % 9)), 75)],
      total: 298.4 + i * 17.25,
      status: 'Reservado',
      antecedencia: 10 + i * 2,
      autorizacoes: [{ idAutorizador: heitor.id, tokenDeAutorizacao: `pedido-${900 + i}_H${i * 37 + 11}` }],
    });
  });

  // Order 501 has a connection: its second flight leaves 175 minutes after the first, which takes
  // 105, so 70 remain for the change.
  const embarque = agora.mais({ horas: 10 });
  const todos = [
    pedido({
      id: 501,
      segmentos: [
        voo('GOL', '1414', 'GRU', 'BSB', embarque, 105),
        voo('GOL', '1712', 'BSB', 'REC', embarque.mais({ minutos: 175 }), 150),
      ],
      total: 1184.6,
    }),
    pedido({ id: 502, segmentos: [voo('LATAM', '3477', 'REC', 'GRU', dia(4, 17), 205)], total: 962.3 }),
    pedido({
      id: 503,
      tipoServico: 'Hotel',
      segmentos: [estada('REC', dia(1, 14), 3)],
      total: 1147.5,
      status: 'Reservado',
      // The hotel hasn't confirmed yet; the booking has this code until then.
      reserva: { codReserva: '-1', confirmada: false },
    }),
    pedido({
      id: 504,
      tipoServico: 'Carro',
      segmentos: [carro('REC', dia(1, 9), 3)],
      total: 418.2,
      reserva: { codSisRes: 'Rodamel' },
    }),
    pedido({
      id: 505,
      tipoServico: 'Seguro',
      segmentos: [
        {
          ...trecho('GRU', 'REC', dia(1), 4 * 24 * 60),
          seguradora: 'Pitanga Seguros',
          plano: 'Brasil Essencial',
          tipo: 'Viagem nacional',
        },
      ],
      total: 46.8,
    }),
    pedido({
      id: 506,
      tipoServico: 'Rodoviario',
      segmentos: [
        { ...trecho('SAO', 'CWB', dia(12, 22), 390), origem: 'São Paulo, SP - Tietê', tipoOnibus: 'Leito' },
      ],
      total: 189.9,
      reserva: { codSisRes: 'Expresso Ipê Roxo' },
    }),
    pedido({
      id: NO_AR,
      segmentos: [voo('AZUL', '4021', 'GYN', 'GRU', agora.mais({ horas: -1 }), 120)],
      total: 534.7,
    }),
    pedido({
      id: 508,
      segmentos: [voo('GOL', '1027', 'SDU', 'CGH', dia(9, 7), 65)],
      total: 448.9,
      status: 'Reservado',
      reserva: { prazo: dia(3, 18) },
    }),
    pedido({
      id: 509,
      segmentos: [voo('LATAM', '3290', 'CGH', 'POA', dia(20, 9), 100)],
      total: 615.4,
      status: 'Reservado',
      reserva: { prazo: dia(-1, 18) },
      antecedencia: 25,
    }),
    pedido({
      id: 510,
      segmentos: [voo('GOL', '1008', 'CGH', 'SDU', dia(-20, 8), 60)],
      total: 738.1,
      reserva: {
        politicas: [
          {
            status: 'Violada',
            tipo: 'MenorTarifa',
            tratamento: 'Justifica',
            valor: true,
            valorMenorTarifa: 412.9,
            moedaMenorTarifa: 'BRL',
          },
        ],
      },
    }),
    ...doPassado,
    pedido({
      id: 526,
      passageiro: pessoa(16),
      segmentos: [voo('AZUL', '2750', 'CGH', 'CNF', dia(2, 10), 75)],
      total: 377.2,
    }),
    pedido({
      id: 527,
      passageiro: pessoa(16),
      tipoServico: 'Hotel',
      segmentos: [estada('POA', dia(15, 14), 2)],
      total: 0,
      status: 'Pendente',
    }),
    ...paraHeitor,
  ];
  return todos.sort((a, b) => b.dataCriacao.comparar(a.dataCriacao));
};

/**
 * Lets Ana's flight leave by the clock of its airport, as real ones do: so it is in the air, wherever this machine
 * stands. Tests do without, since its hour would differ each time.
 */
export function decolar(dados: Dados): void {
  // The segment is changed in place. Since the booking holds the same array, segmentosDe sees the
  // new times too.
  const voo = dados.ler(pedidos).find(({ id }) => id === NO_AR)?.itensSolicitados[0];
  // Goiânia is three hours behind UTC.
  const agora = dados.agora.mais({ minutos: new Date().getTimezoneOffset() - 180 });
  // A machine on UTC has an offset of 0, so agora lies 180 minutes behind its clock; one at
  // Goiânia's time has 180, and nothing shifts. The flight keeps its length of two hours.
  if (voo) Object.assign(voo, { dataInicio: agora.mais({ horas: -1 }), dataFim: agora.mais({ horas: 1 }) });
}

/** The segments of the chosen booking. If there is none, those that were requested. */
export const segmentosDe = ({ reservaEscolhida, itensSolicitados }: Pedido): readonly Segmento[] =>
  reservaEscolhida?.itens ?? itensSolicitados;

/** The title of an order: "São Paulo – Recife", or the name of a hotel. */
export function tituloDoPedido(pedido: Pedido): string {
  const segmentos = segmentosDe(pedido);
  const [primeiro] = segmentos;
  // Keeps what stands before the first comma, and gives an empty string for a missing place.
  const cidade = (lugar = '') => lugar.split(',', 1)[0] ?? '';
  const partida = cidade(primeiro?.origem);
  // On a round trip, the last segment ends where the trip began, and so isn't the destination.
  const destino = segmentos.map((segmento) => cidade(segmento.destino)).findLast((cada) => cada !== partida);
  // A car rental starts and ends in the same city, so destino is undefined and the filter leaves
  // that city alone as the title. For order 501, the last city that differs from the start is that
  // of REC, not the stop at BSB.
  return primeiro?.hotel ?? [partida, destino].filter(Boolean).join(' – ');
}
