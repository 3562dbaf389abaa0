/*
 * Runs the flat and the grouped list in a real browser and checks what ends up on the page: which
 * rows are drawn, where they stand and when more are asked for. Each test renders a list through
 * `renderComSobreposicoes`, then scrolls, touches or focuses it, or passes new props through
 * `atualizar`, and measures again. The tests find rows by their texts and scroll the element that
 * `rolavel` picks out of the document. Lists draw and correct their place over several frames, so
 * assertions often sit in `waitFor`, and fixed pauses come before checks that nothing has moved.
 */
import { cleanup, fireEvent, screen, waitFor } from '@testing-library/react';
import { useEffect, useState } from 'react';
import { Button, Text, View } from 'react-native';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { DynamicListViewWidget } from './DynamicListViewWidget';
import { ListaAgrupadaController } from './ListaAgrupadaController';
import { ListaAgrupadaSelecionavel } from './ListaAgrupadaSelecionavel';

// `rolavel` and `naTela` search the whole document, so a list left over from the test before would
// be measured in place of the new one.
afterEach(cleanup);

const MUITOS = Array.from({ length: 5000 }, (_, indice) => indice + 1);
/**
 * The fixed height lets tests calculate places: four rows take 160 points.
 */
const plano = (numero: number) => <Text style={{ height: 40 }}>{`Plano ${numero}`}</Text>;
/** The rows that can be seen now. */
const naTela = () => screen.queryAllByText(/^(Plano|Grupo)/).filter((linha) => linha.checkVisibility());

/** The element that scrolls. */
const rolavel = () => {
  // Takes an element for scrollable if more than 100 points of it are hidden. If the list is still
  // too short for that, the result is undefined in spite of the cast, and using it throws; inside
  // `waitFor` that just means another try.
  const rolaveis = [...document.querySelectorAll('div')].filter(
    (div) => div.scrollHeight > div.clientHeight + 100 && getComputedStyle(div).overflowY === 'auto',
  );
  return rolaveis[0] as HTMLElement;
};

test('a list of thousands draws only what is in sight, down to its end', async () => {
  const aoCarregarMais = vi.fn();
  const lista = (carregando: boolean) => (
    <DynamicListViewWidget
      itens={MUITOS}
      chave={String}
      desenhar={plano}
      carregando={carregando}
      temMais
      aoCarregarMais={aoCarregarMais}
      vazio={<Text>{'Nenhum'}</Text>}
    />
  );
  renderComSobreposicoes(lista(false));
  await screen.findByText('Plano 1');
  // A loose bound: it leaves room for rows drawn beyond the screen, but fails if the list draws a
  // large part of the 5000.
  expect(naTela().length).toBeLessThan(100);

  // The jump is repeated on each try because the total height can change while rows on the way are
  // drawn and measured. One jump could stop short of the last row.
  await waitFor(() => {
    rolavel().scrollTop = rolavel().scrollHeight;
    expect(screen.getByText('Plano 5000').getBoundingClientRect().top).toBeLessThan(844);
  });
  expect(naTela().length).toBeLessThan(100);
  // Reaching the end must not load anything here; that takes a click on the button.
  expect(aoCarregarMais).not.toHaveBeenCalled();
  fireEvent.click(await screen.findByText('CARREGAR MAIS'));
  expect(aoCarregarMais).toHaveBeenCalledOnce();
});

