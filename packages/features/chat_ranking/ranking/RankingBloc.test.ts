/*
 * Runs the ranking and the comparison against a test device with its own back-end, and checks
 * mainly the order of people's ids. A shared helper builds the device and the bloc; each test then
 * sends events and waits until loading and synchronising are over before it reads the state.
 * Several tests change, delay or break the back-end between two synchronisations, so the order of
 * their steps matters.
 */
import { expect, test, vi } from 'vitest';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { RankingRepository } from '#/features/chat_ranking/dados/RankingRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { ranking } from '../../../../backend/dados/ranking';
import { RankingBloc } from './RankingBloc';
import { VersusBloc } from './VersusBloc';

/**
 * The request that tests delay or let fail.
 */
const ROTA = 'GET /api/reports.1/ranking/0/GetRanking';
/**
 * Must be the id of the user 'ana' for whom the device is prepared, since the bloc finds the
 * user's own place by it.
 */
const ANA = 7;

/**
 * The options go straight to the test device. That lets a test build a second device on the
 * back-end and storage of the first.
 */
async function preparar(opcoes: Parameters<typeof aparelhoDeTeste>[1] = {}) {
  const aparelho = await aparelhoDeTeste('ana', opcoes);
  const { ler } = aparelho;
  const bloc = new RankingBloc(ler(RankingRepository), ANA, ler(ConnectivityService));
  const sincronizar = async () => {
    bloc.enviar({ caso: 'SincronizarRankingEvent' });
    await parado(bloc);
  };
  return { ...aparelho, bloc, sincronizar };
}

/**
 * Both events are needed here: loading sends a synchronisation when it ends, so waiting for the
 * load alone could return while the second step is still running.
 */
const parado = (bloc: RankingBloc) =>
  vi.waitFor(() => expect(bloc.emCurso('CarregarRankingEvent', 'SincronizarRankingEvent')).toBe(false));
/**
 * Ids in the order of the state, so that an assertion covers both who is there and how they are
 * sorted.
 */
const pessoas = ({ state }: RankingBloc) => state.ranking.map(({ usuario }) => usuario.id);

test('people who swap places or leave the ranking also do so on the device', async () => {
  const { backend, bloc, sincronizar, armazem } = await preparar();
  await sincronizar();
  expect(pessoas(bloc)).toEqual([9, 12, 16, 8, 10, 15, 18, 11, 13, 17, ANA, 14]);

  // Edited in place below. The next synchronisation must see the changes, so this has to be the
  // back-end's own list and not a copy.
  const todos = backend.dados.ler(ranking);
  const [primeira, segunda] = [9, 12].map((id) => todos.find(({ usuario }) => usuario.id === id));
  if (!primeira || !segunda) throw new Error('They are the first two');
  // Swaps the places and leaves the people where they are: 9 and 12 trade every category at once.
  // With 16 removed as well, the expected order starts 12, 9, 8.
  [primeira.categorias, segunda.categorias] = [segunda.categorias, primeira.categorias];
  todos.splice(
    todos.findIndex(({ usuario }) => usuario.id === 16),
    1,
  );
  await sincronizar();
  const agora = [12, 9, 8, 10, 15, 18, 11, 13, 17, ANA, 14];
  expect(pessoas(bloc)).toEqual(agora);

  // Same storage but no network, so this list can only come from what the first device stored. If
  // the synchronisation had merely added or updated rows, 16 would show up again here.
  const outraVez = await preparar({ backend, armazem, rede: 'nenhuma' });
  outraVez.bloc.enviar({ caso: 'CarregarRankingEvent' });
  await parado(outraVez.bloc);
  expect(pessoas(outraVez.bloc)).toEqual(agora);
  expect(outraVez.bloc.state).toMatchObject({
    caso: 'RankingSemConexao',
    rankingUsuarioDaSessao: { usuario: { id: ANA } },
  });
});

test('the category that people chose stays, even if new places arrive later', async () => {
  const { backend, bloc, sincronizar } = await preparar();
  await sincronizar();
  // Keeps the second synchronisation waiting while the categories are chosen, so that its answer
  // arrives after them. For the same reason its promise is awaited only further down.
  backend.delay(ROTA, 50);
  const sincronizacao = sincronizar();
  // Two choices in a row: the later one, 'economia', must win both now and after the answer.
  for (const categoria of ['antecedencia', 'economia']) {
    bloc.enviar({ caso: 'SelecionarCategoriaRankingEvent', categoria });
  }
  expect(pessoas(bloc).slice(0, 3)).toEqual([16, 9, ANA]);
  await sincronizacao;
  expect(bloc.state).toMatchObject({ caso: 'RankingSincronizado', categoria: 'economia' });
  expect(pessoas(bloc).slice(0, 3)).toEqual([16, 9, ANA]);
});

test('if one list fails, the whole ranking stays as it was', async () => {
  const { backend, bloc, sincronizar } = await preparar();
  await sincronizar();
  // Taken before the failure, to show that the old list is still there beside the failure state.
  const { ranking: antes } = bloc.state;
  backend.fail(ROTA, { status: 500 });
  await sincronizar();
  expect(bloc.state).toMatchObject({ caso: 'FalhaAoSincronizarRanking', ranking: antes });
});

// The columns are the description, the other person's id, the categories taken away from Ana, and
// the number of requests expected. The last row shows that comparing the number of categories
// isn't enough: 13 has as many as Ana then has, but different ones, so one request is still
// needed.
test.each([
  ['is among the best everywhere', 8, [], 0],
  ['is not among the best everywhere', 14, [], 1],
  ['is among the best in as many categories as the user has, but in others', 13, ['antecedencia'], 1],
])('somebody who %s is compared in all categories', async (_, id, semCategorias, consultas) => {
  const { ler, backend, bloc, sincronizar } = await preparar();
  await sincronizar();
  const ana = bloc.state.rankingUsuarioDaSessao;
  if (!ana) throw new Error('Ana has a place');
  const minhas = Object.entries(ana.categorias).filter(([categoria]) => !semCategorias.includes(categoria));
  const daSessao = ana.copyWith({ categorias: Object.fromEntries(minhas) });
  // Counted after the synchronisation, so that the difference contains only the requests of the
  // comparison.
  const antes = backend.requests.length;
  const versus = new VersusBloc(ler(RankingRepository), ler(ConnectivityService), id, daSessao);
  versus.enviar({ caso: 'CarregarVersusEvent' });
  await vi.waitFor(() => expect(versus.state.caso).toBe('VersusCarregado'));
  expect(backend.requests.length - antes).toBe(consultas);
  expect(versus.state.rankingOutroUsuario?.usuario.id).toBe(id);
  expect(Object.keys(versus.state.rankingOutroUsuario?.categorias ?? {})).toHaveLength(3);
});
