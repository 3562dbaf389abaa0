/*
 * Draws the list of plans in a real DOM and checks what people see and how much work it takes. The
 * tests cover drawing only the cards in sight, redrawing only a changed one, when old search
 * results give way to a progress bar, and which text or button belongs to which state. Each test
 * builds a state over semPlanos and passes later states through atualizar, as a bloc would.
 */
import { cleanup, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { Escopo } from '#/base/Escopo';
import { plano as exemplo } from '#/models/exemplos';
import { Plano } from '#/models/planos';
import { usuarioAtual } from '#/ui/avatares/usuarioAtual';
import * as formatadores from '#/ui/formatadores';
import { renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { ListaDePlanos } from './ListaDePlanos';
import { type PlanosState, semPlanos } from './PlanosState';

// The list's library uses the name that Node and phones have for `globalThis`.
Object.assign(globalThis, { global: globalThis });

// With spy the real functions still run and their calls are recorded, which lets a test count
// drawn cards by the dates they format.
vi.mock('#/ui/formatadores', { spy: true });
afterEach(cleanup);

/**
 * A stand-still current user: its state is empty, and ouvir gives back an unsubscribe function
 * that does nothing.
 */
const escopo = new Escopo().prover(usuarioAtual, () => ({ state: {}, ouvir: () => () => undefined }));
const { favorecido } = Plano.fromJson(exemplo);
/**
 * Without a picture the cards have no photo to load during the tests.
 */
const semFoto = favorecido.copyWith({ imagemPerfil: undefined });
const modelo = Plano.fromJson(exemplo).copyWith({ favorecido: semFoto });

const aoCarregarMais = vi.fn();
const lista = (state: Partial<PlanosState>) => (
  <ListaDePlanos
    state={{ ...semPlanos, ...state }}
    aoRepetir={() => undefined}
    aoCarregarMais={aoCarregarMais}
  />
);

test('of thousands of plans only those in sight are drawn; if one changes, only that is drawn again', async () => {
  // Each plan needs its own id and title, so that cards can be told apart and counted by text.
  const planos = Array.from({ length: 2000 }, (_, i) => modelo.copyWith({ id: i, titulo: `Plano ${i}` }));
  const { atualizar } = renderComSobreposicoes(lista({ caso: 'PlanosListaAtualizada', planos }), escopo);
  await screen.findByText('Plano 3');
  expect(screen.getAllByText(/^Plano \d+$/).length).toBeLessThan(40);

  const formatarData = vi.mocked(formatadores.formatarData);
  // Lets drawing that follows the first render come to rest. Otherwise late calls would be counted
  // after mockClear.
  await new Promise((pronto) => setTimeout(pronto, 100));
  formatarData.mockClear();
  // A new array with the same plan objects: a card must depend on its plan, not on the array or on
  // caso.
  atualizar(lista({ caso: 'PlanosSincronizando', planos: [...planos] }));
  expect(formatarData).not.toHaveBeenCalled();
  // with copies the array and replaces only index 3; the other 1999 entries remain the same
  // objects, so their cards have no reason to be drawn again.
  const renomeado = planos.with(3, modelo.copyWith({ id: 3, titulo: 'Outro nome' }));
  atualizar(lista({ caso: 'PlanosListaAtualizada', planos: renomeado }));
  await screen.findByText('Outro nome');
  // Each card writes two dates. In development, React draws it twice.
  expect([2, 4]).toContain(formatarData.mock.calls.length);
});

test('a late search takes the results of the earlier text away, a quick one doesn’t', async () => {
  const planos = [modelo];
  // The results on show belong to respondida. While pergunta differs from it, an answer is still
  // awaited.
  const busca = { planos, emPesquisa: true, respondida: 'feira' };
  const { atualizar } = renderComSobreposicoes(lista({ ...busca, pergunta: 'feira' }), escopo);
  await screen.findByText(modelo.titulo);
  // Gives a pair: whether the old plan is visible, and whether the progress bar is.
  const agora = () => [screen.queryByText(modelo.titulo), screen.queryByRole('progressbar')].map(Boolean);
  const passar = (ms: number) => new Promise((pronto) => setTimeout(pronto, ms));
  // Each answer comes before the moment has passed.
  for (const letra of ['', 's']) {
    atualizar(lista({ ...busca, pergunta: `outra${letra}` }));
    // Both rounds wait 100 ms, 200 ms in all, but the answer in between ends the first wait. The
    // old plan must stay in sight throughout.
    await passar(100);
    expect(agora()).toEqual([true, false]);
    atualizar(lista({ ...busca, pergunta: `outra${letra}`, respondida: `outra${letra}` }));
  }
  // None comes while people type.
  for (const letra of ['r', 're', 'rec']) {
    atualizar(lista({ ...busca, pergunta: letra }));
    // Three letters at 150 ms each make 450 ms without an answer, although no single text waits
    // that long. By then the progress bar must have replaced the old plan.
    await passar(150);
  }
  expect(agora()).toEqual([false, true]);
  // Once the latest text is answered with an empty list, the bar must give way to the message for
  // a search, not to the one for having no plans.
  atualizar(lista({ ...busca, pergunta: 'rec', respondida: 'rec', planos: [] }));
  await screen.findByText('Nenhum resultado');
});

// A row holds its title, the changes to semPlanos, the text to expect and whether the button for
// more is there. An undefined text stands for the progress bar. The two offline rows differ only
// in ehPaginaFinal: with all plans stored, an empty list is a certain answer and no connection is
// asked for.
test.each<[string, Partial<PlanosState>, string | undefined, boolean]>([
  ['shows that it loads', { caso: 'PlanosSincronizando' }, undefined, false],
  ['says that there are no plans', { caso: 'PlanosListaAtualizada' }, 'Nenhum plano por aqui', false],
  [
    'asks for a connection',
    { caso: 'PlanosSemConexao' },
    'Você está sem internet. Conecte-se e tente novamente.',
    false,
  ],
  [
    'says so offline, too, if all plans are stored',
    { caso: 'PlanosSemConexao', ehPaginaFinal: true },
    'Nenhum plano por aqui',
    false,
  ],
  ['says why it failed', { caso: 'PlanosFalhaAoSincronizar', mensagem: 'Falhou' }, 'Falhou', false],
  ['offers more', { caso: 'PlanosMaisCarregados', planos: [modelo] }, modelo.titulo, true],
  ['ends', { caso: 'PlanosMaisCarregados', planos: [modelo], ehPaginaFinal: true }, modelo.titulo, false],
  [
    'offers no more in a search',
    { caso: 'PlanosResultadoDaPesquisa', planos: [modelo], emPesquisa: true },
    modelo.titulo,
    false,
  ],
])('the list %s', async (_, state, texto, temMais) => {
  renderComSobreposicoes(lista(state), escopo);
  // Compares in both directions, so a button that shows where none belongs fails like a missing
  // one.
  await waitFor(() => expect(screen.queryByText('CARREGAR MAIS') !== null).toBe(temMais));
  if (texto) await screen.findByText(texto);
  else await screen.findByRole('progressbar');
});
