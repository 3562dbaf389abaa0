/*
 * Drives the dialogs, sheets and calendar in a real browser and checks the value that each one
 * answers with. A test mounts the overlay host, calls a function that opens an overlay, and
 * usually keeps the promise without awaiting it, because it settles only once the overlay is
 * answered or dismissed. It then finds controls by their role and visible name, taps them, and
 * awaits the promise last. The language and the open overlays outlive a single render, so they are
 * reset after each test.
 */
import { cleanup, fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { DataHora } from '#/base/DataHora';
import { Escopo } from '#/base/Escopo';
import { GeneralException } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { usarIdioma } from '#/core/i18n/traducoes';
import { naRede } from '#/core/pesquisa/PesquisaBloc';
import type { TipoDeRede } from '#/platform/rede.tipos';
import { fecharSobreposicoes, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { convidarParaALoja } from './convidarParaALoja';
import { escolherPesquisando } from './escolherPesquisando';
import { exibirModal } from './exibirModal';
import { exibirOpcoes } from './exibirOpcoes';
import { mostrarDialogoDescricao } from './mostrarDialogoDescricao';

// Most tests look for Portuguese labels, so the language that the Spanish test sets must not leak.
// Overlays are closed while their host is still mounted, before `cleanup` removes it.
afterEach(async () => {
  usarIdioma('pt-br');
  await fecharSobreposicoes();
  cleanup();
});

/**
 * `findByRole` waits for the button, so this can follow directly on the call that opens an
 * overlay. A string name must match in full.
 */
const tocar = async (nome: string) => userEvent.click(await screen.findByRole('button', { name: nome }));

test.each([
  ['yes', 'Sim', true],
  ['no', 'Não', false],
])('a question answers %s', async (_, botao, resposta) => {
  renderComSobreposicoes();
  const pergunta = mostrarDialogoDescricao({ titulo: 'Excluir?', descricao: 'Não volta mais.' });
  await tocar(botao);
  expect(await pergunta).toBe(resposta);
});

test('a question answers with its own value, and nothing when it is dismissed', async () => {
  renderComSobreposicoes();
  const comValor = mostrarDialogoDescricao({ descricao: 'Abrir o plano?', valor: 4821, sim: 'Abrir' });
  await tocar('Abrir');
  expect(await comValor).toBe(4821);
  // Clears away the first question, so that Escape below has only the second one to dismiss.
  await fecharSobreposicoes();

  const dispensada = mostrarDialogoDescricao({ descricao: 'Abrir?' });
  await screen.findByText('Abrir?');
  await userEvent.keyboard('{Escape}');
  // Dismissing differs from "no": the button answers `false`, Escape answers `undefined`.
  expect(await dispensada).toBeUndefined();
});

test('however long an explanation is, people see the button under it', async () => {
  renderComSobreposicoes();
  // 50 characters repeated 60 times give 3000, meant to be more than the dialog's `maxHeight` can
  // show without scrolling.
  const texto = 'Uma versão mais nova pode resolver este problema. '.repeat(60);
  void convidarParaALoja({ titulo: 'Há uma versão nova', imagem: 'checklist', texto, sim: 'Abrir loja' });
  const botao = await screen.findByRole('button', { name: 'Abrir loja' });
  // Polled, because the button can be found before the layout has settled.
  await expect.poll(() => botao.getBoundingClientRect().bottom).toBeLessThan(innerHeight);
});

test('no button takes width from a title: with large letters its words would break', async () => {
  renderComSobreposicoes();
  const texto = 'Uma versão mais nova pode resolver este problema. '.repeat(2);
  void convidarParaALoja({ titulo: 'Versão antiga', imagem: 'checklist', texto, sim: 'Abrir' });
  const larguraDe = async (qual: RegExp) => (await screen.findByText(qual)).getBoundingClientRect().width;
  // The explanation's width is the measure. A close button in the title's own row would leave the
  // title narrower than that.
  expect(await larguraDe(/antiga/)).toBeGreaterThanOrEqual(await larguraDe(/mais nova/));
});

test('an option runs once, however often it is tapped', async () => {
  renderComSobreposicoes();
  const acao = vi.fn(async () => 'saiu');
  const resposta = exibirOpcoes([
    { rotulo: 'Sair', icone: 'logout', acao },
    { rotulo: 'Ficar', acao: () => expect.unreachable() },
  ]);
  // `exibirOpcoes` runs the action after its sheet has answered, not in the tap handler, so the
  // second click of the pair can't start it again.
  await userEvent.dblClick(await screen.findByRole('menuitem', { name: 'Sair' }));
  expect(await resposta).toBe('saiu');
  expect(acao).toHaveBeenCalledOnce();
});

test('a search that fails isn’t called empty, and finds something when it is repeated', async () => {
  renderComSobreposicoes();
  // Only the first call rejects, which is the search with an empty text on opening; later calls
  // fall back to `['Real']`.
  const procurar = vi.fn(async () => ['Real']).mockRejectedValueOnce(new GeneralException('sem resposta'));
  const escolha = escolherPesquisando({
    titulo: 'Moeda',
    lugares: [procurar],
    chave: (moeda) => moeda,
    textoDe: (moeda) => moeda,
  });
  await screen.findByText('Não conseguimos carregar as opções. Tente novamente.');
  expect(screen.queryByText('Nenhum resultado')).toBeNull();
  await tocar('Tentar novamente');
  await tocar('Real');
  expect(await escolha).toBe('Real');
});

test('what a search lacked offline is added once there is a connection', async () => {
  let tipo: TipoDeRede = 'nenhuma';
  let mudar = (_: TipoDeRede) => {};
  // A network under the test's control: `tipo` is read afresh at each call, and `ouvir` hands the
  // service's listener to `mudar`.
  const rede = {
    cabecalhos: {},
    tipo: async () => tipo,
    ouvir: (ouvinte: typeof mudar) => {
      mudar = ouvinte;
      return () => {};
    },
  };
  const conexao = new ConnectivityService(rede);
  renderComSobreposicoes(
    null,
    new Escopo().prover(ConnectivityService, () => conexao),
  );
  const escolha = escolherPesquisando({
    titulo: 'Moeda',
    lugares: [naRede<string>(conexao, async () => ['Real'])],
    chave: (moeda) => moeda,
    textoDe: (moeda) => moeda,
  });
  await screen.findByText('Você está sem internet. Conecte-se para ver as opções.');
  // Changed before the listener is told, so that asking `tipo()` again agrees with the news.
  tipo = 'wifi';
  mudar(tipo);
  // Nobody taps a retry button here: the list must repeat its search by itself.
  await tocar('Real');
  expect(await escolha).toBe('Real');
});

const marco = (dia: number) => DataHora.de(2024, 3, dia);
const limites = { primeiraData: marco(4), ultimaData: marco(28) };

// In the third case 20 starts a range, 5 is earlier and so starts another, and 6 ends that one: 5
// to 6. With `intervalo: false` no tap ends a range, so 20 simply replaces 5.
test.each([
  ['a range', {}, [5, 20], { inicio: marco(5), fim: marco(20) }],
  ['a range that only starts', {}, [5], { inicio: marco(5) }],
  ['a range begun anew by an earlier day', {}, [20, 5, 6], { inicio: marco(5), fim: marco(6) }],
  ['one day', { intervalo: false }, [5, 20], { inicio: marco(20) }],
])('the calendar gives %s', async (_, opcoes, dias, resultado) => {
  renderComSobreposicoes();
  const resposta = exibirModal({ ...limites, ...opcoes });
  await screen.findByText('março de 2024');
  // Today has a ring, and isn't chosen: somebody would think that their payment is scheduled.
  expect(screen.getByRole('button', { name: 'OK' }).ariaDisabled).toBe('true');
  for (const dia of dias) {
    const botao = screen.getByRole('button', { name: `${dia} de março de 2024` });
    fireEvent.click(botao);
    // Reads the element found before the tap, so the calendar must update that day's button and
    // not replace it.
    expect(botao.ariaPressed).toBe('true');
  }
  await tocar('OK');
  expect(await resposta).toEqual(resultado);
});

test('a chosen 29 February becomes the 28th in another year', async () => {
  renderComSobreposicoes();
  const resposta = exibirModal({ intervalo: false, atual: DataHora.de(1988, 2, 29) });
  await tocar('Escolher o ano');
  await tocar('1990');
  await tocar('OK');
  // Day 0 of March 1990 is 28 February, and the smaller of 29 and 28 is kept. Only single-day mode
  // moves the choice along with the year.
  expect(await resposta).toEqual({ inicio: DataHora.de(1990, 2, 28) });
});

test('the calendar keeps to its limits and uses the app’s language', async () => {
  // Must precede the opening, since the date formatters take the language in use when they are
  // built.
  usarIdioma('es-es');
  renderComSobreposicoes();
  const resposta = exibirModal(limites);
  await screen.findByText('marzo de 2024');
  // Both limits can themselves be chosen: 4 and 28 are enabled, 3 and 29 are not.
  const desligado = (nome: string) => screen.getByRole('button', { name: nome }).ariaDisabled;
  expect(desligado('3 de marzo de 2024')).toBe('true');
  expect(desligado('4 de marzo de 2024')).not.toBe('true');
  expect(desligado('28 de marzo de 2024')).not.toBe('true');
  expect(desligado('29 de marzo de 2024')).toBe('true');
  await tocar('Cancelar');
  expect(await resposta).toBeUndefined();
});
