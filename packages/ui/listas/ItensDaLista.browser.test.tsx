/*
 * Draws lists in a browser with a real `ListaBloc`, while the data, the kind of network and the
 * focus of the screen are made up. A test describes the back-end as pages of names, `criarBloc`
 * makes a bloc of them, and the list starts to fetch once it is drawn. The tests then look at the
 * screen or at the state of the bloc: at notices and their roles, filters, later pages, order and
 * scrolling.
 */
import { cleanup, fireEvent, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, expect, test, vi } from 'vitest';
import { criarFiltro } from '#/base/contemTexto';
import { Emissor } from '#/base/Emissor';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ListaBloc } from '#/core/paginacao/ListaBloc';
import type { ListaPublicada } from '#/core/paginacao/ListaPaginada';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import type { Novidade } from '#/core/sincronizacao/Novidades';
import type { TipoDeRede } from '#/platform/rede.tipos';
import { fecharSobreposicoes, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { ItensDaLista } from './ItensDaLista';
import { PaginaDaLista } from './PaginaDaLista';
import { numeroNoCodigo } from './usePesquisaNaLista';

vi.mock('@react-navigation/native', async (original) => ({
  ...(await original<object>()),
  // There is no navigator here to ask. A list sends `AbrirListaEvent` only when it has the focus,
  // so with `false` it would never open.
  useIsFocused: () => true,
}));
// Browsers lack `global`, Node's name for this object. Imports run before this line, so it only
// helps code that reads the name later.
Object.assign(globalThis, { global: globalThis });
afterEach(async () => {
  // Overlays are closed while the tree that shows them is still mounted; `cleanup` then removes
  // it.
  await fecharSobreposicoes();
  cleanup();
});

interface Item {
  readonly id: number;
  readonly nome: string;
}
const comTexto = criarFiltro<Item>(({ nome }) => nome);

interface Caso {
  /**
   * Not readonly: a test changes the network after its bloc was made, and `tipo` reads this anew
   * at each call.
   */
  rede?: TipoDeRede;
  /** The pages that the back-end gives. It fails where one is missing. */
  readonly paginas?: readonly (readonly string[] | undefined)[];
  readonly filtro?: string;
}

function criarBloc(caso: Caso): ListaBloc<Item> {
  const { paginas = [] } = caso;
  const publicacoes = new Emissor<ListaPublicada<Item>>();
  // How many pages have been given. A failed fetch doesn't raise it, so another attempt asks for
  // the same page.
  let vindas = 0;
  const buscar = async () => {
    if (!paginas[vindas]) throw new Error('x');
    vindas++;
    // Each publication has all pages so far, sorted by name, not just the new one. The first item
    // of the second page gets id 1 * 100 + 0 = 100, so ids stay unique up to 100 names a page.
    const itens = paginas
      .slice(0, vindas)
      .flatMap((nomes = [], pagina) => nomes.map((nome, i) => ({ id: pagina * 100 + i, nome })))
      .sort((um, outro) => um.nome.localeCompare(outro.nome));
    publicacoes.emitir({ itens, ehPaginaFinal: vindas === paginas.length });
  };
  const fonte = {
    publicacoes,
    // Nothing is stored, and more may follow, so the first rows have to come from `buscar`.
    consultar: async () => ({ itens: [], ehPaginaFinal: false }),
    sincronizar: buscar,
    carregarMais: buscar,
  };
  const tipo = async () => caso.rede ?? 'wifi';
  const conexao = new ConnectivityService({ cabecalhos: {}, tipo, ouvir: () => () => {} });
  return new ListaBloc(fonte, 1, conexao, new AuxiliarDeSincronizacao(), new Emissor<Novidade>());
}

const comum = {
  desenhar: ({ nome }: Item) => <Text>{nome}</Text>,
  vazia: { imagem: 'checklist', texto: 'ausencia_planos_autorizacao' },
  falha: 'falha_sincronizar_autorizacoes',
} as const;

test.each<[string, Caso, string | RegExp, ('alert' | 'status')?]>([
  ['is empty', { paginas: [[]] }, 'Nenhum plano espera sua autorização', 'status'],
  ['can’t be fetched', {}, /Não conseguimos atualizar/, 'alert'],
  ['was never fetched, offline', { rede: 'nenhuma' }, /Você está sem internet/, 'alert'],
  [
    'has what people look for on its last page',
    { paginas: [['Um'], ['Dois'], ['Três']], filtro: 'tres' },
    'Três',
  ],
  [
    'hasn’t what people look for on any page',
    { paginas: [['Um'], ['Dois']], filtro: 'tres' },
    'Nenhum resultado',
    'status',
  ],
  [
    'may have what people look for on a page that can’t be fetched',
    { paginas: [['Um'], undefined], filtro: 'tres' },
    /Não conseguimos carregar mais/,
    'alert',
  ],
])('a list that %s says so, also to screen readers', async (_, caso, texto, papel) => {
  const { filtro = '' } = caso;
  renderComSobreposicoes(
    <ItensDaLista
      {...comum}
      bloc={criarBloc(caso)}
      filtrar={(itens) => comTexto(itens, filtro)}
      emPesquisa={filtro !== ''}
    />,
  );
  // A plain row such as "Três" has no such ancestor: both sides are then `undefined`, which is
  // what the case without a role expects.
  const aviso = (await screen.findByText(texto)).closest('[role="alert"], [role="status"]');
  expect(aviso?.role).toBe(papel);
});

test.each<[TipoDeRede, string | RegExp]>([
  ['wifi', /Não conseguimos atualizar/],
  ['nenhuma', 'Você está sem internet. Estes são os últimos dados guardados.'],
])('with the network %s, a list says that its rows are old, but not over a result', async (rede, texto) => {
  // One page only: the first fetch uses it up, so on wifi the next one throws, which gives the
  // failure that this test needs.
  const caso: Caso = { paginas: [['Um']] };
  const bloc = criarBloc(caso);
  renderComSobreposicoes(<ItensDaLista {...comum} bloc={bloc} />);
  await screen.findByText('Um');
  caso.rede = rede;
  const tentar = async () => {
    bloc.enviar({ caso: 'HaNovidadesEvent' });
    await vi.waitFor(() => expect(bloc.emCurso('SincronizarListaEvent')).toBe(false));
  };
  const resultado = mostrar(<Text>Pagamento confirmado</Text>, { tipo: 'tela' });
  await screen.findByText('Pagamento confirmado');
  await tentar();
  // A notice could come a little after the event has ended; without this wait, its absence would
  // prove nothing.
  await new Promise((pronto) => setTimeout(pronto, 50));
  expect(screen.queryByText(texto)).toBeNull();
  resultado.fechar();
  await tentar();
  await screen.findByText(texto);
});

test('if a filter leaves nothing of a page, the next one is loaded', async () => {
  const bloc = criarBloc({ paginas: [['Um'], ['Dois'], ['Três']] });
  // `emPesquisa` stays false, as a search would load all pages. Here loading stops at "Dois", so
  // the bloc has two items and never asks for "Três".
  renderComSobreposicoes(
    <ItensDaLista {...comum} bloc={bloc} filtrar={(itens) => comTexto(itens, 'dois')} />,
  );
  expect(await screen.findByText('Dois')).toBeTruthy();
  expect(bloc.state.itens).toHaveLength(2);
});

test('however far people have scrolled, a search shows the first of its results', async () => {
  // Even numbers are "Dia" and odd ones "Rua", so sorting puts 40 "Dia" rows first. "Rua 161" is
  // then the 71st row, far below the first screen, and "Rua 101" is the first result for "rua".
  const nomes = Array.from({ length: 80 }, (_, i) => `${i % 2 ? 'Rua' : 'Dia'} ${100 + i}`);
  const bloc = criarBloc({ paginas: [nomes] });
  const lista = (filtro: string) => (
    <ItensDaLista
      {...comum}
      bloc={bloc}
      desenhar={({ nome }: Item) => <Text style={{ height: 60 }}>{nome}</Text>}
      filtrar={(itens) => comTexto(itens, filtro)}
      emPesquisa={filtro !== ''}
    />
  );
  const { atualizar } = renderComSobreposicoes(lista(''));
  await screen.findByText('Dia 100');
  await expect
    .poll(() => {
      // The test doesn't know which element scrolls, so it moves every one; those that can't
      // scroll stay put. Rows are drawn only near the visible part, so it goes on in steps until
      // the row exists.
      for (const parte of document.querySelectorAll('div')) parte.scrollTop += 300;
      return screen.queryByText('Rua 161');
    })
    .toBeTruthy();
  atualizar(lista('rua'));
  const primeiro = await screen.findByText('Rua 101');
  // If the list kept its old position, this row would be above the top edge or not drawn at all.
  expect(primeiro.getBoundingClientRect().top).toBeGreaterThanOrEqual(0);
});

test('a later page stays below the first until people leave the list', async () => {
  const bloc = criarBloc({ paginas: [['Um'], ['Dois']] });
  const nomes = () => bloc.state.itens.map(({ nome }) => nome);
  const { unmount } = renderComSobreposicoes(<ItensDaLista {...comum} bloc={bloc} />);
  fireEvent.click(await screen.findByText('CARREGAR MAIS'));
  await screen.findByText('Dois');
  expect(nomes()).toEqual(['Um', 'Dois']);
  unmount();
  // Sorted by name, "Dois" comes first. Leaving sends `FecharListaEvent`, and the order is read
  // without waiting, so the bloc must apply it at once.
  expect(nomes()).toEqual(['Dois', 'Um']);
});

test('a list that is opened for one item shows that one, and no other that contains its number', async () => {
  // Ids count from 0, so "Este" has id 1, while the names of its neighbours contain a 1.
  const bloc = criarBloc({ paginas: [['Dia 1', 'Este', 'Rua 1']] });
  renderComSobreposicoes(
    <PaginaDaLista {...comum} bloc={bloc} titulo="Lista" comTexto={comTexto} procurado={1} />,
  );
  await screen.findByText('Este');
  expect(screen.queryByText(/1/)).toBeNull();
});

// The two items have ids 0 and 1, so 7 occurs in their names only.
test('a list says so if it doesn’t have the item that it was opened for, and shows no other instead', async () => {
  renderComSobreposicoes(
    <PaginaDaLista
      {...comum}
      bloc={criarBloc({ paginas: [['Dia 7', 'Rua 7']] })}
      titulo="Lista"
      comTexto={comTexto}
      procurado={7}
      semProcurado={{ imagem: 'checklist', texto: 'plano_sem_autorizacao_pendente' }}
    />,
  );
  await screen.findByText('Este plano não espera sua autorização');
  expect(screen.queryByText(/Dia 7/)).toBeNull();
});

// The number is taken from a full address with its scheme, even if more path follows it, and stays
// a string. A bare number doesn't count.
test.each([
  ['https://quelvar.example/expense/143/sumario', '143'],
  ['quelvar.example/expense/143', undefined],
  ['143', undefined],
])('the code %s names %s', (codigo, numero) => expect(numeroNoCodigo(codigo)).toBe(numero));
