import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import { reservaPrincipal, servicosDoPedido } from '#/features/viagens/dados/regrasDoPedido';
import type { TipoDeServico } from '#/models/enumeracoes';
import type { Pedido } from '#/models/pedidos';
import {
  ServicoAereo,
  ServicoDeCarro,
  ServicoDeHotel,
  ServicoDeSeguro,
  type ServicoDoPedido,
  ServicoRodoviario,
} from '#/models/segmentos';
import { formatarValorComMoeda } from '#/ui/formatadores';

/** Whether a service leads from one place to another: a flight or a coach. */
export const ehTrecho = (servico: ServicoDoPedido): servico is ServicoAereo | ServicoRodoviario =>
  servico instanceof ServicoAereo || servico instanceof ServicoRodoviario;

/** The name of a service: a flight's number, the hotel, or another company. */
export function nomeDoServico(servico: ServicoDoPedido): string {
  if (servico instanceof ServicoAereo) return `${servico.codCiaAerea}-${servico.numeroDoVoo}`;
  if (servico instanceof ServicoDeHotel) return servico.hotel;
  if (servico instanceof ServicoDeCarro) return servico.veiculo?.modelo ?? servico.destino;
  if (servico instanceof ServicoDeSeguro) return servico.seguradora;
  return servico.tipoOnibus;
}

/**
 * The route of several services: "GRU/BSB/REC", or "GRU/BSB//CGH/REC" if one begins elsewhere than the former ended.
 */
export function rotaDosServicos(servicos: readonly ServicoDoPedido[]): string {
  let rota = '';
  for (const { codOrigem, codDestino } of servicos) {
    if (rota === '') rota = codOrigem;
    else if (!rota.endsWith(codOrigem)) rota += `//${codOrigem}`;
    if (codDestino) rota += `/${codDestino}`;
  }
  return rota;
}

/** The title of an order: its route or its services. As long as nothing is booked, it says what was requested. */
export function tituloDoPedido(pedido: Pedido): string {
  const servicos = servicosDoPedido(pedido);
  const [primeiro] = servicos;
  const titulo = !primeiro || ehTrecho(primeiro) ? rotaDosServicos(servicos) : nomeDoServico(primeiro);
  return titulo || translate(TIPOS[pedido.tipoDeServico]);
}

const TIPOS = {
  Aereo: 'aereo',
  Hotel: 'hotel',
  Carro: 'carro',
  Seguro: 'seguro',
  Rodoviario: 'rodoviario',
} as const satisfies Record<TipoDeServico, ChaveDeTraducao>;

/** The price of an order; empty as long as nothing is booked. */
export function precoDoPedido(pedido: Pedido): string {
  const { total = 0, moedaTarifa = '' } = reservaPrincipal(pedido) ?? {};
  return formatarValorComMoeda(total, moedaTarifa);
}
