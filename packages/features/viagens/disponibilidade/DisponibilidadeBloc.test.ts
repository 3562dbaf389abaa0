/*
 * Tests the flight search from its event to its final state, with a test device and a back-end
 * whose answers can be delayed, failed or held back. `preparar` builds a new device for each test
 * and returns helpers that share its storage, so a second search can find what the first one
 * stored. Some tests look at the state while the engine is still busy, others only at the end, and
 * several count the requests that went out.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { textoParaLog } from '#/base/textoParaLog';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { SILENCIO } from '#/core/http/silencio';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import type { AeroportoDisponibilidade, BuscaDeVoos } from '#/models/disponibilidade';
import { DisponibilidadeBloc } from './DisponibilidadeBloc';
import { AeroportosDisponibilidadeRepository } from './dados/AeroportosDisponibilidadeRepository';
import { TrechosRepository } from './dados/TrechosRepository';

/**
 * The key under which the back-end is told how to answer the engine's requests.
 */
const MOTOR = 'POST /1.21/ReservaAereo.asmx';
const dataIda = DataHora.de(2030, 12, 30);
/**
 * Also used as a departure day, where a test needs a search other than the usual one.
 */
const dataVolta = DataHora.de(2031, 1, 4);

/** Ana searches for flights from São Paulo to Recife. */
async function preparar() {
  const aparelho = await aparelhoDeTeste('ana');
  const { ler, backend } = aparelho;
  const aeroportos = ler(AeroportosDisponibilidadeRepository);
  // The cast leaves out the case of an empty result: both codes must be known to the test
  // back-end. These searches also put the airports on the device, which the last test builds on.
  const achar = async (codigo: string) =>
    (await aeroportos.buscarAeroportos(codigo))[0] as AeroportoDisponibilidade;
  const [origem, destino] = [await achar('GRU'), await achar('REC')];
  // Returns while the search is still running, so that a test can look at states in between.
  // `busca` replaces single values of the usual one-way search.
  const abrir = (busca: Partial<BuscaDeVoos> = {}) => {
    const com = { trechos: ler(TrechosRepository), conexao: ler(ConnectivityService), idUsuario: 7 };
    const bloc = new DisponibilidadeBloc(com, { origem, destino, dataIda, ...busca });
    bloc.enviar({ caso: 'ConsultarTrechosEvent' });
    return bloc;
  };
  const consultar = async (busca?: Partial<BuscaDeVoos>) => {
    const bloc = abrir(busca);
    // The state is read only when the event is no longer being handled; before that, it could be
    // one of the states in between.
    await vi.waitFor(() => expect(bloc.emCurso('ConsultarTrechosEvent')).toBe(false));
    return bloc.state;
  };
  const consultas = () => backend.requests.filter(({ path }) => path.endsWith('/ReservaAereo.asmx'));
  return { ...aparelho, aeroportos, abrir, consultar, consultas };
}

test('the engine gets the login that it accepts; what it has found is there at once the next time', async () => {
  const { abrir, consultar, backend } = await preparar();
  expect(await consultar({ dataVolta })).toMatchObject({
    caso: 'TrechosDoServidorCarregados',
    trechos: [{ roundTrip: true }, { roundTrip: true }],
  });
  // Slows the second search down, so that there is time to see the stored flights before the
  // engine answers.
  backend.delay(MOTOR, 200);
  const bloc = abrir({ dataVolta });
  await vi.waitFor(() => expect(bloc.state.caso).toBe('BuscandoTrechosNoServidor'));
  // The two flights of the first search, although the engine hasn't answered yet.
  expect(bloc.state.trechos).toHaveLength(2);
  bloc.fechar();
});

