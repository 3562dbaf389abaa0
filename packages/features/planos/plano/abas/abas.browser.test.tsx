/*
 * Draws the tabs of a plan in a real browser and checks what people see and which events their
 * actions send. `abrir` turns plain JSON into a plan, wraps it in an open state and renders one
 * tab with it, while a mock takes the place of the bloc. Nothing therefore changes by itself after
 * an event: a test that needs a later state renders the tab again with that state. Some tests
 * measure positions on the page, so they depend on real layout and scrolling.
 */
import { cleanup, fireEvent, screen, waitFor } from '@testing-library/react';
import type { ComponentType } from 'react';
import { View } from 'react-native';
import { afterEach, expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { Escopo } from '#/base/Escopo';
import { translate } from '#/core/i18n/traducoes';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { listasDoPlano } from '#/features/planos/plano/listasDoPlano';
import type { PlanoAberto } from '#/features/planos/plano/PlanoState';
import { despesa, plano as exemplo, itemDePlanejamento } from '#/models/exemplos';
import { Plano } from '#/models/planos';
import { GrupoDoUsuarioExpense, UsuarioExpense } from '#/models/usuarios';
import { usuarioAtual } from '#/ui/avatares/usuarioAtual';
import { puxar, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import type { AbaDoPlanoProps } from './AbaDoPlanoProps';
import { AbaDespesasDoPlano } from './despesas/AbaDespesasDoPlano';
import { AbaHistoricoDoPlano } from './historico/AbaHistoricoDoPlano';
import { AbaPlanejamentoDoPlano } from './planejamento/AbaPlanejamentoDoPlano';
import { AbaPoliticasDoPlano } from './politicas/AbaPoliticasDoPlano';
import { AbaSumarioDoPlano } from './sumario/AbaSumarioDoPlano';
import { GraficoDeDespesas } from './sumario/GraficoDeDespesas';

// The queries search the whole document, so what one test has drawn must be gone before the next.
// Tests that render twice also call this in between.
afterEach(cleanup);

/**
 * Holds just what the tabs ask for while they are drawn. The empty repository is enough because no
 * test presses the button that requests the plan's next step.
 */
const escopo = new Escopo(new Escopo())
  .prover(usuarioAtual, () => ({ state: {}, ouvir: () => () => undefined }))
  .prover<object>(PlanoRepository, () => ({}));
const semPoderes = new UsuarioExpense({ id: 7, nome: 'Ana' });
/**
 * The lists are emptied so that a test sees only the entries it passes itself, and none from the
 * example.
 */
const vazio = {
  ...exemplo,
  status: 'Aberto',
  moeda: 'BRL',
  despesas: [],
  itensDePlanejamento: [],
  politicas: [],
};

/**
 * `dados` overrides the plan's JSON before it is parsed, and `mudancas` overrides the finished
 * state. The state is returned because events carry its parsed objects, not the JSON that a test
 * has written.
 */
function abrir(
  Aba: ComponentType<AbaDoPlanoProps>,
  dados: object,
  { usuario = semPoderes, ...mudancas }: Partial<PlanoAberto> & { readonly usuario?: UsuarioExpense } = {},
) {
  const enviar = vi.fn();
  const estado: PlanoAberto = {
    ...listasDoPlano(Plano.fromJson({ ...vazio, ...dados })),
    caso: 'PlanoCarregado',
    justificativas: [],
    justificativasDasReservas: new Map(),
    despesasEmExclusao: [],
    cancelado: false,
    ...mudancas,
  };
  renderComSobreposicoes(<Aba estado={estado} enviar={enviar} usuario={usuario} />, escopo);
  return { enviar, estado };
}

const quadro = () => new Promise(requestAnimationFrame);
/**
 * Ids and names count from 1, so `despesas(3)` ends with id 3 and "Despesa 3". The tests find the
 * cards by these names.
 */
const despesas = (quantas: number, mudancas: object = {}) =>
  Array.from({ length: quantas }, (_, i) => ({
    ...despesa,
    id: i + 1,
    nome: `Despesa ${i + 1}`,
    ...mudancas,
  }));

/** The element that scrolls the list around this one. */
function rolagemDe(elemento: HTMLElement): HTMLElement {
  const { parentElement } = elemento;
  if (!parentElement) throw new Error('Nada rola');
  // Climbs from parent to parent until one scrolls vertically. If none does, the error above ends
  // the search at the root of the page.
  return ['auto', 'scroll'].includes(getComputedStyle(parentElement).overflowY)
    ? parentElement
    : rolagemDe(parentElement);
}

test('200 expenses can be scrolled without gaps', async () => {
  abrir(AbaDespesasDoPlano, { despesas: despesas(200) });
  const lista = rolagemDe(await screen.findByText('Despesa 1'));
  const { top, bottom } = lista.getBoundingClientRect();
  // `scrollTop` can be a fraction while the two heights are rounded, so the end counts as reached
  // one pixel early. Without that, the loop might never stop.
  const fim = () => lista.scrollTop + lista.clientHeight >= lista.scrollHeight - 1;
  let maiorVao = 0;
  while (!fim()) {
    lista.scrollTop += 400;
    // The list needs time to notice the scrolling and to draw the new rows before they are
    // measured.
    await quadro();
    await quadro();
    const linhas = screen
      .getAllByText(/^Despesa \d+$/)
      .map((texto) => texto.getBoundingClientRect().top)
      .filter((y) => y > top && y < bottom)
      .sort((a, b) => a - b);
    // The edges of the visible area count as well, so rows missing at the top or bottom also make
    // a gap. At the end of the list the last row takes the place of the bottom, as the space after
    // it is no gap.
    const fronteiras = [top, ...linhas, fim() ? (linhas.at(-1) ?? top) : bottom];
    // With edges at 100 and 380 and rows at 150 and 270, the distances are 50, 120 and 110, so 120
    // is kept. The first entry has no predecessor and gives 0.
    maiorVao = Math.max(maiorVao, ...fronteiras.map((y, i) => y - (fronteiras[i - 1] ?? y)));
  }
  // The height of a card and the space below it.
  expect(maiorVao).toBeLessThan(130);
  expect(screen.getByText('Despesa 200')).toBeTruthy();
});

test('only an expense that nobody was asked to approve can be deleted, and only its card waits for that', async () => {
  const [nova, outra, enviada] = despesas(3);
  const dados = { despesas: [nova, outra, { ...enviada, status: 'Autorizacao' }] };
  const { enviar, estado } = abrir(AbaDespesasDoPlano, dados);
  const excluir = await screen.findAllByRole('button', { name: /^Excluir despesa: / });
  expect(excluir).toHaveLength(2);

  // The button is under the card until people pull the card aside.
  const cartao = screen.getByText('Despesa 1');
  await puxar(cartao, { x: -200 });
  // The browser clicks what the mouse was pulled across. That must not open the expense.
  fireEvent.click(cartao);
  await quadro();
  expect(screen.queryByRole('dialog')).toBeNull();
  // Waits until the button is the topmost element at this point, which shows that the card has
  // moved off it. The click below wouldn't prove that, since `fireEvent` also reaches covered
  // elements.
  await vi.waitFor(() => expect(excluir[0]?.contains(document.elementFromPoint(330, 50))).toBe(true));
  fireEvent.click(excluir[0] as HTMLElement);
  expect(enviar).toHaveBeenCalledExactlyOnceWith({
    caso: 'ExcluirDespesaDoPlanoEvent',
    despesa: estado.despesas[0],
  });
  cleanup();

  // The same plan again, now with expense 1 marked as being deleted: a progress bar replaces its
  // card, and the card of expense 2 stays.
  abrir(AbaDespesasDoPlano, dados, { despesasEmExclusao: [1] });
  await screen.findByRole('progressbar');
  expect(screen.queryByText('Despesa 1')).toBeNull();
  expect(screen.getByText('Despesa 2')).toBeTruthy();
});

const requisitante = semPoderes.copyWith({ isSolicitante: true });
const financeiro = semPoderes.copyWith({ isFinanceiro: true });
// The columns are the button, the tab, the plan's status, the user and whether the button appears.
// Being a requester isn't enough without the matching permission. The finance user may add an
// expense even to a closed plan, but an advance only to an open one. The row's number in the title
// tells apart cases with the same button.
test.each([
  ['Adicionar despesa', AbaDespesasDoPlano, 'Aberto', semPoderes, false],
  ['Adicionar despesa', AbaDespesasDoPlano, 'Aberto', requisitante, false],
  ['Adicionar despesa', AbaDespesasDoPlano, 'Aberto', requisitante.copyWith({ registraDespesa: true }), true],
  ['Adicionar despesa', AbaDespesasDoPlano, 'Fechado', financeiro, true],
  ['Adicionar adiantamento', AbaPlanejamentoDoPlano, 'Aberto', requisitante, false],
  [
    'Adicionar adiantamento',
    AbaPlanejamentoDoPlano,
    'Aberto',
    requisitante.copyWith({ solicitaAdiantamentos: true }),
    true,
  ],
  ['Adicionar adiantamento', AbaPlanejamentoDoPlano, 'Aberto', financeiro, true],
  ['Adicionar adiantamento', AbaPlanejamentoDoPlano, 'Fechado', financeiro, false],
] as const)('%s (%#)', async (botao, Aba, status, usuario, pode) => {
  abrir(Aba, { status }, { usuario });
  // Without this wait, a button that is expected to be missing could be missing only because
  // nothing is drawn yet.
  await screen.findByRole('heading');
  expect(screen.queryByRole('button', { name: botao }) !== null).toBe(pode);
});

test('planned items show their amounts in the plan’s currency', async () => {
  // A converted total of 0 is a real amount and must appear as 0,00, not as the base of 100. The
  // second item has no converted total, so its base of 1234.5 appears.
  const valor = { valorBase: 100, totalConvertido: 0 };
  const comum = { ...itemDePlanejamento, servico: null, status: 'Criado', data: '2024-03-05T00:00:00.000' };
  abrir(AbaPlanejamentoDoPlano, {
    moeda: 'EUR',
    itensDePlanejamento: [
      { ...comum, id: 1, nome: '', dataFim: null, valor },
      { ...comum, id: 2, nome: 'Frete', dataFim: '2024-03-07T00:00:00.000', valor: { valorBase: 1234.5 } },
    ],
  });
  // `textContent` joins the texts without spaces, which is why the patterns have the status right
  // behind the amount. Their `\s` also matches a no-break space after the currency sign.
  const [semNome, frete] = (await screen.findAllByRole('button')).map(({ textContent }) => textContent);
  expect(semNome).toMatch(/<Não Identificado>.*05\/03\/2024€\s0,00Criado$/);
  expect(frete).toMatch(/Frete.*05\/03\/2024 a 07\/03\/2024€\s1\.234,50Criado$/);
});

test('the legend of the pie has room for its percentages on narrow phones, too', () => {
  const fatias = [
    { nome: 'Alimentação', total: 3 },
    { nome: 'Hospedagem', total: 1 },
  ];
  renderComSobreposicoes(
    <View style={{ width: 240 }}>
      <GraficoDeDespesas fatias={fatias} />
    </View>,
  );
  // 3 of 4 is 75%. The position is measured from the window's left edge, so 240 is the right limit
  // only while the box begins there.
  expect(screen.getByText('75%').getBoundingClientRect().right).toBeLessThanOrEqual(240);
});

test('the history begins with the newest entry; those of today show only the time', async () => {
  const agora = DataHora.agora();
  // The start of the day makes the expected time 00:00, whatever the hour of the test. The entries
  // are passed as 1, 2, 3 and must appear as 2, 3, 1, because 10:00 is later than 09:07 on the
  // same day.
  const hoje = agora.inicioDoDia;
  const registro = (id: number, data: DataHora) => ({ id, data: data.toJSON(), operacao: `Passo ${id}` });
  abrir(AbaHistoricoDoPlano, {
    historicos: [
      registro(1, DataHora.de(2024, 3, 5, 9, 7)),
      registro(2, hoje),
      registro(3, DataHora.de(2024, 3, 5, 10)),
    ],
  });
  await screen.findByText('Passo 1');
  // Each entry begins with the letter that replaces the person's picture.
  expect(document.body.textContent?.split('DDesconhecido').slice(1)).toEqual([
    '00:00Passo 2D',
    '5 de mar.Passo 310:00D',
    '5 de mar.Passo 109:07',
  ]);
});

const bloqueada = { id: 1, status: 'Violada', tipo: 'PoliticaDespesa', tratamento: 'bloqueia' };
test('the person who has unlocked a policy is named; only some people may do it', async () => {
  const chefe = semPoderes.copyWith({
    grupos: [new GrupoDoUsuarioExpense({ id: 5, nome: 'Controladoria', desbloqueiaPoliticas: true })],
  });
  const liberada = { ...bloqueada, id: 2, desbloqueadoPor: { id: 9, nome: 'Carla' } };
  // Both users see the same two policies. The one already unlocked names Carla to both, while the
  // blocked one has a button only for the user whose group may unlock.
  for (const [usuario, botoes] of [
    [semPoderes, ['Desbloqueada por Carla']],
    [chefe, ['Desbloquear política', 'Desbloqueada por Carla']],
  ] as const) {
    abrir(AbaPoliticasDoPlano, { politicas: [bloqueada, liberada] }, { usuario });
    const achados = await screen.findAllByRole('button');
    expect(achados.map((botao) => botao.getAttribute('aria-label'))).toEqual(botoes);
    cleanup();
  }
});

test('a typed justification must have a text, which is still there after people have been on another tab', async () => {
  const { enviar } = abrir(AbaPoliticasDoPlano, { politicas: [{ ...bloqueada, tratamento: 'Justifica' }] });
  fireEvent.click(await screen.findByRole('combobox'));
  fireEvent.click(await screen.findByText(translate('digite_o_motivo')));
  const campo = await screen.findByRole('textbox', { name: translate('motivo') });
  // Spaces alone count as no text: the alert appears and no event is sent.
  fireEvent.change(campo, { target: { value: '  ' } });
  fireEvent.click(screen.getByText(translate('confirmar')));
  expect(await screen.findByRole('alert')).toHaveProperty('textContent', translate('campo_nao_informado'));
  expect(enviar).not.toHaveBeenCalled();

  fireEvent.change(campo, { target: { value: ' Greve ' } });
  // The alert must go away once there is text, before people confirm again.
  await waitFor(() => expect(screen.queryByRole('alert')).toBeNull());
  fireEvent.click(screen.getByText(translate('confirmar')));
  // The event carries the text without the spaces around it.
  expect(enviar.mock.calls[0]?.[0]).toMatchObject({
    justificativa: { descricao: 'Greve', isDigitada: true },
  });

  cleanup();
  const motivo = () => screen.queryByRole<HTMLInputElement>('textbox', { name: translate('motivo') });
  abrir(AbaPoliticasDoPlano, { politicas: [{ ...bloqueada, tratamento: 'Justifica' }] });
  await screen.findByRole('combobox');
  // The new tab shows the text as it was typed, spaces included, so the draft outlives the
  // component that was removed. This relies on the typing earlier in this test and on the policy
  // being the same.
  expect(motivo()?.value).toBe(' Greve ');
  cleanup();
  // Once the policy has a justification, the field is gone, even though a draft was typed for it
  // before.
  const justificada = { ...bloqueada, tratamento: 'Justifica', justificativa: 'Greve' };
  abrir(AbaPoliticasDoPlano, { politicas: [justificada] });
  await screen.findByRole('combobox');
  expect(motivo()).toBeNull();
});

test('the summary adds up the expenses, and says in words what the pie chart shows', async () => {
  const tipo = (id: number, nome: string) => ({ id, nome, categoria: 'Transporte' });
  // The base is 1 everywhere, so a sum over the wrong field would give different totals.
  const gasto = (id: number, nome: string, totalConvertido: number) => ({
    ...despesa,
    tipo: tipo(id, nome),
    valor: { valorBase: 1, totalConvertido },
  });
  // The two taxi rides add up to 0.3 of 0.4, which is 75%. In binary, 0.1 + 0.2 isn't exactly 0.3,
  // so the text also depends on rounding. The type with a total of 0 is left out of the chart's
  // description but keeps its line in the list.
  abrir(AbaSumarioDoPlano, {
    titulo: 'Obra',
    despesas: [gasto(1, 'Táxi', 0.1), gasto(1, 'Táxi', 0.2), gasto(2, 'Ônibus', 0.1), gasto(3, 'Metrô', 0)],
  });
  await screen.findByRole('img', { name: 'Despesas por categoria: Táxi 75%, Ônibus 25%' });
  expect(document.body.textContent).toMatch(/TáxiR\$\s0,30.?ÔnibusR\$\s0,10.?MetrôR\$\s0,00/);

  // The summary starts collapsed, and the beneficiary appears in its button only after the click.
  const resumo = screen.getByRole('button', { expanded: false });
  expect(screen.queryByRole('button', { name: /Favorecido/ })).toBeNull();
  fireEvent.click(resumo);
  await screen.findByRole('button', { name: /Favorecido:.*Ana Duarte/, expanded: true });
});
