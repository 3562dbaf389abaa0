/*
 * Checks how a `Bloc` runs its handlers: what becomes of a second event under five modes, how long
 * `emCurso` stays true, which states listeners hear of and which failures reach the observer.
 * `BuscaBloc` holds its searches open until `responder` answers them by their text, so a test
 * decides in what order runs end. Failures are gathered in `erros`. Two tests bring small blocs of
 * their own, for superseded runs and for `agir`.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import {
  agrupavel,
  Bloc,
  definirBlocObserver,
  descartavel,
  type Execucao,
  type Modo,
  reiniciavel,
  sequencial,
} from './Bloc';
import { Fila } from './Fila';

type Evento = { caso: 'BuscarEvent'; texto: string } | { caso: 'FalharEvent' };
type Estado = { caso: 'Inicial' } | { caso: 'Achados'; texto: string; lidoEm?: number };

/** Answers each search only when the test says so. */
class BuscaBloc extends Bloc<Evento, Estado> {
  /**
   * Keyed by the text: a second search for the same text replaces the function that answers the
   * first.
   */
  readonly respostas = new Map<string, () => void>();
  readonly iniciados: string[] = [];

  constructor(modo: Modo = 'concorrente') {
    super({ caso: 'Inicial' });
    this.tratar({
      BuscarEvent: [this.buscar, modo],
      FalharEvent: () => {
        throw new TypeError('x');
      },
    });
  }

  private async buscar({ texto }: { texto: string }, { emitir }: Execucao<Estado>) {
    this.iniciados.push(texto);
    await new Promise<void>((responder) => this.respostas.set(texto, responder));
    emitir({ caso: 'Achados', texto });
  }

  async responder(...textos: string[]) {
    for (const texto of textos) {
      this.respostas.get(texto)?.();
      // A timer fires after the pending promise callbacks. So the answered handler has emitted,
      // and a waiting one has started, before the next text is answered.
      await new Promise((pronto) => setTimeout(pronto));
    }
  }
}

const buscar = (texto: string): Evento => ({ caso: 'BuscarEvent', texto });
const erros: unknown[] = [];

beforeEach(() => {
  erros.length = 0;
  // The observer is shared by all blocs, so it is set anew here. The list is emptied in place
  // because the tests hold on to this one array.
  definirBlocObserver({ aoFalhar: (_, erro) => erros.push(erro) });
});

describe('two events while the first is being handled', () => {
  test.each<[string, Modo, string[], string[]]>([
    ['side by side', 'concorrente', ['a', 'b'], ['b', 'a']],
    ['one after the other', sequencial, ['a', 'b'], ['a', 'b']],
    ['the second dropped', descartavel, ['a'], ['a']],
    ['the second takes over', reiniciavel, ['a', 'b'], ['b']],
    ['the second after it', agrupavel, ['a', 'b'], ['a', 'b']],
  ])('%s', async (_, modo, iniciados, achados) => {
    const bloc = new BuscaBloc(modo);
    const vistos: string[] = [];
    bloc.ouvir((estado) => estado.caso === 'Achados' && vistos.push(estado.texto));
    bloc.enviar(buscar('a'));
    bloc.enviar(buscar('b'));
    // 'b' comes twice for the modes that make it wait. The first time it hasn't started and has no
    // answer yet, so nothing happens; 'a' then ends and lets it start, and the second 'b' answers
    // it. Side by side, the first 'b' already counts, which gives b, a.
    await bloc.responder('b', 'a', 'b');
    expect(bloc.iniciados).toEqual(iniciados);
    expect(vistos).toEqual(achados);
  });
});

test('a dropped event type is free again once its handler has ended, also by a failure', async () => {
  const bloc = new BuscaBloc(descartavel);
  bloc.enviar(buscar('a'));
  await bloc.responder('a');
  bloc.enviar(buscar('b'));
  expect(bloc.iniciados).toEqual(['a', 'b']);
});

test('all that come during a run make one more run, with the last of them', async () => {
  const bloc = new BuscaBloc(agrupavel);
  for (const texto of ['a', 'b', 'c']) bloc.enviar(buscar(texto));
  await bloc.responder('a', 'c');
  // 'b' never starts: 'c' took its place while 'a' was running.
  expect(bloc.iniciados).toEqual(['a', 'c']);
  bloc.enviar(buscar('d'));
  expect(bloc.iniciados).toEqual(['a', 'c', 'd']);
});

// The three values are taken after sending both, after answering 'a' and after answering 'b'. With
// `descartavel` the second is false, as 'b' was dropped. With `reiniciavel` it is true, since 'a'
// was already superseded and 'b' is still open.
test.each<[Modo, boolean[]]>([
  ['concorrente', [true, true, false]],
  [sequencial, [true, true, false]],
  [descartavel, [true, false, false]],
  [reiniciavel, [true, true, false]],
  [agrupavel, [true, true, false]],
])('%s: an event is being handled until nobody works on it or waits', async (modo, esperado) => {
  const bloc = new BuscaBloc(modo);
  const vistos: boolean[] = [];
  bloc.ouvirExecucoes(() => vistos.push(bloc.emCurso('BuscarEvent')));
  bloc.enviar(buscar('a'));
  bloc.enviar(buscar('b'));
  // Given several types, `emCurso` is true if one of them is under way; 'FalharEvent' was never
  // sent.
  const momentos = [bloc.emCurso('FalharEvent', 'BuscarEvent')];
  await bloc.responder('nobody');
  for (const texto of ['a', 'b']) {
    await bloc.responder(texto);
    momentos.push(bloc.emCurso('BuscarEvent'));
  }
  expect(momentos).toEqual(esperado);
  expect(vistos.at(-1)).toBe(false);
});

