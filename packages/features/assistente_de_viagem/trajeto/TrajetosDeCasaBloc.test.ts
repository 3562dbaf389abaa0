/*
 * Runs the bloc with the repositories of a test device, whose back-end records each request, and
 * checks which flights get a way, with which minutes and from which place. `preparar` loads the
 * user and synchronises the orders before it builds the bloc, because the bloc goes through the
 * orders that the repository holds. The tests then send events through `enviar`, which waits for
 * the calculations to end, and read the outcome from the flights, the bloc's state or the recorded
 * requests.
 */
import { expect, test, vi } from 'vitest';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { CalculoDeTrajetoRepository } from '#/features/assistente_de_viagem/dados/CalculoDeTrajetoRepository';
import { LicenciadoRepository } from '#/features/autenticacao/dados/LicenciadoRepository';
import { UsuarioRepository } from '#/features/autenticacao/dados/UsuarioRepository';
import type { UsuarioState } from '#/features/autenticacao/usuario/UsuarioBloc';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { servicoDoPedidoPorId } from '#/features/viagens/dados/regrasDoPedido';
import type { ServicoAereo } from '#/models/segmentos';
import { Endereco, type Usuario } from '#/models/usuarios';
import { pessoaPorId } from '../../../../backend/dados/pessoas';
import { horarioDeSaidaDeCasa } from './regrasDoTrajeto';
import { TrajetosDeCasaBloc } from './TrajetosDeCasaBloc';

const ANA = 7;
/** Ana's flights: from São Paulo, where she lives, to Brasília; on from there; and home again days later. */
const [IDA, ESCALA, VOLTA] = [
  { idPedido: 501, idSegmento: 5010 },
  { idPedido: 501, idSegmento: 5011 },
  { idPedido: 502, idSegmento: 5020 },
];
const ROTA = 'GET /api/core.1/CalculoTrajetoResidenciaParaEmbarque/*';

async function preparar(mudancas: Parameters<Usuario['copyWith']>[0] = {}) {
  const { ler, backend, mudarRede } = await aparelhoDeTeste('ana');
  const pedidos = ler(PedidoRepository);
  const usuario = (await ler(UsuarioRepository).consultarPeloId(ANA)).copyWith(mudancas);
  await pedidos.sincronizar(usuario);
  const licenciado = await ler(LicenciadoRepository).consultarLicenciadoDoServidor();
  const antes: UsuarioState = { caso: 'carregado', statusAutenticacao: 'autenticado', usuario, licenciado };
  // The bloc registers its listener while it is constructed. It is kept here so that `mudarDeCasa`
  // can call it later.
  let ouvinte: (novo: UsuarioState, anterior: UsuarioState) => void = () => {};
  // Takes the place of the `UsuarioBloc`. The bloc reads `state` anew at each use, so replacing
  // that property is enough to change the user.
  const pessoa = {
    state: antes,
    ouvir: (novo: typeof ouvinte) => {
      ouvinte = novo;
      // The bloc hands this function to `aoFechar`, so there must be one even though it has
      // nothing to undo.
      return () => {};
    },
  };
  const bloc = new TrajetosDeCasaBloc(
    ler(CalculoDeTrajetoRepository),
    pedidos,
    pessoa,
    ler(ConnectivityService),
  );
  const enviar = async (evento: Parameters<typeof bloc.enviar>[0]) => {
    bloc.enviar(evento);
    // Waits until neither calculating event is under way, so that tests can read flights right
    // after `enviar`. `MudarDeCasaEvent` isn't waited for.
    await vi.waitFor(
      () => expect(bloc.emCurso('SincronizarCalculosDeTrajetoEvent', 'CalcularTrajetoEvent')).toBe(false),
      4000,
    );
  };
  const voo = async ({ idPedido, idSegmento }: typeof IDA) =>
    servicoDoPedidoPorId(await pedidos.consultarPedidoPorId(idPedido), idSegmento) as ServicoAereo;
  const pedidas = () => backend.requests.filter(({ path }) => path.includes('CalculoTrajeto'));
  const mudarDeCasa = (enderecoResidencia: Endereco) => {
    // The state has to change before the listener runs: the bloc takes the old home from the
    // listener's arguments, but the new city from `state`.
    pessoa.state = { ...antes, usuario: usuario.copyWith({ enderecoResidencia }) };
    ouvinte(pessoa.state, antes);
  };
  return { bloc, enviar, voo, pedidas, backend, mudarRede, mudarDeCasa };
}

test('each flight in the future gets the way from or to home; if one has none, the others still do', async () => {
  const { enviar, voo, pedidas, backend } = await preparar();
  backend.fail(ROTA, { status: 500 });
  await enviar({ caso: 'SincronizarCalculosDeTrajetoEvent' });
  // The second round has to fill in what the failure in the first one left without a way.
  await enviar({ caso: 'SincronizarCalculosDeTrajetoEvent' });
  const ida = await voo(IDA);
  expect(ida.calculoDeTrajeto).toMatchObject({ segmentoViagemIda: true, antecedencia: 120 });
  // 120 minutes before departure is when people want to be at the airport. They have to leave home
  // earlier still, since the way takes time.
  expect(horarioDeSaidaDeCasa(ida)?.comparar(ida.dataInicio.mais({ minutos: -120 }))).toBeLessThan(0);
  expect((await voo(VOLTA)).calculoDeTrajeto).toMatchObject({ segmentoViagemIda: false });
  // This flight leaves from Brasília, not from Ana's city, so it has no way from home. The bloc
  // passes over it and still gets to VOLTA.
  expect((await voo(ESCALA)).calculoDeTrajeto).toBeUndefined();
  // No way is calculated for past flights.
  expect(pedidas().every(({ path }) => !path.endsWith('/510'))).toBe(true);
});

