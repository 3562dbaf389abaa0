import { expect, test, vi } from 'vitest';
import { translate } from '#/core/i18n/traducoes';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import { aparelhoComPerfil } from '#/features/testes/aparelhoComPerfil';
import { CorridasDeTaxiRepository } from '#/features/viagens/dados/CorridasDeTaxiRepository';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import type { Plano } from '#/models/planos';
import { corridas as corridasDoBackend } from '../../../../backend/dados/corridas';
import { pedidos as pedidosDoBackend } from '../../../../backend/dados/pedidos';
import { servicoParaVincular } from './servicoParaVincular';
import { criarVincularServicoBloc, type VincularServicoState } from './VincularServicoBloc';

const PLANO = 134;
const LINK = `POST /api/core.1/expense/planos/${PLANO}/servicos`;

/** Ana wants to link these orders to a plan. */
async function preparar(...ids: readonly number[]) {
  const aparelho = await aparelhoComPerfil('ana');
  const pedidos = aparelho.ler(PedidoRepository);
  await pedidos.consultarPedidosPorIds(ids);
  const escolhidos = await Promise.all(ids.map((id) => pedidos.consultarPedidoPorId(id)));
  const bloc = criarVincularServicoBloc(aparelho.ler, escolhidos.map(servicoParaVincular));
  const vincular = async (caso: VincularServicoState['caso']) => {
    bloc.enviar({ caso: 'VincularServicosAoPlanoEvent', idPlano: PLANO });
    await vi.waitFor(() => expect(bloc.state.caso).toBe(caso));
  };
  const planoDe = async (id: number) => (await pedidos.consultarPedidoPorId(id)).idPlano;
  const enviados = () =>
    aparelho.backend.requests.flatMap(({ method, path, body }) =>
      `${method} ${path}` === LINK ? (body as { readonly viagem: { readonly id: number } }).viagem.id : [],
    );
  return { ...aparelho, bloc, vincular, planoDe, enviados };
}

test('only plans that can take all orders are offered, in their newest state', async () => {
  const { ler, bloc } = await preparar(501, 502);
  const fonte = ler(PlanosDataSource);
  const consultar = fonte.consultarPlanosVinculares.bind(fonte);
  const [a, b, c] = await consultar(
    7,
    servicoParaVincular(await ler(PedidoRepository).consultarPedidoPorId(501)),
  );
  if (!a || !b || !c) throw new Error('Ana tem planos abertos');
  const respostas: (readonly Plano[])[] = [
    [a, b, c],
    [c.copyWith({ titulo: 'Outro' }), a],
  ];
  vi.spyOn(fonte, 'consultarPlanosVinculares').mockImplementation(async () => respostas.shift() ?? []);
  bloc.enviar({ caso: 'CarregarPlanosParaVincularEvent' });
  await vi.waitFor(() => expect(bloc.state.caso).toBe('PlanosParaVincularCarregadosState'));
  expect(bloc.state.planos).toEqual([a, c]);
});

test('if the second of two orders is refused, the first stays linked, and a retry sends only the second', async () => {
  const { backend, bloc, vincular, planoDe, enviados } = await preparar(501, 502);
  const segundo = backend.dados.ler(pedidosDoBackend).find(({ id }) => id === 502);
  const empresa = segundo?.empresa;
  Object.assign(segundo ?? {}, { empresa: { ...empresa, id: 99 } });
  await vincular('FalhaAoVincularServicosState');
  expect(bloc.state.mensagem).toBe(translate('falha_vincular_servico_empresas_distintas'));
  expect([await planoDe(501), await planoDe(502)]).toEqual([PLANO, undefined]);
  Object.assign(segundo ?? {}, { empresa });
  await vincular('ServicosVinculadosState');
  expect(await planoDe(502)).toBe(PLANO);
  expect(enviados()).toEqual([501, 502, 502]);
});

test('if only the answer was lost, the order is linked', async () => {
  const { backend, vincular, planoDe, enviados } = await preparar(501);
  backend.dropAfterStoring(LINK);
  await vincular('ServicosVinculadosState');
  expect([await planoDe(501), enviados()]).toEqual([PLANO, [501]]);
});

test('if nobody can tell whether an order is linked, people read that, and the next attempt finds out', async () => {
  const { backend, bloc, vincular, planoDe } = await preparar(501);
  backend.dropAfterStoring(LINK);
  backend.fail('GET /api/core.1/pedidos/501', { status: 503 }, 3);
  await vincular('FalhaAoVincularServicosState');
  expect(bloc.state).toMatchObject({ mensagem: translate('sem_resposta'), semResposta: true });
  await vincular('ServicosVinculadosState');
  expect(await planoDe(501)).toBe(PLANO);
});

test.each([
  ['Fora do período', 'Outra'],
  ['The request is invalid.', undefined],
])(
  'after a refusal with “%s”, people can try again unless they know that it is useless',
  async (message, recusa) => {
    const { backend, bloc, vincular } = await preparar(501);
    backend.fail(LINK, { status: 400, body: { message } });
    await vincular('FalhaAoVincularServicosState');
    expect(bloc.state.recusa).toBe(recusa);
  },
);

test('an order that was linked to another plan meanwhile is refused, and stored with that plan', async () => {
  const { backend, bloc, vincular, planoDe } = await preparar(501);
  const noBackend = backend.dados.ler(pedidosDoBackend).find(({ id }) => id === 501);
  Object.assign(noBackend ?? {}, { idPlano: 133 });
  await vincular('FalhaAoVincularServicosState');
  expect(bloc.state.mensagem).toBe(translate('falha_vincular_servico_existente'));
  expect(await planoDe(501)).toBe(133);
});

test('a ride is linked to the plan, and an order with the same id isn’t', async () => {
  const { backend, ler, planoDe } = await preparar(501);
  const noBackend = backend.dados.ler(corridasDoBackend).find(({ id }) => id === 733);
  Object.assign(noBackend ?? {}, { id: 501 });
  const corridas = ler(CorridasDeTaxiRepository);
  const escolhidas = await corridas.sincronizarCorridasPorIds([501]);
  const bloc = criarVincularServicoBloc(ler, escolhidas.map(servicoParaVincular));
  const planoDaCorrida = async () => (await corridas.consultar()).itens[0]?.idPlano;
  const vincular = async (caso: VincularServicoState['caso']) => {
    bloc.enviar({ caso: 'VincularServicosAoPlanoEvent', idPlano: PLANO });
    await vi.waitFor(() => expect(bloc.state.caso).toBe(caso));
  };
  backend.dropAfterStoring(LINK);
  await vincular('ServicosVinculadosState');
  expect([await planoDaCorrida(), await planoDe(501)]).toEqual([PLANO, undefined]);
});

test('offline nothing is sent, and people can try again with the same choice', async () => {
  const { mudarRede, bloc, vincular, planoDe } = await preparar(501);
  mudarRede('nenhuma');
  await vincular('VincularServicoSemConexaoState');
  expect(bloc.state).toMatchObject({ idPlano: PLANO, servicos: [{ id: 501 }] });
  mudarRede('wifi');
  await vincular('ServicosVinculadosState');
  expect(await planoDe(501)).toBe(PLANO);
});