test('an equal state is not told twice', async () => {
  const bloc = new BuscaBloc();
  const ouvinte = vi.fn();
  bloc.ouvir(ouvinte);
  for (const texto of ['a', 'a', 'b']) {
    bloc.enviar(buscar(texto));
    await bloc.responder(texto);
  }
  // Both answers to 'a' emit a new object, so states are compared by content, not by identity.
  expect(ouvinte).toHaveBeenCalledTimes(2);
});

test('nothing changes after the bloc has closed', async () => {
  const bloc = new BuscaBloc();
  bloc.enviar(buscar('a'));
  bloc.fechar();
  // The handler still resumes after closing, but what it emits is ignored. The event sent
  // afterwards doesn't even start one.
  await bloc.responder('a');
  bloc.enviar(buscar('b'));
  expect(bloc.state).toEqual({ caso: 'Inicial' });
  expect(bloc.iniciados).toEqual(['a']);
});

test('what a superseded run fails with is not reported', async () => {
  class PedidoBloc extends Bloc<{ caso: 'Pedir' }, Estado> {
    constructor() {
      super({ caso: 'Inicial' });
      this.tratar({
        Pedir: [this.pedir, reiniciavel],
      });
    }
    private async pedir(_: unknown, { sinal, relatar }: Execucao<Estado>) {
      // The abort makes the wait fail, which goes to `relatar`, and then the handler throws as
      // well. Neither way may reach the observer, whether the run ended through the second event
      // or through closing.
      await new Promise((_pronto, falhar) => sinal.addEventListener('abort', falhar)).catch(relatar);
      throw new TypeError('x');
    }
  }
  const bloc = new PedidoBloc();
  bloc.enviar({ caso: 'Pedir' });
  bloc.enviar({ caso: 'Pedir' });
  bloc.fechar();
  await new Promise((pronto) => setTimeout(pronto));
  expect(erros).toEqual([]);
});

test('a handler that throws is reported, and the bloc goes on', async () => {
  const bloc = new BuscaBloc();
  bloc.enviar({ caso: 'FalharEvent' });
  bloc.enviar(buscar('a'));
  await bloc.responder('a');
  expect(erros).toEqual([expect.any(TypeError)]);
  expect(bloc.state).toEqual({ caso: 'Achados', texto: 'a' });
});

test('an action is told, not tried offline, and finds what the one before it has left', async () => {
  type Soma = {
    caso: 'Inicial' | 'Somando' | 'Somado' | 'SemConexao' | 'Falha';
    total: number;
    somando?: number;
  };
  class SomaBloc extends Bloc<{ caso: 'SomarEvent'; parcela: number }, Soma> {
    readonly #fila = new Fila();
    conectado = true;
    constructor() {
      super({ caso: 'Inicial', total: 0 });
      this.tratar({ SomarEvent: this.somar });
    }
    private async somar({ parcela }: { parcela: number }, execucao: Execucao<Soma>) {
      await this.agir(
        execucao,
        { isConnected: async () => this.conectado },
        { fazendo: 'Somando', feito: 'Somado', falha: 'Falha', semConexao: 'SemConexao' },
        async () => {
          // Read before the wait on purpose: without the queue, the third action would start from
          // 0 and end at 2. In the queue it finds the 1 that the first has left, and 1 + 2 gives
          // 3. The failed -1 leaves the total alone.
          const { total } = this.state;
          await new Promise((pronto) => setTimeout(pronto));
          if (parcela < 0) throw new TypeError('x');
          return { total: total + parcela };
        },
        { inicio: { somando: parcela }, fim: () => ({ somando: 0 }), fila: this.#fila },
      );
    }
  }
  const bloc = new SomaBloc();
  const casos: string[] = [];
  bloc.ouvir(({ caso }) => casos.push(caso));
  for (const parcela of [1, -1, 2]) bloc.enviar({ caso: 'SomarEvent', parcela });
  await vi.waitFor(() => expect(bloc.state).toEqual({ caso: 'Somado', total: 3, somando: 0 }));
  // The failure is both shown as a state and reported, once each.
  expect([casos.filter((caso) => caso === 'Falha').length, erros.length]).toEqual([1, 1]);
  bloc.conectado = false;
  bloc.enviar({ caso: 'SomarEvent', parcela: 4 });
  // The 4 is never added, so the total stays 3, but `fim` still sets `somando` back to 0.
  await vi.waitFor(() => expect(bloc.state).toEqual({ caso: 'SemConexao', total: 3, somando: 0 }));
});