// The numbers are the scroll offset and how far the watched row should move: at the top, two new
// rows of 40 points push it down by 80.
test.each([
  ['at the top, new entries push the others down', 0, 80],
  ['further down, what people look at stays when new entries come in above it', 1520, 0],
])('%s', async (_, rolagem, desce) => {
  // Of each new entry, an old one leaves the last page.
  const lista = (novos: number) => (
    <DynamicListViewWidget
      itens={MUITOS.slice(0, 70).map((numero) => numero - novos)}
      chave={String}
      desenhar={plano}
      vazio={<Text>{'Nenhum'}</Text>}
    />
  );
  // The count stays at 70: with `novos` at 2 the items run from -1 to 68. Rows that remain keep
  // their number and so their key.
  const { atualizar } = renderComSobreposicoes(lista(0));
  await screen.findByText('Plano 1');
  rolavel().scrollTop = rolagem;
  // Picks a row a little below the upper edge: offset 1520 is 38 rows of 40, so row 39 is about
  // the topmost and `Plano 43` is watched. At offset 0 it is `Plano 5`.
  const visto = `Plano ${rolagem / 40 + 5}`;
  await screen.findByText(visto);
  // The list notes the first row in sight once it has come to rest.
  await new Promise((pronto) => setTimeout(pronto, 300));
  const lugar = () => screen.getByText(visto).getBoundingClientRect().top;
  const antes = lugar();
  atualizar(lista(2));
  await new Promise(requestAnimationFrame);
  // Precision -1 allows a difference of less than 5 points, so lines between rows don't matter,
  // but a shift by a whole row does.
  expect(lugar() - antes).toBeCloseTo(desce, -1);
});

test('the lines between rows stay in sight when more rows come in', async () => {
  const lista = (linhas: number) => (
    <DynamicListViewWidget
      itens={MUITOS.slice(0, linhas)}
      chave={String}
      desenhar={plano}
      vazio={<Text>{'Nenhum'}</Text>}
    />
  );
  const { atualizar } = renderComSobreposicoes(lista(1));
  await screen.findByText('Plano 1');
  atualizar(lista(4));
  await screen.findByText('Plano 4');
  // Three rows of 40 points come before this one, so a top beyond 100 shows that it has been given
  // its place.
  await waitFor(() => expect(screen.getByText('Plano 4').getBoundingClientRect().top).toBeGreaterThan(100));
  // Each line must end exactly where the next row begins. Comparing whole arrays also fixes the
  // count: three lines for four rows, none after the last.
  const linhas = screen.getAllByRole('separator').map((linha) => linha.getBoundingClientRect().bottom);
  const seguintes = [2, 3, 4].map((n) => screen.getByText(`Plano ${n}`).getBoundingClientRect().top);
  expect(linhas).toEqual(seguintes);
});

test('however far people scroll, the Tab key goes from each row to the one below it', async () => {
  renderComSobreposicoes(
    <DynamicListViewWidget
      itens={MUITOS}
      chave={String}
      desenhar={(numero) => <Button title={`Plano ${numero}`} />}
      vazio={<Text>{'Nenhum'}</Text>}
    />,
  );
  await screen.findByText('Plano 1');
  // Sorts by place on the screen, since a list that reuses views may hold them in another order in
  // the document.
  const deCima = () => [...document.querySelectorAll('button')].sort((a, b) => alturaDe(a) - alturaDe(b));
  const alturaDe = (linha: Element) => linha.getBoundingClientRect().top;
  // Scrolls in steps, so that rows are drawn and reused on the way, and waits each time until the
  // lower part of the screen has rows again.
  for (const topo of [300, 700, 1000]) {
    rolavel().scrollTop = topo;
    await waitFor(() => expect(deCima().some((linha) => alturaDe(linha) > 700)).toBe(true));
  }
  const [primeira, ...seguintes] = deCima().filter((linha) => alturaDe(linha) > 0 && alturaDe(linha) < 700);
  primeira?.focus();
  for (const linha of seguintes) {
    await userEvent.tab();
    expect(document.activeElement).toBe(linha);
  }
});

