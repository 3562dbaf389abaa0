/*
 * Runs the repositories for plans, currencies, plan types, justifications and extra fields against
 * a test back-end, and checks what stays on the device when answers are late, broken or lost. Each
 * test starts its own back-end and gets its repositories through `ler`, so they work on one device
 * and share what is stored there. The back-end records its requests, and can be told to fail,
 * delay, hold or lose an answer. Such a disturbance has to be set before the call that it should
 * hit. Numbers such as 134 and 1010 are plans and expenses in the back-end's test data.
 */
import { expect, test, vi } from 'vitest';
import { ANA, prepararPlanos } from '#/features/planos/testes/prepararPlanos';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { CampoExtra } from '#/models/planos';
import type { Backend } from '../../../../backend/servidor';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { CampoExtraRepository, comCamposDaEmpresa } from './CampoExtraRepository';
import { JustificativasRepository } from './JustificativasRepository';
import { MoedaRepository } from './MoedaRepository';
import { DespesaForaDoPlanoException, PlanoRepository } from './PlanoRepository';
import { TipoPlanoRepository } from './TipoPlanoRepository';

// Four calls lead to three requests: once the final page has come, the last `carregarMais` neither
// asks nor publishes anything. The 20 plans of the first page are followed by a request that skips
// only 15, so neighbouring pages overlap by five. Thus the total grows by 15 to 35, and then by 10
// to 45.
test('plans come page by page, the latest first, and stay on the device', async () => {
  const backend = await backendDeTeste();
  const { ler } = await prepararPlanos(backend);
  const repositorio = ler(PlanoRepository);
  const totais: unknown[] = [];
  repositorio.planosAtualizados.ouvir(({ itens, ehPaginaFinal }) =>
    totais.push([itens.length, ehPaginaFinal]),
  );
  await repositorio.sincronizar(ANA);
  for (let vez = 0; vez < 3; vez++) await repositorio.carregarMais(ANA);
  expect(totais).toEqual([
    [20, false],
    [35, false],
    [45, true],
  ]);
  expect(consultasDe(backend).map(({ $skip, ordenacao, ordem }) => [$skip, ordenacao, ordem])).toEqual(
    ['0', '15', '30'].map((skip) => [skip, 'DataInicio', 'Decrescente']),
  );
  // Pages are requested with the latest plan first, but the stored list is sorted by `inicio` with
  // the earliest first.
  const inicios = (await repositorio.consultarTodos()).map(({ inicio }) => inicio.relogio);
  expect(inicios).toEqual(inicios.toSorted((a, b) => a - b));
});

// Text searches titles and asks for an order; digits go into `NumeroPlano` without one. The number
// stays a string all the way: as a JavaScript number, the last case would lose its leading zeros
// and its exact digits. A leading `#` is cut off before the digits are recognised.
test.each([
  [
    'Feira',
    ANA,
    { idSolicitanteOuFavorecido: '7', descricao: 'Feira', ordenacao: 'Plano', ordem: 'Decrescente' },
  ],
  ['a&b=c d', undefined, { descricao: 'a&b=c d', ordenacao: 'Plano', ordem: 'Decrescente' }],
  ['134', undefined, { NumeroPlano: '134' }],
  ['#134', undefined, { NumeroPlano: '134' }],
  [
    '00999999999999999999999',
    ANA,
    { idSolicitanteOuFavorecido: '7', NumeroPlano: '00999999999999999999999' },
  ],
])('%s is searched in titles, digits as a number, exactly as typed', async (texto, idUsuario, esperada) => {
  const backend = await backendDeTeste();
  const { ler } = await prepararPlanos(backend);
  await ler(PlanoRepository).pesquisarPlanos(texto, idUsuario);
  // `$select` is taken out so that the rest can be compared as a whole, which also shows that no
  // unexpected parameter was sent. The default `{}` lets a missing request fail in the comparison
  // below.
  const [{ $select, ...query } = {}] = consultasDe(backend);
  expect(query).toEqual({ $top: '20', $skip: '0', ...esperada });
});

/** The queries of all requests for lists of plans. */
const consultasDe = ({ requests }: Backend) =>
  requests.filter(({ path }) => path === '/api/core.1/expense/planos').map(({ query }) => query);

/**
 * Each row has the path below `/api/core.1/`, the repository class, the call that fetches from the
 * back-end and the one that reads what is stored. `as const` keeps the rows as tuples, so each
 * function stays typed for its own repository.
 */
