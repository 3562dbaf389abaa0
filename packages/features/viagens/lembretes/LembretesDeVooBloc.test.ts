/*
 * Tests how flight reminders are planned, moved, removed and opened, with real repositories on a
 * test device and a notification service kept in memory. Each test calls preparar, stores a time
 * to leave for the airport with sairAs, and starts the bloc with abrir. Planning runs in the
 * background, so quieto has to be awaited before checking what is scheduled. The map of scheduled
 * reminders belongs to the device and not to the bloc, so it can be filled before the app starts.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { DataHora } from '#/base/DataHora';
import { LicenciadoRepository } from '#/features/autenticacao/dados/LicenciadoRepository';
import { UsuarioRepository } from '#/features/autenticacao/dados/UsuarioRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { trajetoDeCasa } from '#/features/viagens/testes/trajetoDeCasa';
import { UsuarioLogado } from '#/models/usuarios';
import type { CliqueEmNotificacao, NotificacaoLocal } from '#/platform/notificacoesLocais.tipos';
import { formatarHora } from '#/ui/formatadores';
import { pedidos as pedidosDoBackend } from '../../../../backend/dados/pedidos';
import { LembretesDeVooBloc } from './LembretesDeVooBloc';

// The test brings notifications of its own; this keeps the real ones from being loaded.
vi.mock('#/platform/notificacoesLocais', () => ({}));

// The clocks at the airport.
beforeEach(() => void vi.stubEnv('TZ', 'America/Sao_Paulo'));

const ANA = new UsuarioLogado({ id: 7, nome: 'Ana' });
/** A flight in ten hours from São Paulo, where Ana lives. */
const PEDIDO = 501;
/**
 * The flight's id within that order. Its reminder has the negated id, -5010.
 */
const VOO = 5010;

async function preparar() {
  const { ler, backend } = await aparelhoDeTeste('ana');
  const pedidos = ler(PedidoRepository);
  await pedidos.sincronizar(ANA);
  const usuario = await ler(UsuarioRepository).consultarPeloId(ANA.id);
  const licenciado = await ler(LicenciadoRepository).consultarLicenciadoDoServidor();
  // A logged-in user whose state stays fixed: listeners are accepted but never called.
  const pessoa = {
    state: { caso: 'carregado', statusAutenticacao: 'autenticado', usuario, licenciado },
    ouvir: () => () => {},
  } as const;

  // What the phone has scheduled, by id. Scheduling an id again replaces its entry, while the mock
  // below still counts every call.
  const agendadas = new Map<number, { readonly quando: DataHora | undefined; readonly payload: string }>();
  const agendar = vi.fn(async ({ id, payload }: NotificacaoLocal, quando?: DataHora) => {
    agendadas.set(id, { quando, payload });
  });
  // Does nothing until the bloc has registered its listener.
  let tocar = (_: CliqueEmNotificacao) => {};
  /** Starts the app anew. */
  const abrir = async () => {
    const bloc = new LembretesDeVooBloc(pedidos, pessoa, {
      agendarNotificacaoLocal: agendar,
      // Gives only ids and empty titles, so the bloc can't learn from here when a reminder is due.
      pendentes: async () => [...agendadas.keys()].map((id) => ({ id, titulo: '' })),
      cancelarNotificacao: async (id) => void agendadas.delete(id),
      ouvirToques(ouvinte) {
        tocar = ouvinte;
        return () => {};
      },
    });
    bloc.enviar({ caso: 'PlanejarLembretesEvent' });
    await quieto(bloc);
    return bloc;
  };
  // Retries until neither planning nor the handling of a tap is running.
  const quieto = (bloc: LembretesDeVooBloc) =>
    vi.waitFor(() => expect(bloc.emCurso('PlanejarLembretesEvent', 'LembreteTocadoEvent')).toBe(false));

  // Tests change this very object, and the app hears of it with recarregarPedido.
  const doBackend = backend.dados.ler(pedidosDoBackend).find(({ id }) => id === PEDIDO);
  const partida = doBackend?.reservas[0]?.itens[0]?.dataInicio as DataHora;
  // Reads the order anew and stores a way to the airport that begins at this time. Only the time
  // of day is passed on, not the date.
  const sairAs = async (saida: DataHora) =>
    pedidos.atualizarServicoAereo(await pedidos.consultarPedidoPorId(PEDIDO), VOO, {
      calculoDeTrajeto: trajetoDeCasa(formatarHora(saida)),
    });
  const tocarNo = (payload: string, actionId?: string) => tocar({ payload, actionId });
  return { pedidos, doBackend, partida, agendadas, agendar, abrir, quieto, sairAs, tocarNo };
}

test('the reminder changes with the trip: another way to the airport, another time, a cancelled booking', async () => {
  const { pedidos, doBackend, partida, agendadas, agendar, abrir, quieto, sairAs } = await preparar();
  const bloc = await abrir();
  // No way to the airport has been stored yet, so there is no time to remind of.
  expect(agendadas.size).toBe(0);

  const quandos = () => [...agendadas].map(([id, { quando }]) => [id, quando?.local]);
  await sairAs(partida.mais({ horas: -2 }));
  await quieto(bloc);
  // Ten minutes before leaving: for a flight at 18:00 and leaving at 16:00, the reminder is due at
  // 15:50.
  expect(quandos()).toEqual([[-VOO, partida.mais({ horas: -2, minutos: -10 })]]);
  await sairAs(partida.mais({ horas: -3 }));
  await quieto(bloc);
  expect(quandos()).toEqual([[-VOO, partida.mais({ horas: -3, minutos: -10 })]]);
  await pedidos.recarregarPedido(PEDIDO);
  await quieto(bloc);
  // Loading the order again changed nothing about the time, so there are still just the two calls
  // from above.
  expect(agendar).toHaveBeenCalledTimes(2);

  // The chosen booking may be an object of its own, so it is cancelled along with those in the
  // list. If it is missing, the change goes to a throwaway object.
  for (const reserva of [...(doBackend?.reservas ?? []), doBackend?.reservaEscolhida]) {
    Object.assign(reserva ?? {}, { status: 'Cancelada' });
  }
  await pedidos.recarregarPedido(PEDIDO);
  await quieto(bloc);
  expect(agendadas.size).toBe(0);
});

