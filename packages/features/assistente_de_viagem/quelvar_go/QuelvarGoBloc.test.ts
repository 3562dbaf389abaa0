/*
 * Checks how the two ends of a ride are set and how its prices are fetched. The first two tests
 * drive `QuelvarGoBloc` with a hand-made device, whose position comes only when the test releases
 * it. The other two give `EstimativasBloc` the services of `aparelhoComMapas` and replace single
 * responses of the test back-end. Events are handled asynchronously, so the tests send one and
 * then poll with `vi.waitFor`.
 */
import { expect, test, vi } from 'vitest';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { QuelvarGoRepository } from '#/features/assistente_de_viagem/dados/QuelvarGoRepository';
import { aparelhoComMapas } from '#/features/assistente_de_viagem/testes/aparelhoComMapas';
import { EstimativasBloc } from './EstimativasBloc';
import { QuelvarGoBloc } from './QuelvarGoBloc';

const aqui = { latitude: -23.5614, longitude: -46.6559, precisao: 5, velocidade: 0 };

/** The phone is still looking for its position; `achar` lets it find that. */
function preparar() {
  let achar = () => {};
  // A promise runs its function at once, so `achar` already has its real value when `preparar`
  // returns.
  const achada = new Promise<typeof aqui>((pronta) => {
    achar = () => pronta(aqui);
  });
  const aparelho = {
    permissoes: { concedida: async () => true },
    posicao: {
      atual: () => achada,
      // The lookup of the address fails each time, which makes the bloc fall back to the
      // coordinates as text.
      enderecoPorCoordenadas: async () => Promise.reject(new Error('Sem geocodificador')),
    },
  };
  const bloc = new QuelvarGoBloc(aparelho, { endereco: 'Aeroporto' });
  // Sent before `preparar` returns, so in both tests the search for the position is pending before
  // anything else happens.
  bloc.enviar({ caso: 'LocalizarOrigemEvent' });
  // Waits for the end of the event and not for a state, because locating may end without a new
  // state, as in the second test.
  const localizada = async () => {
    achar();
    await vi.waitFor(() => expect(bloc.emCurso('LocalizarOrigemEvent')).toBe(false));
    return bloc.state;
  };
  return { bloc, localizada };
}

test('a ride begins at the user’s position, even if that has no address', async () => {
  const { latitude, longitude } = aqui;
  // The address expected here reads "-23.5614, -46.6559".
  expect(await preparar().localizada()).toMatchObject({
    origem: { endereco: `${latitude}, ${longitude}`, ponto: { latitude, longitude } },
    destino: { endereco: 'Aeroporto' },
  });
});

test('a position that is found late doesn’t replace the address that people have typed', async () => {
  const { bloc, localizada } = preparar();
  const endereco = 'Rua das Acácias, 210';
  bloc.enviar({ caso: 'SugestaoSelecionadaEvent', ponta: 'origem', endereco });
  // `toEqual` also fails if the `ponto` of the late position were added to the typed address.
  expect((await localizada()).origem).toEqual({ endereco });
});

test('prices are asked for the two ends of the route, and again after a failure', async () => {
  const { backend, ler } = await aparelhoComMapas();
  const origem = { endereco: 'aqui', ponto: aqui };
  // This place has no `ponto`, so the latitude that the last assertion expects for it can't come
  // from here.
  const destino = { endereco: 'Rua das Acácias, 210' };
  const bloc = new EstimativasBloc(ler(QuelvarGoRepository), ler(ConnectivityService), origem, destino);
  const buscar = async () => {
    bloc.enviar({ caso: 'BuscarEstimativasEvent' });
    await vi.waitFor(() => expect(bloc.emCurso('BuscarEstimativasEvent')).toBe(false));
    return bloc.state;
  };
  // The status is 200 even for the failures: what makes a search fail is in the body.
  const responder = (body: object) => backend.fail('GET /api2/go/v1/estimativas', { status: 200, body });
  const oferta = { categoria: 'UBERX', preco: { menor: 12.5, maior: null, moeda: 'BRL' } };
  // An error as plain text, an error as an object, and an offer whose price isn't an object: each
  // must end as a failure without estimates.
  for (const falha of [
    { estimativas: [], erros: ['Fora'] },
    { estimativas: [], erros: [{ codigo: 7, mensagem: 'Fora' }] },
    { estimativas: [{ ...oferta, preco: 'x' }] },
  ]) {
    responder(falha);
    expect(await buscar()).toMatchObject({ caso: 'FalhaAoBuscarEstimativas', estimativas: [] });
  }
  responder({ estimativas: [oferta] });
  expect(await buscar()).toMatchObject({ estimativas: [{ preco: { menor: 12.5 } }] });
  // No response is set for this search, so it gets the four estimates of the test back-end and not
  // the single offer from above.
  const { caso, rota, estimativas } = await buscar();
  expect([caso, estimativas.length, rota?.distance.text]).toEqual(['EstimativasCarregadas', 4, '4,6 km']);
  expect(backend.requests.at(-1)?.query).toMatchObject({
    enderecoOrigem: 'aqui',
    latitudeOrigem: '-23.5614',
    enderecoDestino: destino.endereco,
    latitudeDestino: '-23.5641',
  });
});

test('if both positions are known, prices don’t need the route', async () => {
  const { backend, ler } = await aparelhoComMapas();
  const lugar = { endereco: 'aqui', ponto: aqui };
  const bloc = new EstimativasBloc(ler(QuelvarGoRepository), ler(ConnectivityService), lugar, lugar);
  // The refusal stands in the body of a 200 response. Both places have a `ponto`, so the bloc only
  // reports it and asks for the prices anyway.
  backend.fail('GET /maps/api/directions/json', { status: 200, body: { status: 'REQUEST_DENIED' } });
  bloc.enviar({ caso: 'BuscarEstimativasEvent' });
  await vi.waitFor(() => expect(bloc.state).toMatchObject({ caso: 'EstimativasCarregadas' }));
  expect(bloc.state.rota).toBeUndefined();
  expect(bloc.state.estimativas).toHaveLength(4);
});
