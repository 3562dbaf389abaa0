import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { servicosDoPedido } from '#/features/viagens/dados/regrasDoPedido';
import type { ServicoAereo } from '#/models/segmentos';
import { UsuarioLogado } from '#/models/usuarios';
import { CheckInBloc } from './CheckInBloc';

/** Ana has left the app to check in for the second of two flights to Recife. */
async function preparar() {
  const aparelho = await aparelhoDeTeste('ana');
  const { ler, escopo } = aparelho;
  const pedidos = ler(PedidoRepository);
  await pedidos.sincronizar(new UsuarioLogado({ id: 7, nome: 'Ana' }));
  const pedido = await pedidos.consultarPedidoPorId(501);
  const [, segundo] = servicosDoPedido(pedido);
  const bloc = ler(CheckInBloc);
  bloc.enviar({ caso: 'SolicitarCheckInEvent', pedido, idSegmento: segundo?.id ?? 0 });
  await vi.waitFor(() => expect(bloc.emCurso('SolicitarCheckInEvent')).toBe(false));
  /** Comes back to the app, or starts it anew. */
  const voltar = async (aberto = bloc) => {
    aberto.enviar({ caso: 'RetornoDoCheckInEvent' });
    await vi.waitFor(() => expect(aberto.emCurso('RetornoDoCheckInEvent')).toBe(false));
    return aberto.state;
  };
  const responder = async (fez?: boolean) => {
    bloc.enviar({ caso: 'ConfirmarCheckInEvent', fez });
    await vi.waitFor(() => expect(bloc.emCurso('ConfirmarCheckInEvent')).toBe(false));
    const voos = servicosDoPedido(await pedidos.consultarPedidoPorId(501)) as ServicoAereo[];
    return voos.map(({ fezCheckIn }) => fezCheckIn);
  };
  return { ...aparelho, segundo, voltar, responder, deNovo: () => escopo.criar(CheckInBloc) };
}

test('people who come back from the airline are asked until they answer, even if the phone has ended the app', async () => {
  const { segundo, voltar, responder, deNovo } = await preparar();
  expect(await voltar(deNovo())).toMatchObject({ caso: 'ConfirmacaoDeCheckIn', voo: { id: segundo?.id } });
  expect(await voltar()).toMatchObject({ caso: 'ConfirmacaoDeCheckIn', voo: { id: segundo?.id } });
  expect(await responder()).toEqual([undefined, undefined]);
  expect(await voltar()).toMatchObject({ caso: 'ConfirmacaoDeCheckIn' });
  expect(await responder(true)).toEqual([undefined, true]);
  expect(await voltar()).toMatchObject({ caso: 'CheckInRegistrado' });
  expect(await voltar(deNovo())).toMatchObject({ caso: 'CheckInInicial' });
});

test('people who haven’t checked in can still do it; nobody is asked once the check-in is closed', async () => {
  const { voltar, responder, deNovo } = await preparar();
  const agora = vi.spyOn(DataHora, 'agora').mockReturnValue(DataHora.agora().mais({ dias: 3 }));
  expect(await voltar(deNovo())).toMatchObject({ caso: 'CheckInInicial' });
  agora.mockRestore();
  expect(await voltar()).toMatchObject({ caso: 'CheckInSolicitado' });
  expect(await responder(false)).toEqual([undefined, undefined]);
});
