import { expect, test } from 'vitest';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { servicosAereosDosPedidos } from '#/features/viagens/dados/regrasDoPedido';
import { pedidos as pedidosDoBackend } from '../../../../backend/dados/pedidos';
import { aceitaPlano } from './servicoParaVincular';

const VIAGEM = 502;

test.each([
  ['that takes place', {}, {}, [true, false]],
  ['with a plan', { idPlano: 131 }, {}, [false, false]],
  ['that was cancelled', { status: 'Cancelado' }, {}, [false, true]],
  ['whose booking was cancelled', {}, { status: 'Cancelada' }, [false, true]],
])(
  'whether a plan can take a trip %s, and whether its flight is cancelled',
  async (_, dados, reserva, esperado) => {
    const { backend, ler } = await aparelhoDeTeste('ana');
    const doBackend = backend.dados.ler(pedidosDoBackend).find(({ id }) => id === VIAGEM);
    Object.assign(doBackend ?? {}, dados);
    Object.assign(doBackend?.reservaEscolhida ?? {}, reserva);
    const pedidos = ler(PedidoRepository);
    await pedidos.recarregarPedido(VIAGEM);
    const viagem = await pedidos.consultarPedidoPorId(VIAGEM);
    const [voo] = servicosAereosDosPedidos([viagem]);
    expect([aceitaPlano(viagem), voo?.estaCancelado]).toEqual(esperado);
  },
);