test('90 minutes that people choose prevail over calculations under way, and stay in all later ones', async () => {
  const { bloc, enviar, voo, backend } = await preparar();
  backend.delay(ROTA, 30);
  // Sent without waiting. With the slowed answers, the choice of 90 minutes arrives while this
  // round is still calculating.
  bloc.enviar({ caso: 'SincronizarCalculosDeTrajetoEvent' });
  await enviar({ caso: 'CalcularTrajetoEvent', ...IDA, antecedencia: 90 });
  expect((await voo(IDA)).calculoDeTrajeto?.antecedencia).toBe(90);
  // A later round names no minutes of its own, so the 90 must come from what was kept for the
  // flight.
  await enviar({ caso: 'SincronizarCalculosDeTrajetoEvent' });
  expect((await voo(IDA)).calculoDeTrajeto?.antecedencia).toBe(90);
});

test('a place that was chosen in another city stays with its flight; in their own city, people leave from their present home', async () => {
  const { enviar, voo, pedidas } = await preparar({ enderecoResidencia: undefined });
  await enviar({ caso: 'CalcularTrajetoEvent', ...IDA, placeIdOrigem: 'lugar-acacias' });
  await enviar({ caso: 'CalcularTrajetoEvent', ...IDA, antecedencia: 45 });
  // The second event names just the minutes. The place in its request is the one kept from the
  // first event.
  expect(pedidas().at(-1)?.query).toEqual({
    idsegmento: '5010',
    antecedencia: '45',
    placeIdOrigem: 'lugar-acacias',
  });
  expect((await voo(IDA)).calculoDeTrajeto).toMatchObject({ antecedencia: 45 });

  const deCasa = await preparar();
  await deCasa.enviar({ caso: 'CalcularTrajetoEvent', ...IDA, antecedencia: 45 });
  await deCasa.enviar({ caso: 'CalcularTrajetoEvent', ...IDA, antecedencia: 50 });
  // With a home in the flight's city no place is sent, not even after an earlier calculation, so
  // the old origin can't stick to the flight.
  expect(deCasa.pedidas().at(-1)?.query).toEqual({ idsegmento: '5010', antecedencia: '50' });
});

test('after a move to another city, the way doesn’t begin at the old home any more, and people can choose a place', async () => {
  const { enviar, voo, pedidas, backend, mudarDeCasa } = await preparar();
  await enviar({ caso: 'SincronizarCalculosDeTrajetoEvent' });
  expect((await voo(IDA)).calculoDeTrajeto).toBeDefined();
  // The back-end has its own record of the home. It changes along with the app's state, to the
  // same place id.
  pessoaPorId(backend.dados)(ANA).placeIdResidencia = 'lugar-novo';
  mudarDeCasa(new Endereco({ enderecoCompleto: 'Recife', placeId: 'lugar-novo', cidade: 'Recife' }));
  // `enviar` isn't used for the move, so this polls until the way from the old home is gone.
  await vi.waitFor(async () => expect((await voo(IDA)).calculoDeTrajeto).toBeUndefined());
  expect((await voo(VOLTA)).calculoDeTrajeto).toBeUndefined();
  // The old home must not be sent as if people had chosen it as their place of origin.
  expect(pedidas().every(({ query }) => query['placeIdOrigem'] === undefined)).toBe(true);
});

test('offline or without an answer the former way stays, and people get a message', async () => {
  const { bloc, enviar, voo, backend, mudarRede } = await preparar();
  await enviar({ caso: 'CalcularTrajetoEvent', ...IDA, antecedencia: 90 });
  backend.fail(ROTA, { status: 500 });
  await enviar({ caso: 'CalcularTrajetoEvent', ...IDA, antecedencia: 30 });
  expect(bloc.state.caso).toBe('FalhaAoCalcularTrajeto');
  mudarRede('nenhuma');
  await enviar({ caso: 'CalcularTrajetoEvent', ...IDA, antecedencia: 30 });
  expect(bloc.state.caso).toBe('TrajetoSemConexao');
  // Both failed attempts asked for 30 minutes. The flight keeps the 90 of the last calculation
  // that succeeded.
  expect((await voo(IDA)).calculoDeTrajeto?.antecedencia).toBe(90);
});

test('nothing is calculated for agencies, which look after other people’s trips', async () => {
  const { enviar, pedidas } = await preparar({ usuarioAgencia: true });
  await enviar({ caso: 'SincronizarCalculosDeTrajetoEvent' });
  // For an agency `usaTrajetoDeCasa` is false, so the bloc returns before it looks at the orders
  // and no request goes out.
  expect(pedidas()).toEqual([]);
});
