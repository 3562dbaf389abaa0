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

/** Those that lead from one place to another. */
export const ehTrecho = (servico: ServicoDoPedido): servico is ServicoAereo | ServicoRodoviario =>
  servico instanceof ServicoAereo || servico instanceof ServicoRodoviario;

/** Places come as "São Paulo, SP - Guarulhos". */
export const primeiraParte = (lugar: string): string => lugar.split(',', 1)[0] ?? lugar;

/** A flight's number, or who people stay, rent, travel or are insured with. */
export function nomeDoServico(servico: ServicoDoPedido): string {
  if (servico instanceof ServicoAereo) return `${servico.codCiaAerea}-${servico.numeroDoVoo}`;
  if (servico instanceof ServicoDeHotel) return servico.hotel;
  if (servico instanceof ServicoDeCarro) return servico.veiculo?.modelo ?? servico.destino;
  if (servico instanceof ServicoDeSeguro) return servico.seguradora;
  return servico.tipoOnibus;
}

/** "GRU/BSB/REC"; "GRU/BSB//CGH/REC" when the second part begins elsewhere. */
export function rotaDosServicos(servicos: readonly ServicoDoPedido[]): string {
  let rota = '';
  for (const { codOrigem, codDestino } of servicos) {
    if (rota === '') rota = codOrigem;
    else if (!rota.endsWith(codOrigem)) rota += `//${codOrigem}`;
    if (codDestino) rota += `/${codDestino}`;
  }
  return rota;
}

/** Where somebody goes, or what they have there; as long as that isn't known, what they asked for. */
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

/** As long as nothing is booked, nothing is paid. */
export function precoDoPedido(pedido: Pedido): string {
  const { total = 0, moedaTarifa = '' } = reservaPrincipal(pedido) ?? {};
  return formatarValorComMoeda(total, moedaTarifa);
}