test('if another booking is chosen, nobody is reminded of the flight that was chosen before', async () => {
  const { pedidos, doBackend, partida, agendadas, abrir, quieto, sairAs } = await preparar();
  await sairAs(partida.mais({ horas: -2 }));
  const bloc = await abrir();
  expect(agendadas.size).toBe(1);
  const [antes] = doBackend?.reservas ?? [];
  // The same booking with other flight ids: 5010 becomes 5015.
  const outra = { ...antes, indice: 1, itens: antes?.itens.map((voo) => ({ ...voo, id: voo.id + 5 })) };
  Object.assign(doBackend ?? {}, { reservas: [antes, outra], reservaEscolhida: outra });
  await pedidos.recarregarPedido(PEDIDO);
  await quieto(bloc);
  // The reminder of flight 5010 is gone, and none was planned for 5015.
  expect(agendadas.size).toBe(0);
});

test('people who fly home need not open the app there to be reminded at the right time', async () => {
  const { partida, agendadas, agendar, abrir, quieto, sairAs } = await preparar();
  await sairAs(partida.mais({ horas: -2 }));
  // The clocks in Manaus are an hour behind São Paulo, so a time read with the phone's zone would
  // be an hour off.
  vi.stubEnv('TZ', 'America/Manaus');
  const bloc = await abrir();
  vi.stubEnv('TZ', 'America/Sao_Paulo');
  expect(agendadas.get(-VOO)?.quando?.local).toEqual(partida.mais({ horas: -2, minutos: -10 }));
  bloc.enviar({ caso: 'PlanejarLembretesEvent' });
  await quieto(bloc);
  // Planning again after the change of zone finds the same time and leaves the reminder alone.
  expect(agendar).toHaveBeenCalledOnce();
});

test('people who allow exact alarms while the reminders are planned get them at the exact time', async () => {
  const { partida, agendar, abrir, quieto, sairAs } = await preparar();
  await sairAs(partida.mais({ horas: -2 }));
  let exato = false;
  const exatos: boolean[] = [];
  // Notes whether exact alarms were allowed at each call. It no longer fills the map, so the phone
  // reports nothing as pending in this test.
  agendar.mockImplementation(async () => void exatos.push(exato));
  const bloc = await abrir();
  bloc.enviar({ caso: 'PlanejarLembretesEvent' });
  // Changes between two events with nothing awaited, so the permission arrives while the planning
  // sent before may still be under way.
  exato = true;
  bloc.enviar({ caso: 'RefazerLembretesEvent' });
  await quieto(bloc);
  bloc.enviar({ caso: 'PlanejarLembretesEvent' });
  await quieto(bloc);
  // The first call comes from opening the app, the second after the permission. The last planning
  // adds none.
  expect(exatos).toEqual([false, true]);
});

test('a tap opens the trip as it is now; a logout removes the reminders', async () => {
  const { partida, agendadas, abrir, quieto, sairAs, tocarNo } = await preparar();
  await sairAs(partida.mais({ horas: -2 }));
  const bloc = await abrir();
  const payload = agendadas.get(-VOO)?.payload ?? '';
  // Only the third action asks for the way to the airport. The count in vez rises with each tap,
  // so that opening the same trip again is still a change.
  for (const [vez, actionId, irParaAeroporto] of [
    [1, undefined, false],
    [2, 'verVoo', false],
    [3, 'irParaAeroporto', true],
  ] as const) {
    tocarNo(payload, actionId);
    await quieto(bloc);
    expect(bloc.state.aberto).toMatchObject({
      pedido: { id: PEDIDO },
      servico: { id: VOO },
      irParaAeroporto,
      vez,
    });
  }
  bloc.fechar();
  // Closing the bloc doesn't wait for the removal, so the test has to.
  await vi.waitFor(() => expect(agendadas.size).toBe(0));
});

test('if a trip was moved while the app was closed, the reminder has the new time, even if that is late', async () => {
  const { partida, agendadas, agendar, abrir, sairAs } = await preparar();
  agendadas.set(-VOO, { quando: partida, payload: '' });
  // The flight leaves in ten hours, so this means leaving eight minutes from now. The reminder was
  // due two minutes ago, but the older one is still pending and has to be replaced.
  await sairAs(partida.mais({ horas: -10, minutos: 8 }));
  await abrir();
  expect(agendar).toHaveBeenCalledOnce();
});

test('people who open the app from a reminder aren’t reminded again', async () => {
  const { partida, agendar, abrir, quieto, sairAs } = await preparar();
  // Ten hours before the flight is now, so this is a time that many minutes from now.
  const daquiA = (minutos: number) => partida.mais({ horas: -10, minutos });
  await sairAs(daquiA(8));
  const bloc = await abrir();
  // This reminder was due two minutes ago as well, but none is pending: it counts as already
  // shown.
  expect(agendar).not.toHaveBeenCalled();
  // The app has just heard of this departure, so the reminder comes late.
  await sairAs(daquiA(6));
  await quieto(bloc);
  expect(agendar).toHaveBeenCalledOnce();
  await sairAs(daquiA(6));
  await quieto(bloc);
  // The same departure stored a second time is no news.
  expect(agendar).toHaveBeenCalledOnce();
});
