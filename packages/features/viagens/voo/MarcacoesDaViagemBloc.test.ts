import { expect, test, vi } from 'vitest';
import { SolicitacoesRepository } from '#/features/autorizacoes/dados/SolicitacoesRepository';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { servicosDoPedido } from '#/features/viagens/dados/regrasDoPedido';
import type { ServicoAereo } from '#/models/segmentos';
import { UsuarioLogado } from '#/models/usuarios';
import { pedidos as pedidosDoBackend } from '../../../../backend/dados/pedidos';
import { MarcacoesDaViagemBloc } from './MarcacoesDaViagemBloc';
import { exibirAutorizacaoPendente, solicitacaoJaEnviada } from './regrasDoVoo';

/** An order with flights from São Paulo to Recife, and one that is booked in a plan and waits for approval. */
const [IDA, RESERVADO] = [501, 508];

async function preparar() {
  const aparelho = await aparelhoDeTeste('ana');
  const pedidos = aparelho.ler(PedidoRepository);
  await pedidos.sincronizar(new UsuarioLogado({ id: 7, nome: 'Ana' }));
  const { enviar } = aparelho.ler(MarcacoesDaViagemBloc);
  return { ...aparelho, pedidos, enviar };
}

test('of the two flights of an order, only the one that people have ended is over', async () => {
  const { pedidos, enviar } = await preparar();
  const pedido = await pedidos.consultarPedidoPorId(IDA);
  const [, segundo] = servicosDoPedido(pedido);
  enviar({ caso: 'ConcluirVooEvent', pedido, idSegmento: segundo?.id ?? 0 });
  await vi.waitFor(async () => {
    const voos = servicosDoPedido(await pedidos.consultarPedidoPorId(IDA)) as ServicoAereo[];
    expect(voos.map(({ foiConcluido }) => foiConcluido)).toEqual([undefined, true]);
  });
});

test('the approval is missing until people request it; only looking at its screen changes nothing', async () => {
  const { backend, ler, pedidos, enviar } = await preparar();
  const falta = async () => exibirAutorizacaoPendente(await pedidos.consultarPedidoPorId(RESERVADO));
  const atualizado = vi.fn();
  pedidos.pedidosStream.ouvir(atualizado);
  enviar({ caso: 'RecarregarPedidoEvent', idPedido: RESERVADO });
  await vi.waitFor(() => expect(atualizado).toHaveBeenCalled());
  expect(await falta()).toBe(true);

  const { idPlano = 0 } = await pedidos.consultarPedidoPorId(RESERVADO);
  const plano = await ler(PlanoRepository).consultarPlanoPorId(idPlano);
  const pedido = await pedidos.consultarPedidoPorId(RESERVADO);
  expect(solicitacaoJaEnviada(pedido, plano)).toBe(false);
  // After a request, the back-end says so in the order.
  const doBackend = backend.dados.ler(pedidosDoBackend).find(({ id }) => id === RESERVADO);
  Object.assign(doBackend ?? {}, { statusAutorizacao: 'notificado' });
  ler(SolicitacoesRepository).enviadas.emitir(idPlano);
  await vi.waitFor(async () => expect(await falta()).toBe(false));
});
