import { type ChaveDeTraducao, preencherParametros, translate } from '#/core/i18n/traducoes';
import { reservaPrincipal, servicosDoPedido } from '#/features/viagens/dados/regrasDoPedido';
import { nomeDoServico } from '#/features/viagens/pedido/textosDoPedido';
import type { Pedido } from '#/models/pedidos';
import { ServicoAereo, ServicoDeHotel, type ServicoDoPedido } from '#/models/segmentos';
import { formatarData, formatarDataHora, formatarValorComMoeda } from '#/ui/formatadores';

/** The travellers' names: "Ana Souza, Bruno Lima e mais 3". */
export function textoPassageiros({ passageiros }: Pedido): string {
  const [primeiro, segundo, ...outros] = passageiros.map(({ nomeCompleto }) => nomeCompleto);
  if (!primeiro) return `0 ${translate('passageiros').toLowerCase()}`;
  if (!segundo) return primeiro;
  if (outros.length === 0) return `${primeiro} ${translate('e')} ${segundo}`;
  const mais = preencherParametros(translate('e_outras_pessoas'), [String(outros.length)]);
  return `${primeiro}, ${segundo} ${mais}`;
}

/** The price of the booking; empty if there is none yet. */
export const valorDoPedido = ({ reservaEscolhida: reserva }: Pedido): string =>
  reserva ? formatarValorComMoeda(reserva.total, reserva.moedaTarifa) : '';

/** What approvers agree to: the price, the route and the day of the booking. */
export function valorEViagem(pedido: Pedido): string {
  const trecho = pedido.reservaEscolhida?.itens[0];
  return [
    valorDoPedido(pedido),
    ...(trecho ? [textoDoTrecho(trecho), formatarDataHora(trecho.dataInicio)] : []),
  ]
    .filter(Boolean)
    .join(' · ');
}

/** The route of a service, such as "GRU - REC", or the name of a hotel. */
export function textoDoTrecho(servico: ServicoDoPedido): string {
  if (servico instanceof ServicoDeHotel) return servico.hotel;
  return [servico.codOrigem, servico.codDestino].filter(Boolean).join(' - ');
}

/** The icon and the text for the order's way of payment. Unknown ways have no text. */
export function formaDePagamento({ formaDePagtoCliente: forma }: Pedido) {
  const [icone, texto] = FORMAS.get(forma) ?? [forma];
  return { icone: `Travel_${icone}`, texto: texto ? translate(texto) : '' };
}

const FORMAS = new Map<string, readonly [icone: string, texto: ChaveDeTraducao]>([
  ['Dinheiro', ['Dinheiro', 'dinheiro']],
  ['BoletoBancario', ['BoletoBancario', 'boleto_bancario']],
  ['CartaoCorporativo', ['CartãoCorporativo', 'cartao_corporativo']],
  ['CartaoPessoal', ['CartãoPessoal', 'cartao_pessoal']],
  ['Faturado', ['Faturado', 'faturado']],
  ['FaturadoAgencia', ['Faturado', 'faturado']],
]);

/** The text in which a search looks for orders: everything that people may remember of one. */
export const textoDoPedido = (pedido: Pedido): string =>
  [
    pedido.id,
    valorDoPedido(pedido),
    pedido.empresa?.nome,
    pedido.consultor?.nome,
    ...pedido.passageiros.map(({ nomeCompleto }) => nomeCompleto),
    reservaPrincipal(pedido)?.codigoDaReserva,
    ...servicosDoPedido(pedido).flatMap((servico) => [
      textoDoTrecho(servico),
      nomeDoServico(servico),
      servico.origem,
      servico.destino,
      formatarData(servico.dataInicio),
      servico instanceof ServicoAereo ? servico.nomeCiaAerea : '',
    ]),
  ].join(' ');