test.each([
  ['offers more even when it is empty', false, true, 'CARREGAR MAIS'],
  ['shows that it loads instead of offering more', true, true, undefined],
  ['ends where there is no more', false, false, undefined],
])('a paged list %s', async (_, carregando, temMais, botao) => {
  renderComSobreposicoes(
    <DynamicListViewWidget
      itens={[]}
      chave={String}
      desenhar={plano}
      carregando={carregando}
      temMais={temMais}
      aoCarregarMais={() => undefined}
      vazio={<Text>{'Nenhum'}</Text>}
    />,
  );
  await screen.findByText('Nenhum');
  // Without a button the query gives null and the text is undefined, which is what the last two
  // cases expect.
  expect(screen.queryByRole('button')?.textContent).toBe(botao);
  expect(screen.queryAllByRole('progressbar')).toHaveLength(carregando ? 1 : 0);
});

/**
 * Compares in ascending order, which puts the highest number first on the screen, as the list
 * shows its sorted rows in reverse. Passing undefined for `aoChegarAoFim` selects the empty
 * default, so a caller can skip it and still give `grupoInicial`.
 */
const agrupada = (
  elementos: readonly number[],
  controller: ListaAgrupadaController,
  grupoDe: (n: number) => string,
  aoChegarAoFim = () => undefined,
  grupoInicial?: string,
) => (
  <ListaAgrupadaSelecionavel
    elementos={elementos}
    chave={String}
    comparar={(um, outro) => um - outro}
    grupoDe={grupoDe}
    desenhar={plano}
    desenharSeparador={(grupo) => <Text>{`Grupo ${grupo}`}</Text>}
    controller={controller}
    aoChegarAoFim={aoChegarAoFim}
    grupoInicial={grupoInicial}
  />
);

test('groups stand under their separators, the last group first', async () => {
  // Groups are ordered by their first element in sorted order: A begins with 1 and B with 2, so B
  // stands on top although 3 belongs to A.
  const par = (numero: number) => (numero === 2 ? 'B' : 'A');
  renderComSobreposicoes(agrupada([3, 1, 2], new ListaAgrupadaController(), par));
  await screen.findByText('Plano 1');
  const deCima = () => naTela().sort((a, b) => a.getBoundingClientRect().top - b.getBoundingClientRect().top);
  // No separator is there twice, as it would be if its row were scrolled away.
  await waitFor(() =>
    expect(deCima().map(({ textContent }) => textContent)).toEqual([
      'Grupo B',
      'Plano 2',
      'Grupo A',
      'Plano 3',
      'Plano 1',
    ]),
  );
});

test('it says when its end is near, and its controller scrolls back to the top', async () => {
  const controller = new ListaAgrupadaController();
  const fim = vi.fn();
  renderComSobreposicoes(agrupada(MUITOS, controller, (numero) => `${Math.floor(numero / 10)}`, fim));
  await screen.findByText('Plano 5000');
  // There are 5000 elements, 501 separators and the final row, 5502 in all. More is asked for once
  // the last visible index reaches 5494, far from where the list opens.
  expect(fim).not.toHaveBeenCalled();
  await waitFor(() => {
    rolavel().scrollTop = rolavel().scrollHeight;
    expect(fim).toHaveBeenCalled();
  });
  controller.rolarParaOTopo();
  await waitFor(() => expect(rolavel().scrollTop).toBe(0));
  await screen.findByText('Plano 5000');
});

test('it doesn’t ask for more again and again while the end stays in sight', async () => {
  const fim = vi.fn();
  // Three elements, three separators and the final row make 7 rows, fewer than the 8 of
  // `LINHAS_DE_FOLGA`, so the end counts as near all the time.
  const lista = (...numeros: number[]) => agrupada(numeros, new ListaAgrupadaController(), String, fim);
  const comMensagem = (mensagem: boolean) => (
    <>
      <View style={{ flex: 1 }}>{lista(1, 2, 3)}</View>
      {mensagem && <View style={{ height: 700 }} />}
    </>
  );
  const { atualizar } = renderComSobreposicoes(comMensagem(false));
  await waitFor(() => expect(fim).toHaveBeenCalledOnce());
  // The tall view takes space from the list and gives it back, which changes the rows in sight.
  // The row count stays the same and nobody scrolls, so no second request may follow.
  for (const mensagem of [true, false, true, false]) {
    atualizar(comMensagem(mensagem));
    await new Promise((pronto) => setTimeout(pronto, 300));
  }
  expect(fim).toHaveBeenCalledOnce();
  // The wheel handler notes the time but doesn't ask by itself. The change of height right after
  // it falls within the 500 milliseconds of `ROLANDO`, so the same 7 rows may lead to a second
  // request.
  fireEvent.wheel(screen.getByText('Plano 1'));
  atualizar(comMensagem(true));
  await waitFor(() => expect(fim).toHaveBeenCalledTimes(2));
});

