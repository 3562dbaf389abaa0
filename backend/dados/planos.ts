import type { Dados } from '../nucleo/dados';
import { construtorDePlanos } from './construtorDePlanos';
import { pessoaPorId } from './pessoas';
import { type Plano, registrarNoHistorico } from './plano';
import { planejarViagensPassadas } from './planosDeViagensPassadas';
import { tiposDePlano } from './tiposDePlano';

/** All plans by id. */
export const planos = (dados: Dados): Map<number, Plano> => {
  const pessoa = pessoaPorId(dados);
  // The destructuring goes by position, so the ids have to stay in the order of the names on the
  // left.
  const [bruno, carla, fabio, karina] = [pessoa(8), pessoa(9), pessoa(12), pessoa(18)];
  // This type has no currency of its own, so both plans below that use it pass `moeda` themselves.
  const { internacional } = dados.ler(tiposDePlano);
  const construtor = construtorDePlanos(dados);
  const { todos, plano, despesa, planejar, pedirAutorizacao, vincular, politicas } = construtor;

  const recife = plano(131, 'Visita a clientes em Recife', [-6, 8], {
    descricao: 'Três clientes e a obra do terminal',
    motivo: { nome: 'Comercial' },
  });
  planejar(recife, 2001, 'Refeições', 320);
  vincular(recife, 503, 2002);

  // The shares of the two cost centres add up to one, 0.6 + 0.4. Keep that sum when changing
  // either.
  const curitiba = plano(132, 'Treinamento em Curitiba', [-12, 2], {
    atividade: { nome: 'Capacitação' },
    projeto: { nome: 'Escola de Campo' },
    fornecedor: { nome: 'Instituto Araucária' },
    camposExtras: [
      {
        valor: { id: 182, nome: 'Frente de trabalho' },
        itens: [{ valor: { nome: 'Escritório' } }],
        obrigatorio: false,
      },
    ],
    centrosDeCusto: [
      { id: 191, centroDeCusto: { nome: 'Engenharia' }, rateio: 0.6 },
      { id: 192, centroDeCusto: { nome: 'Recursos humanos' }, rateio: 0.4 },
    ],
  });
  despesa(curitiba, 'Táxi aeroporto', 'taxi', { id: 1001, total: 58.9, em: [0, 8], recibo: 'taxi' });
  // The key `formaPagto` is present with the value undefined, which differs from leaving it out:
  // in an object spread it overwrites a value that was there before.
  const semForma = { formaPagto: undefined, reembolsavel: false };
  despesa(curitiba, 'Almoço com cliente', 'refeicao', {
    id: 1002,
    total: 132.4,
    em: [1, 13],
    recibo: 'almoco',
    ...semForma,
  });
  despesa(curitiba, 'Apostilas', 'papelaria', { id: 1003, total: 24.5, em: [2, 9], ...semForma });

  // Nothing else is added to this plan, so the result isn't kept.
  plano(133, 'Manutenção em Betim (recusa despesas)', [-4, 5], { recusaDespesas: true });

  const feira = plano(134, 'Feira de máquinas em São Paulo', [-2, 10]);
  despesa(feira, 'Ingresso da feira', 'papelaria', { id: 1010, total: 90, em: [0, 10] });
  despesa(feira, 'Táxi até o pavilhão', 'taxi', {
    id: 1011,
    total: 41.6,
    em: [1, 9],
    recibo: 'taxi',
    status: 'Autorizacao',
  });
  vincular(feira, 508);
  pedirAutorizacao(feira, fabio, 'feira-134');

  // The dinner is in USD while its plan is in EUR, a case where the two currencies differ.
  const lisboa = plano(135, 'Congresso em Lisboa', [-9, -3], { tipo: internacional, moeda: 'EUR' });
  despesa(lisboa, 'Jantar', 'refeicao', {
    id: 1020,
    total: 48,
    moeda: 'USD',
    em: [1, 21],
    recibo: 'almoco',
  });

  const deBruno = { favorecido: bruno };
  const joinville = plano(136, 'Obra em Joinville', [-18, -11], deBruno);
  // `as const` keeps the literal type instead of widening it to string, so the spread still fits a
  // parameter that accepts only certain statuses.
  const emConferencia = { status: 'Conferencia' } as const;
  despesa(joinville, 'Almoço da equipe', 'refeicao', {
    id: 1030,
    total: 100,
    recibo: 'almoco',
    ...emConferencia,
  });
  despesa(joinville, 'Hotel da obra', 'hospedagem', {
    id: 1031,
    total: 200,
    em: [1, 12],
    recibo: 'hotel',
    ...emConferencia,
  });
  despesa(joinville, 'Táxis da semana', 'taxi', {
    id: 1032,
    total: 300,
    em: [5, 18],
    recibo: 'taxi',
    ...emConferencia,
  });
  despesa(joinville, 'Ida ao canteiro', 'quilometragem', {
    id: 1033,
    total: 120,
    em: [2, 7],
    ...emConferencia,
  });
  planejar(
    plano(137, 'Obra em Chapecó', [3, 9], deBruno),
    2010,
    'Adiantamento para refeições',
    450,
    'Conferencia',
  );

  const natal = plano(138, 'Auditoria em Natal', [-30, -26], deBruno);
  // `idPagamento` ties both expenses to payment 51 below, whose amount has to be their sum: 690 +
  // 150 = 840.
  const autorizada = { status: 'Autorizado', idPagamento: 51 } as const;
  despesa(natal, 'Hotel', 'hospedagem', { id: 1034, total: 690, recibo: 'hotel', ...autorizada });
  despesa(natal, 'Jantares', 'refeicao', {
    id: 1035,
    total: 150,
    em: [1, 20],
    recibo: 'almoco',
    ...autorizada,
  });
  natal.pagamentos.push({
    id: 51,
    tipo: 'Reembolso',
    valor: 840,
    moeda: 'BRL',
    status: 'Pendente',
    referencia: '138/1',
  });
  // The repayment has its own id and isn't deducted from payment 51, which stays at the full sum
  // of the expenses.
  natal.devolucoes.push({ id: 52, valor: 75.3, moeda: 'BRL', status: 'Pendente', referencia: '138/2' });

  // The payment and the repayment have the same id on purpose, to test that the app doesn't confuse them.
  const manaus = plano(139, 'Vistoria em Manaus', [12, 16], deBruno);
  const dataPagamento = dados.hoje.mais({ dias: 10 });
  const adiantamento = {
    id: 53,
    tipo: 'Adiantamento',
    valor: 500,
    moeda: 'BRL',
    status: 'Agendado',
    dataPagamento,
  };
  // The same object goes into the planned item and into the plan's payments, so a later change to
  // it shows in both places. Its date, ten days ahead, is two days before the trip starts.
  planejar(manaus, 2011, 'Adiantamento', 500, 'Autorizado').pagamento = adiantamento;
  manaus.pagamentos.push(adiantamento);
  manaus.devolucoes.push({ id: 53, valor: 62.8, moeda: 'BRL', status: 'Pendente' });

  const goiania = plano(140, 'Visita a Goiânia', [-64, -61], deBruno);
  despesa(goiania, 'Táxis', 'taxi', {
    id: 1036,
    total: 96.4,
    recibo: 'taxi',
    status: 'Pago',
    idPagamento: 54,
  });
  // Shared by the payment and the repayment here and by the payment of plan 141, which needs
  // another date. A property written after a spread wins, so that `dataPagamento` has to stay
  // below `...pago`.
  const pago = { moeda: 'BRL', status: 'Pago', dataPagamento: dados.hoje.mais({ dias: -40 }) };
  goiania.pagamentos.push({ id: 54, tipo: 'Reembolso', valor: 96.4, ...pago });
  goiania.devolucoes.push({ id: 55, valor: 18.6, ...pago });

  const gramado = plano(141, 'Convenção em Gramado', [-46, -42]);
  despesa(gramado, 'Hotel da convenção', 'hospedagem', {
    id: 1037,
    total: 1240,
    recibo: 'hotel',
    status: 'Pago',
  });
  despesa(gramado, 'Traslado', 'taxi', {
    id: 1038,
    total: 86.5,
    em: [0, 10],
    recibo: 'taxi',
    status: 'Pago',
  });
  gramado.status = 'Fechado';
  // The same moment as the first history entry below, where i is 0.
  gramado.dataPrestacaoDeContas = dados.hoje.mais({ dias: -40, horas: 10 });
  // The amount is the sum of the two expenses, 1240 + 86.5.
  gramado.pagamentos.push({
    id: 56,
    tipo: 'Reembolso',
    valor: 1326.5,
    ...pago,
    dataPagamento: dados.hoje.mais({ dias: -35 }),
  });
  // The index sets the day: entry i is dated i - 40 days from today, so the refund at index 5
  // falls on day -35, like payment 56 above, and the closing on day -34. Without the cast the
  // inner arrays would be inferred as lists of mixed values, not as pairs. The refund names nobody
  // and is recorded without a person.
  for (const [i, [operacao, quem]] of [
    ['Prestação de contas solicitada', 7],
    ['Despesas devolvidas pelo conferente', 10],
    ['Prestação de contas solicitada', 7],
    ['Despesas autorizadas', 9],
    ['Despesas conferidas', 10],
    ['Reembolso pago', undefined],
    ['Plano fechado', 7],
  ].entries() as ArrayIterator<[number, [string, number | undefined]]>) {
    registrarNoHistorico(
      gramado,
      operacao,
      dados.hoje.mais({ dias: i - 40, horas: 10 }),
      quem ? pessoa(quem) : undefined,
    );
  }

  const macae = plano(142, 'Inspeção em Macaé', [-20, -5]);
  despesa(macae, 'Jantar da equipe', 'refeicao', { id: 1040, total: 214.7, em: [0, 20], recibo: 'almoco' });
  despesa(macae, 'Almoço na plataforma', 'refeicao', {
    id: 1041,
    total: 63.2,
    em: [1, 13],
    recibo: 'almoco',
  });
  vincular(macae, 510);
  // Repeats the id and name of the meal type that the expenses use, so the two have to stay equal.
  const refeicao = { tipoItemPlano: { id: 111, nome: 'Refeição' }, moeda: 'BRL' };
  // These results are literals, so keep them in step with the plan by hand. The dinner of 214.70
  // exceeds the daily 150, the next day's lunch of 63.20 doesn't. `itensPoliticaViolada` refers to
  // the two expenses by id, and plan 131, the reference for the duplicate, overlaps this one from
  // day -6 to day -5.
  politicas(macae, [
    {
      status: 'Violada',
      tipo: 'PoliticaDespesa',
      tratamento: 'bloqueia',
      regraViolada: 'Valor',
      periodicidade: 'PorDia',
      valor: 150,
      ...refeicao,
    },
    {
      status: 'Violada',
      tipo: 'PoliticaDespesa',
      tratamento: 'Justifica',
      regraViolada: 'LimiteDeOcorrencias',
      periodicidade: 'PorOcorrencia',
      tipoLimiteOcorrencias: 'PorDia',
      limiteDeOcorrencias: 1,
      ...refeicao,
    },
    {
      status: 'Violada',
      tipo: 'PoliticaDespesa',
      tratamento: 'Justifica',
      regraViolada: 'ValidarItensNaoPermitidosNosComprovantes',
      ...refeicao,
      itensPoliticaViolada: [
        { id: 1040, valorViolado: 'Bebidas alcoólicas', termosEncontrado: ['cerveja'] },
        { id: 1041, valorViolado: 'Tabaco', termosEncontrado: ['cigarro'] },
      ],
    },
    {
      status: 'Violada',
      tipo: 'PoliticaPlanoDuplicadoPorPeriodo',
      tratamento: 'Justifica',
      planoReferencia: 131,
    },
    {
      status: 'Cumprida',
      tipo: 'PoliticaPlanoLimitePrestacaoDeContas',
      tratamento: 'Justifica',
      valor: 30,
      valorPlano: '5',
    },
  ]);

  const fornecedores = plano(143, 'Visita a fornecedores', [-11, -8], deBruno);
  despesa(fornecedores, 'Hospedagem e refeições', 'hospedagem', {
    id: 1050,
    total: 1234.5,
    recibo: 'hotel',
    status: 'Autorizacao',
  });
  // This string changes if it is URL-decoded once too often: it becomes ab+c+d, and form decoding
  // would also turn the last plus into a space.
  pedirAutorizacao(fornecedores, carla, 'ab%2Bc+d');

  const filial = plano(144, 'Mudança de filial', [6, 11], deBruno);
  planejar(filial, 2012, 'Adiantamento para o frete', 900, 'Autorizacao');
  planejar(filial, 2013, 'Refeições da equipe', 380, 'Autorizacao');
  // Decoding this one yields a slash, which would split a URL path in two.
  pedirAutorizacao(filial, carla, 'filial%2F144');

  const piloto = plano(145, 'Projeto piloto', [-15, 20], { ...deBruno, modoFluxoAutorizacao: 'Paralela' });
  despesa(piloto, 'Refeições do mês', 'refeicao', {
    id: 1051,
    total: 276.3,
    recibo: 'almoco',
    status: 'Autorizacao',
  });
  pedirAutorizacao(piloto, carla, 'piloto-145');
  // Unlike the violations of plan 142, this one already has a `justificativa`.
  politicas(piloto, [
    {
      status: 'Violada',
      tipo: 'PoliticaDespesa',
      tratamento: 'Justifica',
      regraViolada: 'Valor',
      periodicidade: 'PorDia',
      valor: 90,
      justificativa: 'Almoço com o cliente',
      ...refeicao,
    },
  ]);

  const montevideu = plano(146, 'Feria de logística en Montevideo', [-3, 4], {
    favorecido: karina,
    tipo: internacional,
    moeda: 'USD',
  });
  despesa(montevideu, 'Taxi al hotel', 'taxi', { total: 21.5, moeda: 'USD', em: [0, 18], recibo: 'taxi' });
  despesa(montevideu, 'Cena con clientes', 'refeicao', {
    total: 64.8,
    moeda: 'USD',
    em: [1, 21],
    recibo: 'almoco',
  });

  planejarViagensPassadas(dados, construtor);
  return todos;
};
