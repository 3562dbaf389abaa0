import { iguais } from '#/base/igualdade';
import { mesmoConteudo } from '#/base/modelo';
import { type CalculoDeTrajeto, HorarioComFuso, TextoEValor } from '#/models/assistencia';
import type { Pedido, Reserva } from '#/models/pedidos';
import { ServicoAereo, type ServicoDoPedido } from '#/models/segmentos';
import { reservaPrincipal, todasAsReservas } from './regrasDoPedido';

/** What only the device knows of a flight. */
export type MarcacoesDoVoo = Partial<
  Pick<
    ServicoAereo,
    'foiConcluido' | 'fezCheckIn' | 'calculoDeTrajeto' | 'aeroporto' | 'statusItemDePlanejamento'
  >
>;

/** Changes flights wherever they stand in an order: in its bookings, in the chosen one, as asked for. */
function comVoos(pedido: Pedido, mudar: (voo: ServicoAereo) => ServicoAereo): Pedido {
  const emItens = (itens: readonly ServicoDoPedido[]) =>
    itens.map((servico) => (servico instanceof ServicoAereo ? mudar(servico) : servico));
  const naReserva = (reserva: Reserva) => reserva.copyWith({ itens: emItens(reserva.itens) });
  const { reservas, reservaEscolhida, itensSolicitados } = pedido;
  return pedido.copyWith({
    reservas: reservas.map(naReserva),
    reservaEscolhida: reservaEscolhida && naReserva(reservaEscolhida),
    itensSolicitados: emItens(itensSolicitados),
  });
}

/** The order with these values in one of its flights. What isn't given stays. */
export const atualizarServicoAereoNoPedido = (
  pedido: Pedido,
  idSegmento: number,
  marcacoes: MarcacoesDoVoo,
): Pedido => comVoos(pedido, (voo) => (voo.id === idSegmento ? voo.copyWith(marcacoes) : voo));

/** Nobody needs to be asked to request its approval again: that has just been done. */
export function marcarAutorizacaoReenviada(pedido: Pedido): Pedido {
  const { reservaEscolhida, reservas } = pedido;
  const marcar = (reserva: Reserva) => reserva.copyWith({ autorizacaoPendenteReenviada: true });
  if (reservaEscolhida) return pedido.copyWith({ reservaEscolhida: marcar(reservaEscolhida) });
  return pedido.copyWith({ reservas: reservas.map((reserva, i) => (i === 0 ? marcar(reserva) : reserva)) });
}

/** As long as the same booking waits for the same answer. */
function continuaReenviada(recebido: Pedido, guardado: Pedido): boolean {
  const [reserva, antes] = [reservaPrincipal(recebido), reservaPrincipal(guardado)];
  return (
    antes?.autorizacaoPendenteReenviada === true &&
    antes.codigoDaReserva === reserva?.codigoDaReserva &&
    guardado.statusAutorizacao === recebido.statusAutorizacao
  );
}

/** The way from home without its times: they follow from when the flight leaves, and it was moved. */
function semHorarios(trajeto: CalculoDeTrajeto | undefined): CalculoDeTrajeto | undefined {
  const aCalcular = new HorarioComFuso({ horario: new TextoEValor({}) });
  return trajeto?.copyWith({ horaDeSaida: aCalcular, horaDeChegada: aCalcular });
}

const mesmoHorario = (um: ServicoDoPedido, outro: ServicoDoPedido): boolean =>
  iguais([um.dataInicio, um.dataFim], [outro.dataInicio, outro.dataFim]);

const ehOMesmoVoo = (um: ServicoAereo, outro: ServicoAereo): boolean =>
  um.numeroDoVoo === outro.numeroDoVoo && um.dataInicio.mesmoDia(outro.dataInicio);

/**
 * An order as the device keeps it: as it was received, with what people marked in the stored one. Gives the
 * stored one itself where nothing has changed, so that nobody draws it anew.
 */
export function preservarMarcacoesLocais(recebido: Pedido, guardado?: Pedido): Pedido {
  const reservas = todasAsReservas(recebido);
  const antigos = guardado
    ? [...guardado.itensSolicitados, ...todasAsReservas(guardado).flatMap(({ itens }) => itens)]
    : [];
  const comMarcacoes = comVoos(recebido, (voo) => {
    // As asked for, as offered, as booked.
    const doVoo = antigos.filter(({ id }) => id === voo.id);
    const antigo = doVoo.at(-1);
    const { foiConcluido, fezCheckIn, calculoDeTrajeto, aeroporto, statusItemDePlanejamento } =
      antigo instanceof ServicoAereo ? antigo : voo;
    const mudouDeHora = !doVoo.some((cada) => mesmoHorario(cada, voo));
    return voo.copyWith({
      statusItemDePlanejamento,
      // What people did, they did for this flight on this day.
      ...(antigo instanceof ServicoAereo && ehOMesmoVoo(antigo, voo) && { foiConcluido, fezCheckIn }),
      aeroporto: aeroporto?.codigo === voo.codOrigem ? aeroporto : undefined,
      calculoDeTrajeto: mudouDeHora ? semHorarios(calculoDeTrajeto) : calculoDeTrajeto,
      statusDaReserva: reservas.findLast(({ itens }) => itens.some(({ id }) => id === voo.id))?.status,
    });
  });
  if (!guardado) return comMarcacoes;
  const novo = continuaReenviada(recebido, guardado)
    ? marcarAutorizacaoReenviada(comMarcacoes)
    : comMarcacoes;
  return mesmoConteudo(novo, guardado) ? guardado : novo;
}