test('it opens at the given group and stays there until people scroll, whatever is added above', async () => {
  const controller = new ListaAgrupadaController();
  // Group 50 holds 500 to 509. Going from 600 to 700 elements adds a hundred rows and their
  // separators above it.
  const ate = (ultimo: number) =>
    agrupada(MUITOS.slice(0, ultimo), controller, (n) => `${Math.floor(n / 10)}`, undefined, '50');
  const noAlto = () => document.elementFromPoint(20, rolavel().getBoundingClientRect().top + 5)?.textContent;
  const { atualizar } = renderComSobreposicoes(ate(600));
  await waitFor(() => expect(noAlto()).toBe('Grupo 50'));
  atualizar(ate(700));
  await screen.findByText('Plano 509', undefined);
  await waitFor(() => expect(noAlto()).toBe('Grupo 50'));

  // Setting `scrollTop` alone doesn't tell the list that people are scrolling. The wheel event
  // sets `tocada`, and from then on `ficarEm` returns without moving anything.
  fireEvent.wheel(rolavel());
  await waitFor(() => {
    rolavel().scrollTop = rolavel().scrollHeight;
    expect(noAlto()).not.toBe('Grupo 50');
    screen.getByText('Plano 1');
  });
  atualizar(ate(800));
  await new Promise((pronto) => setTimeout(pronto, 100));
  expect(noAlto()).not.toBe('Grupo 50');
});

test.each([
  ['a finger touches', fireEvent.pointerDown],
  ['the Tab key reaches', fireEvent.focusIn],
])('once %s the list, it stays in place, even if it should begin elsewhere by now', async (_, tocar) => {
  const controller = new ListaAgrupadaController();
  // Same elements, another first group: without a touch, changing from 50 to 49 would make the
  // list scroll down to group 49.
  const desde = (grupo: string) =>
    agrupada(MUITOS.slice(0, 600), controller, (n) => `${Math.floor(n / 10)}`, undefined, grupo);
  const lugar = () => screen.getByText('Plano 505').getBoundingClientRect().top;
  const { atualizar } = renderComSobreposicoes(desde('50'));
  // Four rows, 509 to 506, stand between the separator and this one, so a top under 300 shows that
  // the list has opened at group 50.
  await waitFor(() => expect(lugar()).toBeLessThan(300));
  // For a moment after it opens, a list stays at its first group anyway.
  await new Promise((pronto) => setTimeout(pronto, 200));
  const antes = lugar();
  tocar(screen.getByText('Plano 505'));
  atualizar(desde('49'));
  await new Promise((pronto) => setTimeout(pronto, 200));
  expect(lugar()).toBeCloseTo(antes, -1);
});