const RECURSOS = [
  [
    'expense/planos',
    PlanoRepository,
    (planos: PlanoRepository) => planos.sincronizar(ANA),
    (planos: PlanoRepository) => planos.consultarTodos(),
  ],
  [
    'moedas',
    MoedaRepository,
    (moedas: MoedaRepository) => moedas.sincronizarMoedas(),
    (moedas: MoedaRepository) => moedas.consultarMoedasLocais(),
  ],
  [
    'expense/tiposPlano',
    TipoPlanoRepository,
    (tipos: TipoPlanoRepository) => tipos.sincronizarTiposPlano(),
    (tipos: TipoPlanoRepository) => tipos.consultarTiposPlanoLocais(),
  ],
  [
    'expense/justificativasPlano',
    JustificativasRepository,
    (justificativas: JustificativasRepository) => justificativas.sincronizarJustificativasDePlano(),
    (justificativas: JustificativasRepository) => justificativas.consultarJustificativasDePlano(),
  ],
] as const;

test.each(RECURSOS)(
  'what is stored of %s outlives every bad reply',
  async (caminho, classe, buscar, listar) => {
    const backend = await backendDeTeste();
    const { ler } = await prepararPlanos(backend);
    // The functions of the rows take different repositories, so no single class type would suit
    // them all. `never` can be passed to each of them.
    const repositorio = ler(classe as typeof PlanoRepository) as never;
    await buscar(repositorio);
    const guardados = await listar(repositorio);
    expect(guardados.length).toBeGreaterThan(0);
    // Two of these replies have status 200, so the status alone can't decide whether a reply may
    // replace the stored list. One is an object instead of a list, the other is JSON that breaks
    // off.
    const ruins = [
      { status: 200, body: { itens: [] } },
      { status: 200, body: '[{"id": 1,' },
      { status: 500, body: '<html>Erro</html>' },
    ];
    for (const resposta of ruins) {
      backend.fail(`GET /api/core.1/${caminho}`, resposta);
      await expect(buscar(repositorio)).rejects.toThrow();
      expect(await listar(repositorio)).toEqual(guardados);
    }
    // A body of `null` is valid JSON and counts as an empty list. Unlike the replies above, it
    // doesn't throw, and it does clear what is stored.
    backend.fail(`GET /api/core.1/${caminho}`, { status: 200, body: 'null' });
    await buscar(repositorio);
    expect(await listar(repositorio)).toEqual([]);
  },
);

test('a plan that isn’t stored is fetched; a deleted expense is removed from the stored plan and its total', async () => {
  const { ler } = await prepararPlanos(await backendDeTeste());
  const repositorio = ler(PlanoRepository);
  expect((await repositorio.consultarPlanoPorId(134)).despesas.map(({ id }) => id)).toEqual([1010, 1011]);
  // `consultarPlanoPorId` falls back to the back-end but doesn't store what it gets, so the device
  // still has no plans. Only `sincronizarPlanoPorId` stores the plan.
  expect(await repositorio.consultarTodos()).toEqual([]);

  await repositorio.sincronizarPlanoPorId(134);
  expect(await repositorio.consultarTodos()).toHaveLength(1);
  // The total has to be read before the deletion. Afterwards the stored plan loses the expense at
  // once, while `buscarTotais` replaces the total at some later time.
  const { totalDespesas } = await repositorio.consultarPlanoPorId(134);
  await repositorio.excluirDespesa(134, 1010);
  expect((await repositorio.consultarPlanoPorId(134)).despesas.map(({ id }) => id)).toEqual([1011]);
  // Nobody waits for the new total, so it arrives later.
  await vi.waitFor(async () =>
    expect((await repositorio.consultarPlanoPorId(134)).totalDespesas).toBeLessThan(totalDespesas),
  );
});

test('an expense counts as deleted if only the answer gets lost; one that has left its plan doesn’t', async () => {
  const backend = await backendDeTeste();
  const repositorio = (await prepararPlanos(backend)).ler(PlanoRepository);
  const despesa = '/api/core.1/expense/planos/134/despesas/1010';
  // Here nothing is deleted. The check after the failure still finds expense 1010 in the plan, so
  // the error reaches the caller.
  backend.fail(`DELETE ${despesa}`, { status: 502 });
  await expect(repositorio.excluirDespesa(134, 1010)).rejects.toThrow();
  // Now the expense is deleted but the answer is lost. The check no longer finds it, which counts
  // as success. The third call below fails even before it sends a DELETE, because
  // `consultarDespesaParaMudar` looks for the expense first.
  backend.dropAfterStoring(`DELETE ${despesa}`);
  await repositorio.excluirDespesa(134, 1010);
  await expect(repositorio.excluirDespesa(134, 1010)).rejects.toBeInstanceOf(DespesaForaDoPlanoException);
});

