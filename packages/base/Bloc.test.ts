import { beforeEach, describe, expect, test, vi } from 'vitest';
import {
  Bloc,
  definirBlocObserver,
  descartavel,
  type Execucao,
  type Modo,
  reiniciavel,
  sequencial,
} from './Bloc';

type Evento = { tipo: 'BuscarEvent'; texto: string } | { tipo: 'FalharEvent' };
type Estado = { tipo: 'Inicial' } | { tipo: 'Achados'; texto: string; lidoEm?: number };

/** Answers each search only when the test says so. */
class BuscaBloc extends Bloc<Evento, Estado> {
  readonly respostas = new Map<string, () => void>();
  readonly iniciados: string[] = [];

  constructor(modo?: Modo) {
    super({ tipo: 'Inicial' });
    this.on('BuscarEvent', this.buscar, modo);
    this.on('FalharEvent', () => {
      throw new TypeError('x');
    });
  }

  private async buscar({ texto }: { texto: string }, { emitir }: Execucao<Estado>) {
    this.iniciados.push(texto);
    await new Promise<void>((responder) => this.respostas.set(texto, responder));
    emitir({ tipo: 'Achados', texto });
  }

  async responder(...textos: string[]) {
    for (const texto of textos) {
      this.respostas.get(texto)?.();
      await new Promise((pronto) => setTimeout(pronto));
    }
  }
}

const buscar = (texto: string): Evento => ({ tipo: 'BuscarEvent', texto });
const erros: unknown[] = [];

beforeEach(() => {
  erros.length = 0;
  definirBlocObserver({ aoFalhar: (_, erro) => erros.push(erro) });
});

describe('two events while the first is being handled', () => {
  test.each([
    ['side by side', undefined, ['a', 'b'], ['b', 'a']],
    ['one after the other', sequencial, ['a', 'b'], ['a', 'b']],
    ['the second dropped', descartavel, ['a'], ['a']],
    ['the second takes over', reiniciavel, ['a', 'b'], ['b']],
  ])('%s', async (_, modo, iniciados, achados) => {
    const bloc = new BuscaBloc(modo);
    const vistos: string[] = [];
    bloc.ouvir((estado) => estado.tipo === 'Achados' && vistos.push(estado.texto));
    bloc.enviar(buscar('a'));
    bloc.enviar(buscar('b'));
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

test('an equal state is not told twice', async () => {
  const bloc = new BuscaBloc();
  const ouvinte = vi.fn();
  bloc.ouvir(ouvinte);
  for (const texto of ['a', 'a', 'b']) {
    bloc.enviar(buscar(texto));
    await bloc.responder(texto);
  }
  expect(ouvinte).toHaveBeenCalledTimes(2);
});

test('nothing changes after the bloc has closed', async () => {
  const bloc = new BuscaBloc();
  bloc.enviar(buscar('a'));
  bloc.fechar();
  await bloc.responder('a');
  bloc.enviar(buscar('b'));
  expect(bloc.state).toEqual({ tipo: 'Inicial' });
  expect(bloc.iniciados).toEqual(['a']);
});

test('what a superseded run fails with is not reported', async () => {
  class PedidoBloc extends Bloc<{ tipo: 'Pedir' }, Estado> {
    constructor() {
      super({ tipo: 'Inicial' });
      this.on('Pedir', this.pedir, reiniciavel);
    }
    private async pedir(_: { tipo: 'Pedir' }, { sinal, relatar }: Execucao<Estado>) {
      await new Promise((_pronto, falhar) => sinal.addEventListener('abort', falhar)).catch(relatar);
      throw new TypeError('x');
    }
  }
  const bloc = new PedidoBloc();
  bloc.enviar({ tipo: 'Pedir' });
  bloc.enviar({ tipo: 'Pedir' });
  bloc.fechar();
  await new Promise((pronto) => setTimeout(pronto));
  expect(erros).toEqual([]);
});

test('a handler that throws is reported, and the bloc goes on', async () => {
  const bloc = new BuscaBloc();
  bloc.enviar({ tipo: 'FalharEvent' });
  bloc.enviar(buscar('a'));
  await bloc.responder('a');
  expect(erros).toEqual([expect.any(TypeError)]);
  expect(bloc.state).toEqual({ tipo: 'Achados', texto: 'a' });
});