test('the last group stays at the top while rows above it grow one by one', async () => {
  // Each number is its own group, and group 1 is the last, with little below it. `crescidos` makes
  // the rows above it 44 points taller one after another, beginning with 2, the nearest; at 4,
  // rows 2 to 5 have grown.
  const lista = (crescidos: number) => (
    <ListaAgrupadaSelecionavel
      elementos={MUITOS.slice(0, 30)}
      chave={String}
      comparar={(um, outro) => um - outro}
      grupoDe={String}
      desenhar={(n) => <Text style={{ height: n > 1 && n <= crescidos + 1 ? 84 : 40 }}>{`Plano ${n}`}</Text>}
      desenharSeparador={(grupo) => <Text>{`Grupo ${grupo}`}</Text>}
      controller={new ListaAgrupadaController()}
      grupoInicial="1"
      inicioNoAlto
      rodape={<Text>{'Fim'}</Text>}
    />
  );
  const noAlto = () => document.elementFromPoint(20, rolavel().getBoundingClientRect().top + 5)?.textContent;
  const { atualizar } = renderComSobreposicoes(lista(0));
  await waitFor(() => expect(noAlto()).toBe('Grupo 1'));
  // Just one frame passes between changes, so the rows grow shortly after each other, and the list
  // must make up for their sum, 176 points.
  for (const crescidos of [1, 2, 3, 4]) {
    atualizar(lista(crescidos));
    await new Promise(requestAnimationFrame);
  }
  await waitFor(() => expect(noAlto()).toBe('Grupo 1'));
  // The footer must follow `Plano 1` directly: the space that `inicioNoAlto` reserves belongs
  // below it, not between them.
  expect(screen.getByText('Fim').getBoundingClientRect().top).toBeLessThan(200);
});

/** A card that grows by itself after a while. */
function Crescente({ numero }: { readonly numero: number }) {
  const [cresceu, definirCresceu] = useState(false);
  useEffect(() => {
    // Staggers the growth: card 1 grows after 400 milliseconds, card 4 after 700.
    const relogio = setTimeout(() => definirCresceu(true), 300 + 100 * numero);
    return () => clearTimeout(relogio);
  }, [numero]);
  return <Text style={{ height: cresceu ? 84 : 40 }}>{`Plano ${numero}`}</Text>;
}

test('a first group at the top doesn’t move for a single frame when cards grow by themselves', async () => {
  renderComSobreposicoes(
    <ListaAgrupadaSelecionavel
      elementos={[1, 2, 3, 4]}
      chave={String}
      comparar={(um, outro) => um - outro}
      grupoDe={String}
      desenhar={(numero) => <Crescente numero={numero} />}
      desenharSeparador={(grupo) => <Text>{`Grupo ${grupo}`}</Text>}
      controller={new ListaAgrupadaController()}
      grupoInicial="1"
      inicioNoAlto
      contentContainerStyle={{ paddingBottom: 16 }}
    />,
  );
  const lugar = () => Math.round(screen.getByText('Grupo 1').getBoundingClientRect().top);
  // The list rests one point past the start of the row because of `SEM_A_DE_CIMA`, hence -1 and
  // not 0.
  await waitFor(() => expect(lugar()).toBe(-1));
  const lugares = new Set<number>();
  // Looks at every frame it gets for 1200 milliseconds, long enough for the last card to grow. The
  // set keeps each different place, so even a jump of one frame leaves a second value.
  for (const fim = Date.now() + 1200; Date.now() < fim; ) {
    await new Promise(requestAnimationFrame);
    lugares.add(lugar());
  }
  expect([...lugares]).toEqual([-1]);
});

test('in a short list, too, the separator at the top belongs to the rows below it', async () => {
  const controller = new ListaAgrupadaController();
  const lista = (...numeros: number[]) => agrupada(numeros, controller, String);
  const noAlto = () => document.elementFromPoint(20, 5)?.textContent;
  const { atualizar } = renderComSobreposicoes(lista(1));
  await waitFor(() => expect(noAlto()).toBe('Grupo 1'));
  // For a moment after it opens, a list stays at its first group anyway.
  await new Promise((pronto) => setTimeout(pronto, 200));
  // Group 2 comes in above group 1. All rows fit on the screen, so the list must show the new one
  // at the top instead of holding on to the old one.
  atualizar(lista(1, 2));
  await waitFor(() => expect(noAlto()).toBe('Grupo 2'));
});
