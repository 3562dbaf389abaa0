import { type ChaveDeTraducao, preencherParametros, translate } from '#/core/i18n/traducoes';
import type { Linha } from '#/features/autorizacoes/andamento/diferencas';
import { reservaPrincipal, servicosDoPedido } from '#/features/viagens/dados/regrasDoPedido';
import { nomeDoServico } from '#/features/viagens/pedido/textosDoPedido';
import type { Pedido } from '#/models/pedidos';
import {
  ServicoAereo,
  ServicoDeCarro,
  ServicoDeHotel,
  ServicoDeSeguro,
  type ServicoDoPedido,
} from '#/models/segmentos';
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

/**
 * What people approve with an order. If any of this changes, they are asked again: so what the card or the details show
 * belongs here, too.
 */
export function linhasDoPedido(pedido: Pedido): readonly Linha[] {
  const { reservaEscolhida: reserva, passageiros } = pedido;
  return [
    [valorDoPedido(pedido) || translate('sem_reserva')],
    ...(reserva?.itens ?? []).map((servico) => [
      textoDoTrecho(servico),
      ...datasDoTrecho(servico),
      ...oQueFoiReservado(servico),
      // Only rented cars have no other supplier.
      servico instanceof ServicoDeCarro ? (reserva?.codigoSistemaDeReserva ?? '') : '',
    ]),
    ...passageiros.map(({ nomeCompleto }) => [nomeCompleto]),
    [formaDePagamento(pedido).texto],
    [violaPolitica(pedido) ? translate('politica_violada') : ''],
  ].map((partes) => ({ partes }));
}

/** Whether the order's booking violates a policy. */
export const violaPolitica = (pedido: Pedido): boolean =>
  reservaPrincipal(pedido)?.politicas?.some(({ status }) => status === 'Violada') ?? false;

/** The route of a service, such as "GRU - REC", or the name of a hotel. */
export function textoDoTrecho(servico: ServicoDoPedido): string {
  if (servico instanceof ServicoDeHotel) return servico.hotel;
  return [servico.codOrigem, servico.codDestino].filter(Boolean).join(' - ');
}

/** When a service begins and ends. */
export const datasDoTrecho = ({ dataInicio, dataFim }: ServicoDoPedido): readonly string[] => [
  formatarDataHora(dataInicio),
  dataFim ? formatarDataHora(dataFim) : '',
];

/** What else was chosen: the flight and its class, the room, the car and where it is, the insurance or the coach. */
function oQueFoiReservado(servico: ServicoDoPedido): readonly string[] {
  if (servico instanceof ServicoAereo) {
    return [`${servico.nomeCiaAerea} ${servico.numeroDoVoo}`.trim(), servico.classe];
  }
  if (servico instanceof ServicoDeHotel) return [servico.acomadacao, servico.endereco];
  if (servico instanceof ServicoDeCarro) {
    const { modelo = '', tipo = '' } = servico.veiculo ?? {};
    return [modelo, tipo, servico.origem, servico.destino];
  }
  if (servico instanceof ServicoDeSeguro) return [servico.seguradora, servico.plano, servico.tipo];
  return [servico.tipoOnibus];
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