test('a plan whose answer was lost is there once, even if the app was killed in between', async () => {
  const { backend, armazem, ler, desligar } = await aparelhoDeTeste('ana');
  const modelo = await ler(PlanoRepository).consultarPlanoPorId(134);
  const novo = modelo.copyWith({ titulo: 'Visita a Belém' });
  // The back-end stores the plan but holds back its answer, so this call can't finish before the
  // device is switched off. Nobody awaits it, hence the `catch`.
  backend.holdAfterStoring('POST /api/core.1/expense/planos');
  void ler(PlanoRepository)
    .criarPlano(novo)
    .catch(() => undefined);
  // Once the POST has arrived, the attempt lies among the drafts already, since `criarPlano`
  // stores it before sending. Switching off earlier could leave nothing for the next start to
  // recognise.
  await vi.waitFor(() => expect(backend.requests.at(-1)?.method).toBe('POST'));
  desligar();
  // The second start gets the same `armazem` and so finds the stored attempt. As the new plan has
  // the same data, `criarPlano` first searches for a plan that the attempt didn't know, and takes
  // that one instead of creating another.
  const planos = (await aparelhoDeTeste(undefined, { backend, armazem })).ler(PlanoRepository);
  await planos.criarPlano(novo);
  expect(await planos.pesquisarPlanos(novo.titulo)).toHaveLength(1);
  // People may want a second one all the same.
  await planos.criarPlano(novo);
  // The success before has deleted the attempt and stored the plan. This call therefore begins a
  // new attempt, in which the first plan is already known and can't be mistaken for the result.
  expect(await planos.pesquisarPlanos(novo.titulo)).toHaveLength(2);
});

test('a new plan whose answer comes late keeps what has been changed meanwhile', async () => {
  const { backend, ler } = await aparelhoDeTeste('ana');
  const planos = ler(PlanoRepository);
  const novo = (await planos.consultarPlanoPorId(134)).copyWith({ titulo: 'Visita a Belém' });
  backend.delay('POST /api/core.1/expense/planos', 300);
  const criacao = planos.criarPlano(novo);
  const criado = await vi.waitFor(async () => {
    const [achado] = await planos.pesquisarPlanos(novo.titulo);
    // `expect.fail()` throws, which makes `waitFor` try again. Returning `undefined` would end the
    // wait before the back-end has the plan.
    return achado ?? expect.fail();
  });
  // The plan comes from a search, so the device may not have it yet. `mudarPlano` then changes the
  // plan that it is given. The delayed answer, which still has the old status, must not overwrite
  // this.
  await planos.mudarPlano(criado, (plano) => plano.copyWith({ status: 'Fechado' }));
  expect(await criacao).toMatchObject({ status: 'Fechado' });
  expect(await planos.consultarGuardados([criado.id])).toMatchObject([{ status: 'Fechado' }]);
});

// Expense 1010 exists all the time, so finding it again proves nothing. `ficouCom` compares the
// changed fields: after the 502 they still have their old values and the call fails; after the
// lost answer they have the new ones.
test.each([
  ['an exchange rate', { cambio: 5 }],
  ['a way of payment', { formaDePagamento: 'Faturado' }],
])('after a lost answer, %s counts as saved only if the back-end has it', async (_, mudanca) => {
  const backend = await backendDeTeste();
  const repositorio = (await prepararPlanos(backend)).ler(PlanoRepository);
  const despesa = await repositorio.consultarDespesa(134, 1010);
  const rota = 'POST /api/core.1/expense/planos/134/despesas/1010';
  backend.fail(rota, { status: 502 });
  const mudar = () => repositorio.adicionarDespesaAoPlano(134, despesa, mudanca);
  await expect(mudar()).rejects.toThrow();
  backend.dropAfterStoring(rota);
  expect(await mudar()).toMatchObject(mudanca);
});

test('a new expense is in its plan once, even if the plan is fetched before the answer arrives', async () => {
  const backend = await backendDeTeste();
  const { ler } = await prepararPlanos(backend);
  const repositorio = ler(PlanoRepository);
  const [modelo] = (await repositorio.consultarPlanoPorId(134)).despesas;
  if (!modelo) throw new Error('O plano 134 tem despesas');
  // Id 0 marks an expense that the back-end hasn't numbered yet, in the route as well as in the
  // copy below.
  backend.delay('POST /api/core.1/expense/planos/134/despesas/0', 200);
  const envio = repositorio.adicionarDespesaAoPlano(134, modelo.copyWith({ id: 0, nome: 'Café' }));
  await vi.waitFor(() => expect(backend.requests.at(-1)?.method).toBe('POST'));
  // This fetch may already bring the new expense with its real id. When the answer arrives,
  // `trocarDespesa` looks for that id as well as for 0, and so replaces the entry instead of
  // adding a second one.
  await repositorio.sincronizarPlanoPorId(134);
  await envio;
  const nomes = (await repositorio.consultarPlanoPorId(134)).despesas.map(({ nome }) => nome);
  expect(nomes.filter((nome) => nome === 'Café')).toHaveLength(1);
});