test('earlier flights stay if the search fails, also on the device; no state contains the engine’s logins', async () => {
  const { consultar, backend, mudarRede } = await preparar();
  const { trechos } = await consultar();
  backend.fail(MOTOR, { status: 500, body: '<soap:Envelope/>' });
  const falha = await consultar();
  // toEqual compares the whole state, so a login in an additional field would be noticed here too.
  expect(falha).toEqual({ caso: 'FalhaAoBuscarTrechosNoServidor', trechos });
  expect(textoParaLog(falha)).not.toContain('tamarindo');
  mudarRede('nenhuma');
  // The flights are still there after the failure and without a network, so the failed search
  // hasn't removed them.
  expect(await consultar()).toEqual({ caso: 'DisponibilidadeSemConexao', trechos });
  // A search for another day has no stored flights.
  expect((await consultar({ dataIda: dataVolta })).trechos).toEqual([]);
});

test('what the engine refuses counts for every company; after a failed request the next company is tried', async () => {
  const { consultar, consultas, backend } = await preparar();
  const acesso = 'GET /api.travel/api/DadosDisponibilidadeReservar/Mobile';
  const empresa = (codBKO: string) => ({ id: 1, idEmpresa: 41, codBKO });
  // Two companies, so that there is a second one to try. The password contains characters that XML
  // must escape, as in the engine's SOAP requests.
  const body = {
    serviceUsers: [{ id: 2, userName: 'tamarindo.mobile', password: 'Céu <azul> & "calmo"', reference: 1 }],
    codigosBKOEmpresa: [empresa('DESCONHECIDA'), empresa('TAMENG')],
  };
  backend.fail(acesso, { status: 200, body });
  expect(await consultar()).toMatchObject({ caso: 'FalhaAoBuscarTrechosNoServidor' });
  // One request for two companies: after the refusal, the second wasn't tried.
  expect(consultas()).toHaveLength(1);

  // Set again, since a prepared answer serves one request only.
  backend.fail(acesso, { status: 200, body });
  backend.fail(MOTOR, { status: 502, body: '<html/>' });
  expect(await consultar()).toMatchObject({ caso: 'TrechosDoServidorCarregados' });
  // One request from the first search and two from this one: the first of them fails with 502, the
  // second brings the flights.
  expect(consultas()).toHaveLength(3);
});

test('a search may take the engine minutes', async () => {
  const { abrir, consultas, backend } = await preparar();
  // Only these two timers are replaced, and only after the preparation, which still runs on real
  // time.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  backend.hold(MOTOR);
  const bloc = abrir();
  // Registered and not called at the end, so that the bloc is closed even if an expectation fails.
  onTestFinished(() => bloc.fechar());
  await vi.waitFor(() => expect(consultas()).toHaveLength(1));
  // Stops one second before the limit for a silent server: until then, the search must go on
  // waiting.
  await vi.advanceTimersByTimeAsync(SILENCIO.consulta - 1000);
  expect(bloc.state.caso).toBe('BuscandoTrechosNoServidor');
});

test('a search that people have left stores nothing', async () => {
  const { abrir, consultar, consultas, backend, mudarRede } = await preparar();
  backend.delay(MOTOR, 100);
  const deixada = abrir({ dataIda: dataVolta });
  await vi.waitFor(() => expect(deixada.state.caso).toBe('BuscandoTrechosNoServidor'));
  // The request has to be on its way before the bloc is closed. Otherwise there would be no late
  // answer to ignore.
  await vi.waitFor(() => expect(consultas()).toHaveLength(1));
  deixada.fechar();
  const { trechos } = await consultar();
  // Longer than the delay of 100 ms, so the answer to the abandoned search has had time to arrive.
  await new Promise((pronto) => setTimeout(pronto, 150));
  mudarRede('nenhuma');
  // Without a network the flights come from the device, and they must be just those of the
  // completed search.
  expect((await consultar()).trechos).toEqual(trechos);
  expect(trechos).toHaveLength(1);
});

test('airports that were found once are then found on the device', async () => {
  const { aeroportos } = await preparar();
  const codigos = async (texto: string) =>
    (await aeroportos.consultarDoStorage(texto)).map(({ codAeroporto }) => codAeroporto);
  // An empty text finds both airports that `preparar` searched for.
  expect(await codigos('')).toEqual(['GRU', 'REC']);
  // Typed without the tilde of "São", and still found.
  expect(await codigos('sao paulo')).toEqual(['GRU']);
});
