/*
 * Checks how `ListaPaginada` keeps a stored list in step with a back-end that answers page by
 * page. Each test passes in the function that fetches a page, so it decides what the answer holds
 * and can change the list while that answer is on its way. The results are read from the store,
 * from what is published, or from the page numbers asked for. Pages overlap: each has up to 20
 * items and starts 15 after the one before, so full pages make lists of 20, 35, 50 and so on.
 */
import { expect, test } from 'vitest';
import { lerOPossivel, lista as registros } from '#/base/modelo';
import type { Armazem } from '#/core/store/Armazem';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { EmpresaStore, PaginaStore } from '#/core/store/caixas';
import { Empresa } from '#/models/empresas';
import { consultaDaPagina, ListaPaginada } from './ListaPaginada';

/** Its first reading ends after the next one. */
class LentaNaPrimeiraVez extends EmpresaStore {
  #vezes = 0;
  override async fetchAll(): Promise<Empresa[]> {
    const itens = await super.fetchAll();
    // The items are read before the wait, so the first caller gets what was stored 50 ms earlier.
    if (this.#vezes++ === 0) await new Promise((seguir) => setTimeout(seguir, 50));
    return itens;
  }
}

const empresa = (id: number, nome = 'Empresa') => new Empresa({ id, nome });

/**
 * Plays a back-end with `total` items, numbered from 1. Passing the `armazem` of an earlier call
 * gives a new list on the same stored data, as after a restart.
 */
function preparar(
  total: number,
  {
    armazem = armazemEmMemoria(),
    Store = EmpresaStore,
    pertence = () => true,
    emPaginas = true,
  }: {
    armazem?: Armazem;
    Store?: typeof EmpresaStore;
    pertence?: (item: Empresa) => boolean;
    emPaginas?: boolean;
  } = {},
) {
  const lista = new ListaPaginada(new Store(armazem), new PaginaStore(armazem), {
    nome: 'empresas',
    ordem: (a, b) => a.id - b.id,
    pertence,
    emPaginas,
  });
  const publicadas: [total: number, final: boolean][] = [];
  lista.publicacoes.ouvir(({ itens, ehPaginaFinal }) => publicadas.push([itens.length, ehPaginaFinal]));
  // Every page asked for, in order, also when it is fetched again.
  const pedidas: number[] = [];
  const consultar = async (pagina: number) => {
    pedidas.push(pagina);
    const todas = Array.from({ length: total }, (_, i) => empresa(i + 1));
    const { $skip, $top } = consultaDaPagina(pagina);
    return todas.slice($skip, $skip + $top);
  };
  return { armazem, lista, publicadas, pedidas, consultar };
}

test.each([
  [45, [1, 2, 3]],
  [40, [1, 2, 3]],
  [19, [1]],
  [0, [1]],
])('a list of %i ends with the first page that is short', async (total, paginas) => {
  // With 40 items, page 2 holds 16 to 35 and is full. Page 3 holds only 31 to 40, which ends the
  // list, and the two calls left ask for nothing.
  const { lista, publicadas, pedidas, consultar } = preparar(total);
  for (let vez = 0; vez < 5; vez++) await lista.carregarMais(consultar);
  expect(pedidas).toEqual(paginas);
  expect(publicadas.at(-1)).toEqual([total, true]);
  expect(publicadas.slice(0, -1).every(([, final]) => !final)).toBe(true);
  await lista.publicar();
  expect(publicadas.at(-1)).toEqual([total, true]);
});

test('what people have gone through is fetched anew with the first page; it and a next page never mix', async () => {
  const { lista, pedidas, publicadas, consultar } = preparar(100);
  await lista.sincronizar(consultar);
  await lista.carregarMais(consultar);
  // The refresh fetches pages 1 and 2 again and publishes once, with 35 items. Page 3 waits for
  // that, and the second refresh asks for no pages of its own.
  await Promise.all([
    lista.sincronizar(consultar),
    lista.carregarMais(consultar),
    lista.sincronizar(consultar),
  ]);
  expect(pedidas).toEqual([1, 2, 1, 2, 3]);
  expect(publicadas.map(([total]) => total)).toEqual([20, 35, 35, 50]);
});

test.each([
  ['as far as people have gone through it', 4, 47, [47, true]],
  ['but not all that a search has gone through', 20, 400, [155, false]],
])('after a restart the list is fetched anew, %s', async (_, paginas, restam, publicada) => {
  const { armazem, lista, consultar } = preparar(400);
  for (let vez = 0; vez < paginas; vez++) await lista.carregarMais(consultar);
  // Four pages were gone through, but of 47 items the third page, 31 to 47, is already short, so
  // the list ends there. After 20 pages only 10 are fetched anew: 20 + 9 × 15 = 155 items.
  const depois = preparar(restam, { armazem });
  await depois.lista.sincronizar(depois.consultar);
  expect(depois.publicadas).toEqual([publicada]);
});

test('what a search has gone through is fetched again as long as people look at it, and then not all of it', async () => {
  const { lista, pedidas, consultar } = preparar(400);
  for (let vez = 0; vez < 20; vez++) await lista.carregarMais(consultar);
  const paginasDeNovo = async () => {
    pedidas.length = 0;
    await lista.sincronizar(consultar);
    return pedidas.length;
  };
  // Nobody has left the list yet, so the limit of 10 pages doesn't apply.
  expect(await paginasDeNovo()).toBe(20);
  // They leave during a refresh.
  const atualizando = lista.sincronizar(consultar);
  // Leaving counts for the next refresh, even if one is in progress.
  lista.deixar();
  await atualizando;
  expect(await paginasDeNovo()).toBe(10);
});

test('who leaves a list after a search and opens it again doesn’t wait for all that the search has gone through', async () => {
  const { lista, pedidas, consultar } = preparar(400);
  lista.abrir();
  for (let vez = 0; vez < 20; vez++) await lista.carregarMais(consultar);
  lista.deixar();
  // Opening the list again doesn't bring back the 20 pages that it had before it was left.
  lista.abrir();
  pedidas.length = 0;
  await lista.sincronizar(consultar);
  expect(pedidas).toHaveLength(10);
});

test('a list that comes as a whole is fetched once each time, also when its last item has left', async () => {
  const { lista, pedidas } = preparar(0, { emPaginas: false });
  lista.abrir();
  // One item fewer each time: the last one people had is missing from the answer, yet no page 2 is
  // asked for to look for it.
  for (const total of [30, 29, 28]) {
    await lista.sincronizar(async (pagina) => {
      pedidas.push(pagina);
      return Array.from({ length: total }, (_, i) => empresa(i + 1));
    });
  }
  expect(pedidas).toEqual([1, 1, 1]);
});

test('new items don’t push out what people look at; once they have left, no more is fetched than they asked for', async () => {
  const { lista } = preparar(0);
  let primeira = 100;
  const atualizar = async () => {
    let paginas = 0;
    await lista.sincronizar(async (pagina) => {
      paginas = pagina;
      const { $skip, $top } = consultaDaPagina(pagina);
      // Every page is full, so the list has no end and only what people look at decides how many
      // pages are fetched.
      return Array.from({ length: $top }, (_, i) => empresa(primeira + $skip + i));
    });
    const ids = (await lista.consultarTodos()).map(({ id }) => id);
    return [paginas, ids[0], ids.at(-1)];
  };
  lista.abrir();
  expect(await atualizar()).toEqual([1, 100, 119]);
  primeira = 98;
  // Two new items move page 1 to 98 to 117, which leaves out 118 and 119. Page 2, 113 to 132,
  // brings them back. The same refresh again doesn't go further.
  expect(await atualizar()).toEqual([2, 98, 132]);
  expect(await atualizar()).toEqual([2, 98, 132]);
  lista.deixar();
  // After leaving, only the one page that was asked for counts, though two were stored.
  expect(await atualizar()).toEqual([1, 98, 117]);
});

test('an answer that was on its way doesn’t undo what has changed meanwhile', async () => {
  const { lista, consultar } = preparar(3);
  await lista.sincronizar(consultar);
  await lista.sincronizar(async (pagina) => {
    // The answer is taken before the changes below, so it still has the old name, has item 3 and
    // lacks item 4.
    const antigas = await consultar(pagina);
    await lista.guardar(empresa(2, 'Renomeada'));
    await lista.guardar(empresa(4, 'Nova'));
    await lista.excluir(3);
    return antigas;
  });
  const todas = await lista.consultarTodos();
  expect(todas.map(({ id, nome }) => [id, nome])).toEqual([
    [1, 'Empresa'],
    [2, 'Renomeada'],
    [4, 'Nova'],
  ]);
  // This answer was asked for after the changes, so it counts in full: 3 is back and 4 is gone.
  await lista.sincronizar(consultar);
  expect((await lista.consultarTodos()).map(({ id }) => id)).toEqual([1, 2, 3]);
});

type Lista = ListaPaginada<Empresa>;
test.each<[string, (lista: Lista, consultar: () => Promise<Empresa[]>) => Promise<unknown>]>([
  ['the whole list', (lista, consultar) => lista.sincronizar(consultar)],
  ['some items', (lista, consultar) => lista.buscar(consultar)],
  ['one item', (lista, consultar) => lista.atualizar(async () => (await consultar())[0] ?? empresa(1))],
])(
  'a change made here while %s was on its way is repeated on the answer, whose news stays',
  async (_, buscar) => {
    const { lista } = preparar(0);
    await lista.guardar(empresa(1));
    await buscar(lista, async () => {
      // The change is made once on the stored item and once more on the answer. That is why the
      // result has the name from the answer and the `razaoSocial` from here.
      await lista.mudar(1, (atual) => atual.copyWith({ razaoSocial: 'Daqui' }));
      return [empresa(1, 'Nova')];
    });
    expect(await lista.consultarPorId(1)).toMatchObject({ nome: 'Nova', razaoSocial: 'Daqui' });
  },
);

test('what others have fetched while the list begins anew stays, unless a later page has news', async () => {
  const { lista, consultar } = preparar(30);
  await lista.sincronizar(consultar);
  await lista.carregarMais(consultar);
  await lista.sincronizar(async (pagina) => {
    const antigas = await consultar(pagina);
    if (pagina === 1) {
      // Page 1 was asked for before these, so 2 and 3 keep what is fetched here. Page 2 is asked
      // for afterwards and holds 16 to 30, so it replaces 25. No page holds 40, so it stays as it
      // is.
      await lista.buscar(async () => [2, 25, 40].map((id) => empresa(id, 'Buscada')));
      await lista.atualizar(async () => empresa(3, 'Atualizada'));
    }
    return antigas.map(({ id }) => empresa(id, `Página ${pagina}`));
  });
  const nomes = new Map((await lista.consultarTodos()).map(({ id, nome }) => [id, nome]));
  expect([1, 2, 3, 25, 40].map((id) => nomes.get(id))).toEqual([
    'Página 1',
    'Buscada',
    'Atualizada',
    'Página 2',
    'Buscada',
  ]);
});

type Pergunta = (lista: Lista, responder: () => Promise<Empresa>) => Promise<unknown>;
const aLista: Pergunta = (lista, responder) => lista.sincronizar(async () => [await responder(), empresa(2)]);
const alguns: Pergunta = (lista, responder) => lista.buscar(async () => [await responder()]);
const um: Pergunta = (lista, responder) => lista.atualizar(responder);
test.each<[string, Pergunta, Pergunta]>([
  ['the list, then some items', aLista, alguns],
  ['the list, then one item', aLista, um],
  ['some items, then the list', alguns, aLista],
  ['one item, then the list', um, aLista],
  ['one item twice', um, um],
])(
  'of two answers, the one that was asked for later counts, though it comes first: %s',
  async (_, antes, depois) => {
    const { lista } = preparar(0);
    // The second question is asked and answered inside the first one's answer, so the older data
    // arrives last.
    await antes(lista, async () => {
      await depois(lista, async () => empresa(1, 'Nova'));
      return empresa(1, 'Antiga');
    });
    expect(await lista.consultarPorId(1)).toMatchObject({ nome: 'Nova' });
  },
);

test.each([
  ['as it came last', 'Nova', [1, 2, 30]],
  ['away if it was settled', 'Paga', [1, 2]],
])('what was asked for before the list begins anew, but comes meanwhile, stays %s', async (_, nome, ids) => {
  const { lista, consultar } = preparar(2, { pertence: (item) => item.nome !== 'Paga' });
  // Asks at once but holds the answer back until the returned function is called, which also waits
  // until the list has dealt with it.
  const buscar = (item: Empresa) => {
    let responder = () => {};
    const resposta = new Promise<void>((seguir) => {
      responder = seguir;
    });
    const fim = lista.buscar(() => resposta.then(() => [item]));
    return () => {
      responder();
      return fim;
    };
  };
  const respostas = [buscar(empresa(30, 'Antiga')), buscar(empresa(30, nome))];
  await lista.sincronizar(async (pagina) => {
    // Both answers come while page 1 is on its way. That page has only 1 and 2, so 30 stays solely
    // because it arrived meanwhile.
    for (const chegar of respostas) await chegar();
    return consultar(pagina);
  });
  const todas = await lista.consultarTodos();
  expect(todas.map(({ id }) => id)).toEqual(ids);
  // If 30 has gone, there is no name to compare, and the check of the ids above decides.
  expect(todas.find(({ id }) => id === 30)?.nome ?? nome).toBe(nome);
});

test('a change of an item that the device doesn’t have yet is repeated when it comes', async () => {
  const { lista, consultar } = preparar(2);
  await lista.sincronizar(async (pagina) => {
    const antigas = await consultar(pagina);
    // Nothing is stored under 2 yet, so the change has to wait for the answer that brings the
    // item.
    await lista.mudar(2, (atual) => atual.copyWith({ nome: 'Renomeada' }));
    return antigas;
  });
  expect(await lista.consultarPorId(2)).toMatchObject({ nome: 'Renomeada' });
});

test('a list that takes a while to read is published as it is by then', async () => {
  const { lista } = preparar(0, { Store: LentaNaPrimeiraVez });
  const totais: number[] = [];
  lista.publicacoes.ouvir(({ itens }) => totais.push(itens.length));
  // This reading finds an empty list and is still waiting when the item is stored. A total of 0
  // must not be published.
  const antes = lista.publicar();
  await lista.guardar(empresa(1));
  await Promise.all([antes, lista.publicar()]);
  expect(totais).toEqual([1, 1]);
});

test('an item that was deleted while it was fetched isn’t mistaken for another one', async () => {
  const { lista } = preparar(0);
  const buscar = lista.atualizar(async () => {
    await lista.excluir(1);
    await lista.guardar(empresa(2));
    // The caller gets the item that was fetched, although 1 is no longer stored and 2 has taken
    // its place there.
    return empresa(1);
  });
  expect(await buscar).toMatchObject({ id: 1 });
});

test.each([
  ['as it is', undefined, ['Empresa', 'Empresa']],
  [
    'with its news, unless the back-end doesn’t have it any more',
    async () => [empresa(30, 'Nova')],
    ['Nova'],
  ],
])('what other screens show stays %s when the list begins anew', async (_, consultarPorIds, ficam) => {
  const armazem = armazemEmMemoria();
  const lista = new ListaPaginada(new EmpresaStore(armazem), new PaginaStore(armazem), {
    nome: 'empresas',
    ordem: (a, b) => a.id - b.id,
    idsQueFicam: async () => new Set([1, 30, 31]),
    ...(consultarPorIds && { consultarPorIds }),
  });
  for (const id of [1, 29, 30, 31]) await lista.guardar(empresa(id));
  // The answer lacks 29, 30 and 31. 29 goes, as `idsQueFicam` doesn't name it. The other two stay
  // as they are, unless `consultarPorIds` is there: then 30 gets its new name and 31, which it
  // doesn't return, goes too.
  await lista.sincronizar(async () => [empresa(1), empresa(2)]);
  const nomes = (await lista.consultarTodos()).map(({ nome }) => nome);
  expect(nomes).toEqual(['Empresa', 'Empresa', ...ficam]);
});

test('a page that can’t be fetched leaves everything as it was, and the next one comes', async () => {
  const { lista, publicadas, consultar } = preparar(45);
  await lista.sincronizar(consultar);
  const falhar = () => Promise.reject(new Error('x'));
  await expect(lista.sincronizar(falhar)).rejects.toThrow('x');
  await expect(lista.carregarMais(falhar)).rejects.toThrow('x');
  // Neither failure has published anything. The failed page doesn't count as fetched either, so
  // the next call brings page 2 and makes 35.
  expect(publicadas).toEqual([[20, false]]);
  await lista.carregarMais(consultar);
  expect(publicadas.at(-1)).toEqual([35, false]);
});

test.each([
  [2, 'nothing'],
  [9, 'nothing'],
  [20, 'nothing'],
  [20, 'a synchronisation'],
])('what moves up when %i others leave isn’t skipped, after %s has failed', async (quantos, falha) => {
  const { lista, consultar } = preparar(70);
  await lista.sincronizar(consultar);
  // With 20 gone, the back-end's list starts at 21, and its page 2 would start at 36: 21 to 35
  // would be missed. With 2 gone it starts at 18, and the overlap is enough.
  for (let id = 1; id <= quantos; id++) await lista.excluir(id);
  // The failed refresh must not make the list forget how many items have left.
  if (falha !== 'nothing') await lista.sincronizar(() => Promise.reject(new Error('x'))).catch(() => {});
  const semEles = async (pagina: number) => {
    const { $skip, $top } = consultaDaPagina(pagina);
    const restam = Array.from({ length: 70 - quantos }, (_, i) => empresa(quantos + i + 1));
    return restam.slice($skip, $skip + $top);
  };
  while (!(await lista.ehPaginaFinal())) await lista.carregarMais(semEles);
  expect(await lista.consultarTodos()).toHaveLength(70 - quantos);
});

test('a full page of which something can’t be read isn’t the last', async () => {
  const { lista, publicadas, consultar } = preparar(45);
  const comUmIlegivel = async (pagina: number) => {
    const [, ...outras] = (await consultar(pagina)).map((cada) => cada.toJson());
    // The first record has no name and is left out, so 19 of 20 items arrive. The page still
    // counts as full, and the list isn't final.
    return lerOPossivel(
      () => registros(() => Empresa).deJson([{ id: 1 }, ...outras]),
      () => {},
    );
  };
  await lista.sincronizar(comUmIlegivel);
  expect(publicadas).toEqual([[19, false]]);
});

test('what is settled leaves the list, whoever brings the news', async () => {
  const armazem = armazemEmMemoria();
  const lista = new ListaPaginada(new EmpresaStore(armazem), new PaginaStore(armazem), {
    nome: 'empresas',
    ordem: (a, b) => a.id - b.id,
    pertence: ({ nome }) => nome !== 'Paga',
  });
  const ids = async () => (await lista.consultarTodos()).map(({ id }) => id);
  await lista.sincronizar(async () => [empresa(1), empresa(2), empresa(3), empresa(4, 'Paga')]);
  expect(await ids()).toEqual([1, 2, 3]);
  await lista.mudar(1, (atual) => atual.copyWith({ nome: 'Paga' }));
  // The caller still gets the settled item, although the list no longer holds it.
  expect(await lista.atualizar(async () => empresa(2, 'Paga'))).toMatchObject({ nome: 'Paga' });
  // Item 1 has left already, and fetching it again as settled doesn't bring it back.
  await lista.buscar(async () => [empresa(1, 'Paga')]);
  expect(await ids()).toEqual([3]);
});
