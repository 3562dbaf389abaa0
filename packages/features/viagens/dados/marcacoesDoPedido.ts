import { iguais } from '#/base/igualdade';
import { mesmoConteudo } from '#/base/modelo';
import { type CalculoDeTrajeto, HorarioComFuso, TextoEValor } from '#/models/assistencia';
import type { Pedido, Reserva } from '#/models/pedidos';
import { ServicoAereo, type ServicoDoPedido } from '#/models/segmentos';
import { foiCancelado, reservaPrincipal, todasAsReservas } from './regrasDoPedido';

/** Values of a flight that only the device knows. */
export type MarcacoesDoVoo = Partial<
  Pick<
    ServicoAereo,
    'foiConcluido' | 'fezCheckIn' | 'calculoDeTrajeto' | 'aeroporto' | 'statusItemDePlanejamento'
  >
>;

/** Changes a flight everywhere in an order: in the chosen booking, the other bookings and the original request. */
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

/** Changes some values of a flight, and gives the changed order. */
export const atualizarServicoAereoNoPedido = (
  pedido: Pedido,
  idSegmento: number,
  marcacoes: MarcacoesDoVoo,
): Pedido => comVoos(pedido, (voo) => (voo.id === idSegmento ? voo.copyWith(marcacoes) : voo));

/** Marks an order whose approval was requested again, so that the app doesn't suggest it once more. */
export function marcarAutorizacaoReenviada(pedido: Pedido): Pedido {
  const { reservaEscolhida, reservas } = pedido;
  const marcar = (reserva: Reserva) => reserva.copyWith({ autorizacaoPendenteReenviada: true });
  if (reservaEscolhida) return pedido.copyWith({ reservaEscolhida: marcar(reservaEscolhida) });
  return pedido.copyWith({ reservas: reservas.map((reserva, i) => (i === 0 ? marcar(reserva) : reserva)) });
}

/** Whether that mark still holds: the same booking still waits for the same answer. */
function continuaReenviada(recebido: Pedido, guardado: Pedido): boolean {
  const [reserva, antes] = [reservaPrincipal(recebido), reservaPrincipal(guardado)];
  return (
    antes?.autorizacaoPendenteReenviada === true &&
    antes.codigoDaReserva === reserva?.codigoDaReserva &&
    guardado.statusAutorizacao === recebido.statusAutorizacao
  );
}

/** Removes the times from the way between home and airport. They depend on the flight, which was moved. */
function semHorarios(trajeto: CalculoDeTrajeto | undefined): CalculoDeTrajeto | undefined {
  const aCalcular = new HorarioComFuso({ horario: new TextoEValor({}) });
  return trajeto?.copyWith({ horaDeSaida: aCalcular, horaDeChegada: aCalcular });
}

const mesmoHorario = (um: ServicoDoPedido, outro: ServicoDoPedido): boolean =>
  iguais([um.dataInicio, um.dataFim], [outro.dataInicio, outro.dataFim]);

const ehOMesmoVoo = (um: ServicoAereo, outro: ServicoAereo): boolean =>
  um.numeroDoVoo === outro.numeroDoVoo && um.dataInicio.mesmoDia(outro.dataInicio);

/**
 * Puts the marks of the stored order into the one that was received. If nothing has changed, gives the stored one, so
 * that nothing is drawn anew.
 */
export function preservarMarcacoesLocais(recebido: Pedido, guardado?: Pedido): Pedido {
  const reservas = todasAsReservas(recebido);
  const antigos = guardado
    ? [...guardado.itensSolicitados, ...todasAsReservas(guardado).flatMap(({ itens }) => itens)]
    : [];
  const comMarcacoes = comVoos(recebido, (voo) => {
    // The flight as it was requested, offered and booked, in this order.
    const doVoo = antigos.filter(({ id }) => id === voo.id);
    const antigo = doVoo.at(-1);
    const { foiConcluido, fezCheckIn, calculoDeTrajeto, aeroporto, statusItemDePlanejamento } =
      antigo instanceof ServicoAereo ? antigo : voo;
    const mudouDeHora = !doVoo.some((cada) => mesmoHorario(cada, voo));
    return voo.copyWith({
      statusItemDePlanejamento,
      // Marks that people set hold only for the same flight on the same day.
      ...(antigo instanceof ServicoAereo && ehOMesmoVoo(antigo, voo) && { foiConcluido, fezCheckIn }),
      aeroporto: aeroporto?.codigo === voo.codOrigem ? aeroporto : undefined,
      calculoDeTrajeto: mudouDeHora ? semHorarios(calculoDeTrajeto) : calculoDeTrajeto,
      statusDaReserva: foiCancelado(recebido)
        ? 'cancelada'
        : reservas.findLast(({ itens }) => itens.some(({ id }) => id === voo.id))?.status,
    });
  });
  if (!guardado) return comMarcacoes;
  const novo = continuaReenviada(recebido, guardado)
    ? marcarAutorizacaoReenviada(comMarcacoes)
    : comMarcacoes;
  return mesmoConteudo(novo, guardado) ? guardado : novo;
}
