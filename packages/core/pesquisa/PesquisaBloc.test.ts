/*
 * Drives a search bloc over two places: one that answers from the device at once, and one that
 * plays a slow or failing back-end. Texts go in as events; the tests then look at the states that
 * come out, the questions asked and the results shown.
 */
import { expect, test, vi } from 'vitest';
import { type Lugar, PesquisaBloc } from './PesquisaBloc';

const noAparelho: Lugar<string> = async (texto) => [`${texto} guardado`];

test('the device answers at once, the back-end after it, and only the newest text counts', async () => {
  const perguntas: string[] = [];
  const bloc = new PesquisaBloc<string>([
    noAparelho,
    async (texto) => {
      perguntas.push(texto);
      // The older question is answered last.
      await new Promise((pronto) => setTimeout(pronto, texto === 'a' ? 100 : 0));
      return [`${texto} do servidor`];
    },
  ]);
  const vistos: string[] = [];
  // A change of `caso` alone emits the same results again, so a result counts once until another
  // replaces it.
  bloc.ouvir(({ achados }) => achados[0] !== vistos.at(-1) && vistos.push(achados[0] ?? ''));
  bloc.enviar({ caso: 'PesquisarEvent', texto: 'a' });
  // The pause for `a` must be over first, so that its answer is still under way when the next
  // texts come.
  await vi.waitFor(() => expect(perguntas).toEqual(['a']));
  for (const texto of ['ab', 'abc']) bloc.enviar({ caso: 'PesquisarEvent', texto });
  await vi.waitFor(() => expect(bloc.state.caso).toBe('PesquisaConcluida'));
  // Longer than the 100 ms that `a` takes, so a late answer would have shown up in `vistos`.
  await new Promise((pronto) => setTimeout(pronto, 120));
  // A text that was typed over costs no request.
  expect(perguntas).toEqual(['a', 'abc']);
  expect(vistos.filter(Boolean)).toEqual(['a guardado', 'abc guardado', 'abc do servidor']);
});

test('what the device has found stays when the back-end fails', async () => {
  const bloc = new PesquisaBloc([noAparelho, () => Promise.reject(new TypeError('x'))]);
  bloc.enviar({ caso: 'PesquisarEvent', texto: 'a' });
  await vi.waitFor(() => expect(bloc.state.caso).toBe('FalhaAoPesquisar'));
  expect(bloc.state.achados).toEqual(['a guardado']);
});