// Nothing is synchronised beforehand, so the search has to work while the device has no
// currencies. An empty text filters nothing out.
test('currencies are found by code and name, in upper and lower case, even on a new device', async () => {
  const { ler } = await prepararPlanos(await backendDeTeste());
  const codigos = async (texto: string) =>
    (await ler(MoedaRepository).consultarMoedasFiltradas(texto)).map(({ codigo }) => codigo);
  expect(await codigos('brl')).toEqual(['BRL']);
  expect(await codigos('REAL')).toEqual(['BRL']);
  expect((await codigos('')).length).toBeGreaterThan(1);
});

test('typed justifications keep their numbers as long as a policy uses them', async () => {
  const { ler } = await prepararPlanos(await backendDeTeste());
  const [planos, justificativas] = [ler(PlanoRepository), ler(JustificativasRepository)];
  await justificativas.sincronizarJustificativasDePlano();
  const [oferecida] = await justificativas.consultarJustificativasDePlano();
  await planos.sincronizar(ANA);
  const comPolitica = (await planos.consultarTodos()).find(({ politicas }) => politicas.length);
  const modelo = comPolitica?.politicas[0];
  if (!comPolitica || !modelo || !oferecida) throw new Error('O back-end de teste não tem políticas');
  // Replaces all policies of a stored plan with one for each text. Without texts, the plan has no
  // policies left.
  const digitar = async (idPlano: number, ...textos: string[]) => {
    const plano = await planos.consultarPlanoPorId(idPlano);
    const politicas = textos.map((justificativa) => modelo.copyWith({ justificativa }));
    await planos.atualizarPlano(plano.copyWith({ politicas }));
  };
  const digitadas = async () => {
    await justificativas.sincronizarJustificativasDePlanoDigitadas();
    return (await justificativas.consultarJustificativasDePlano())
      .filter(({ idPlano }) => idPlano === 131 || idPlano === 134)
      .map(({ id, idPlano, descricao }) => [id, idPlano, descricao]);
  };
  // Clears the justifications that the test data brings along, so that only the texts typed below
  // get numbers.
  for (const { id } of await planos.consultarTodos()) await digitar(id);

  // A text counts once per plan: the second 'Chuva' of plan 131 adds nothing, while plan 134 gets
  // an entry of its own. A text that the back-end offers anyway isn't listed as typed.
  await digitar(131, 'Chuva', 'Chuva', oferecida.descricao);
  await digitar(134, 'Chuva', 'Greve');
  expect(await digitadas()).toEqual([
    [1, 131, 'Chuva'],
    [2, 134, 'Chuva'],
    [3, 134, 'Greve'],
  ]);
  // Entries 1 and 2 disappear with their policies. 'Greve' keeps 3 although it now comes second,
  // and 'Atraso' gets 4 rather than a number that has become free.
  await digitar(131);
  await digitar(134, 'Atraso', 'Greve');
  expect(await digitadas()).toEqual([
    [3, 134, 'Greve'],
    [4, 134, 'Atraso'],
  ]);
});

test('the filled-in fields of a plan stay, and its company’s list adds those that are missing', async () => {
  const { ler } = await prepararPlanos(await backendDeTeste());
  const plano = await ler(PlanoRepository).consultarPlanoPorId(132);
  const daEmpresa = await ler(CampoExtraRepository).consultarNoServidor(plano.empresa);
  const [primeiro, ...outros] = daEmpresa;
  if (!primeiro) throw new Error('O back-end de teste não tem campos extras');
  // Shares only its id with the company's field. The different name shows which of the two wins,
  // and `toBe` below demands the very same object, not a merged copy.
  const preenchido = new CampoExtra({ id: primeiro.id, nome: 'Do plano', itens: [], idsPlanos: [132] });
  const { camposExtras: todos } = comCamposDaEmpresa(
    plano.copyWith({ camposExtras: [preenchido] }),
    daEmpresa,
  );
  expect(todos[0]).toBe(preenchido);
  // The values that people could choose must not count as chosen.
  expect(todos.slice(1).map(({ id, idsPlanos, itens }) => [id, idsPlanos, itens])).toEqual(
    outros.map(({ id }) => [id, [132], []]),
  );
});
