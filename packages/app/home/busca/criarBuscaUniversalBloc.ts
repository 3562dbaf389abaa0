/*
 * Builds the search bloc from a remote source, two searches on the device and the connectivity
 * service. Both local searches read all stored records, filter them by text and turn the matches
 * into the same result type, so plans and orders can stand in one list.
 */
import { criarFiltro } from '#/base/contemTexto';
import type { Ler } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ApiClient } from '#/core/http/ApiClient';
import { textoDoPedido } from '#/features/autorizacoes/travel/textosDoPedido';
import { BuscaUniversalBloc } from '#/features/busca/BuscaUniversalBloc';
import { BuscaUniversalDataSource } from '#/features/busca/dados/BuscaUniversalDataSource';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { primeiraParte, servicosDoPedido } from '#/features/viagens/dados/regrasDoPedido';
import { ehTrecho, nomeDoServico } from '#/features/viagens/pedido/textosDoPedido';
import { ResultadoDaBuscaUniversal } from '#/models/busca';
import type { Pedido } from '#/models/pedidos';
import type { Plano } from '#/models/planos';

/**
 * The id is part of the text, so a plan is also found by its number.
 */
const planosComTexto = criarFiltro(({ id, titulo }: Plano) => `${id} ${titulo}`);
const pedidosComTexto = criarFiltro(textoDoPedido);

/** The search of the home screen. On the device, it finds plans by their titles and trips by all their texts. */
export function criarBuscaUniversalBloc(ler: Ler): BuscaUniversalBloc {
  const planos = async (texto: string) =>
    planosComTexto(await ler(PlanoRepository).consultarTodos(), texto).map(
      ({ id, titulo }) =>
        new ResultadoDaBuscaUniversal({
          idRegistro: id,
          descricao: titulo,
          tipo: 'Plano',
          tipoServico: 'Plano',
          idPlano: id,
        }),
    );
  // Sets idPedido alone, as plans set idPlano alone: abrirResultadoDaBusca chooses the screen by
  // the one that is there.
  const pedidos = async (texto: string) =>
    pedidosComTexto(await ler(PedidoRepository).consultarTodos(), texto).map(
      (pedido) =>
        new ResultadoDaBuscaUniversal({
          idRegistro: pedido.id,
          descricao: descricaoDoPedido(pedido),
          tipo: 'Servico',
          tipoServico: pedido.tipoDeServico,
          idPedido: pedido.id,
        }),
    );
  return new BuscaUniversalBloc(
    new BuscaUniversalDataSource(ler(ApiClient)),
    [
      { tipoDeResultado: 'Plano', pesquisarLocalmente: planos },
      { tipoDeResultado: 'Pedido', pesquisarLocalmente: pedidos },
    ],
    ler(ConnectivityService),
  );
}

/** The text of a result: the route, such as "São Paulo – Brasília – Recife", or the names of the services. */
function descricaoDoPedido(pedido: Pedido): string {
  const servicos = servicosDoPedido(pedido);
  const [primeiro] = servicos;
  // The first service decides for the whole order: if it isn't a leg of a journey, its name is the
  // text, and later services don't matter.
  if (primeiro && !ehTrecho(primeiro)) return nomeDoServico(primeiro);
  const lugares = servicos.flatMap(({ origem, destino }) => [origem, destino]).map(primeiraParte);
  // São Paulo to Brasília and Brasília to Recife give four places; the set drops the second
  // Brasília and keeps the order. A return trip therefore names its start only once. Empty places
  // are left out, and an order without services gives an empty text.
  return [...new Set(lugares)].filter(Boolean).join(' – ');
}
