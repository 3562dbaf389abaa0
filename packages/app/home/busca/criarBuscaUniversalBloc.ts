import { contemTexto } from '#/base/contemTexto';
import type { Ler } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ApiClient } from '#/core/http/ApiClient';
import { BuscaUniversalBloc } from '#/features/busca/BuscaUniversalBloc';
import { BuscaUniversalDataSource } from '#/features/busca/dados/BuscaUniversalDataSource';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { ResultadoDaBuscaUniversal } from '#/models/busca';

const com =
  (texto: string) =>
  ({ idRegistro, descricao }: ResultadoDaBuscaUniversal): boolean =>
    contemTexto(`${idRegistro} ${descricao}`, texto);

/** For the home: plans by their titles, trips by where they lead. */
export function criarBuscaUniversalBloc(ler: Ler): BuscaUniversalBloc {
  const planos = async (texto: string) =>
    (await ler(PlanoRepository).consultarTodos())
      .map(
        ({ id, titulo }) =>
          new ResultadoDaBuscaUniversal({
            idRegistro: id,
            descricao: titulo,
            tipo: 'Plano',
            tipoServico: 'Plano',
            idPlano: id,
          }),
      )
      .filter(com(texto));
  const pedidos = async (texto: string) =>
    (await ler(PedidoRepository).consultarTodos())
      .map(
        ({ id, tipoDeServico, itensSolicitados }) =>
          new ResultadoDaBuscaUniversal({
            idRegistro: id,
            descricao: itensSolicitados[0]?.destino,
            tipo: 'Servico',
            tipoServico: tipoDeServico,
            idPedido: id,
          }),
      )
      .filter(com(texto));
  return new BuscaUniversalBloc(
    new BuscaUniversalDataSource(ler(ApiClient)),
    [
      { tipoDeResultado: 'Plano', pesquisarLocalmente: planos },
      { tipoDeResultado: 'Pedido', pesquisarLocalmente: pedidos },
    ],
    ler(ConnectivityService),
  );
}
