import type { Dados } from '../nucleo/dados';
import type { Registro } from '../nucleo/formas';
import { comprovante, comprovantes } from './comprovantes';
import { imagem } from './imagens';
import { pedidos } from './pedidos';
import { pessoaPorId } from './pessoas';
import {
  centavos,
  criarPlano,
  type Despesa,
  idNoPlano,
  type Plano,
  registrarNoHistorico,
  type StatusDoItem,
  vincularPedido,
} from './plano';
import { tiposDeItem } from './tiposDeItem';
import { tiposDePlano } from './tiposDePlano';
import { diasDesdeAViagem, VIAGENS_PASSADAS } from './viagensPassadas';

type Tipo = keyof ReturnType<typeof tiposDeItem>;
type Recibo = 'almoco' | 'hotel' | 'taxi';

interface DadoDaDespesa extends Partial<Despesa> {
  /** What it cost; for mileage, the kilometres. */
  readonly total: number;
  /** Days and hours after the plan's beginning. */
  readonly em?: readonly [dias: number, horas: number];
  readonly recibo?: Recibo;
}

const USUAIS: readonly (readonly [nome: string, tipo: Tipo, total: number, hora: number, recibo?: Recibo])[] =
  [
    ['Táxi até o aeroporto', 'taxi', 64.3, 6, 'taxi'],
    ['Almoço com a equipe', 'refeicao', 118.75, 13, 'almoco'],
    ['Hospedagem', 'hospedagem', 312, 12, 'hotel'],
    ['Jantar', 'refeicao', 72.4, 20, 'almoco'],
    ['Cópias e encadernação', 'papelaria', 31.2, 10],
    ['Ida à obra', 'quilometragem', 46, 8],
    ['Táxi para o escritório', 'taxi', 27.9, 9, 'taxi'],
    ['Café com o cliente', 'refeicao', 38.6, 16],
  ];

/** What happens to a plan, in this order, and how far its expenses are then. */
const CAMINHO: readonly (readonly [operacao: string, quem: number, status: StatusDoItem])[] = [
  ['Plano criado', 7, 'Criado'],
  ['Prestação de contas solicitada', 7, 'Autorizacao'],
  ['Despesas autorizadas', 9, 'Conferencia'],
  ['Despesas conferidas', 10, 'Autorizado'],
  ['Reembolso pago', 11, 'Pago'],
  ['Plano fechado', 12, 'Pago'],
];

const POLITICAS: readonly Omit<Registro<'PoliticaDoPlano'>, 'id'>[] = [
  {
    status: 'Cumprida',
    tipo: 'PoliticaPlanoLimitePrestacaoDeContas',
    tratamento: 'Justifica',
    valor: 30,
    valorPlano: '12',
  },
  {
    status: 'Violada',
    tipo: 'PoliticaDespesa',
    tratamento: 'Justifica',
    regraViolada: 'ComprovanteObrigatorio',
    justificativa: 'Comprovante perdido',
    tipoItemPlano: { id: 111, nome: 'Refeição' },
  },
  {
    status: 'Cumprida',
    tipo: 'PoliticaPlanoMaximoPlanosAbertosPorUsuario',
    tratamento: 'bloqueia',
    valor: 60,
    valorPlano: '9',
  },
  {
    status: 'Violada',
    tipo: 'PoliticaPlanejamento',
    tratamento: 'bloqueia',
    regraViolada: 'AntecedenciaMinimaParaSolicitacao',
    antecedenciaMinimaParaSolicitacao: 5,
    desbloqueadoPor: { id: 12, nome: 'Fábio Rezende' },
  },
];

/** All plans by id. */
export const planos = (dados: Dados): Map<number, Plano> => {
  const pessoa = pessoaPorId(dados);
  const [ana, bruno, carla, fabio] = [pessoa(7), pessoa(8), pessoa(9), pessoa(12)];
  const { nacional, internacional, projeto } = dados.ler(tiposDePlano);
  const todos = new Map<number, Plano>();

  type Extras = Partial<Parameters<typeof criarPlano>[0]>;
  const plano = (id: number, nome: string, [inicio, fim]: readonly [number, number], extras: Extras = {}) => {
    const dataInicio = dados.hoje.mais({ dias: inicio });
    const dataCriacao = dados.hoje.mais({ dias: Math.min(inicio - 8, -1), horas: 9 });
    const novo = criarPlano({
      id,
      nome,
      favorecido: ana,
      tipo: nacional,
      moeda: 'BRL',
      dataInicio,
      dataFim: dados.hoje.mais({ dias: fim }),
      dataCriacao,
      ...extras,
    });
    registrarNoHistorico(novo, 'Plano criado', dataCriacao, novo.solicitante);
    todos.set(id, novo);
    return novo;
  };

  const foto = (de: Plano, nome: string, posicao: number) => {
    const nova = comprovante({
      id: idNoPlano(de, 3, posicao),
      nome: `${nome}.png`,
      contentType: 'image/png',
      dataCriacao: de.dataInicio.mais({ horas: 21 }),
      idPlano: de.id,
      bytes: imagem(nome),
    });
    dados.ler(comprovantes).set(nova.id, nova);
    return nova;
  };

  const despesa = (de: Plano, nome: string, tipo: Tipo, dado: DadoDaDespesa): Despesa => {
    const { total: quantidade, em: [dias, horas] = [0, 12], recibo, cambio = 1, ...resto } = dado;
    const posicao = de.despesas.length;
    const tipoDoItem: Registro<'TipoDeItemDePlano'> = dados.ler(tiposDeItem)[tipo];
    const total = centavos(quantidade * (tipoDoItem.valorUnitario ?? 1));
    const valor = { valorBase: quantidade, total, totalConvertido: centavos(total * cambio) };
    const nova: Despesa = {
      id: idNoPlano(de, 4, posicao),
      nome,
      tipo: tipoDoItem,
      valor,
      valorOriginal: valor,
      valorSolicitado: valor,
      moeda: 'BRL',
      cambio,
      data: de.dataInicio.mais({ dias, horas }),
      status: 'Criado',
      idPlano: de.id,
      formaPagto: 'CartaoPessoal',
      reembolsavel: true,
      conciliado: false,
      comprovante: recibo && foto(de, `recibo-${recibo}`, posicao),
      ...resto,
    };
    if (tipoDoItem.unidade)
      Object.assign(nova, rota(de, posicao, quantidade), { unidade: tipoDoItem.unidade });
    de.despesas.push(nova);
    return nova;
  };

  /** Where somebody drove, with the picture of the map. */
  const rota = (de: Plano, posicao: number, km: number): Partial<Despesa> => {
    const mapaEstatico = foto(de, 'rota', posicao);
    return {
      comprovante: mapaEstatico,
      origem: {
        endereco: 'Rua Araucária, 88 - Batel, Curitiba - PR',
        latitude: -25.4431,
        longitude: -49.2885,
      },
      destino: {
        endereco: 'Estrada da Ribeira, km 12 - Colombo - PR',
        latitude: -25.3211,
        longitude: -49.1697,
      },
      rotaSugeridaParaReferencia: {
        id: idNoPlano(de, 5, posicao),
        idPlano: de.id,
        mapaEstatico,
        distanciaKmSugerida: km,
        duracaoSegundosSugerido: Math.round(km * 75),
      },
    };
  };

  const planejar = (de: Plano, id: number, nome: string, total: number, status: StatusDoItem = 'Criado') => {
    const valor = { valorBase: total, total, totalConvertido: total };
    const tipo = { id: 117, nome: 'Adiantamento', categoria: 'Adiantamento' };
    const comum = { valor, valorSolicitado: valor, moeda: de.moeda, data: de.dataInicio, idPlano: de.id };
    const item: Registro<'ItemDePlanejamento'> = {
      id,
      nome,
      tipo,
      status,
      adiantamentoPago: false,
      ...comum,
    };
    de.itensDePlanejamento.push(item);
    return item;
  };

  /** Asks somebody to approve all that waits for it. */
  const pedirAutorizacao = (de: Plano, autorizador: typeof carla, tokenAutorizacao: string) => {
    const itens = [...de.despesas, ...de.itensDePlanejamento].filter(
      ({ status }) => status === 'Autorizacao',
    );
    de.autorizacoes = itens.map(({ id }, i) => ({
      id: idNoPlano(de, 6, i),
      idItem: id,
      tokenAutorizacao,
      autorizadorNotificado: autorizador,
    }));
    registrarNoHistorico(de, 'Autorização solicitada', dados.hoje.mais({ horas: -15 }), de.solicitante);
  };

  const pedido = (id: number) => {
    const achado = dados.ler(pedidos).find((cada) => cada.id === id);
    if (!achado) throw new Error(`não há pedido ${id}`);
    return achado;
  };

  const politicas = (de: Plano, lista: readonly Omit<Registro<'PoliticaDoPlano'>, 'id'>[]) => {
    de.politicas = lista.map((politica, i) => ({ id: idNoPlano(de, 7, i), ...politica }));
  };

  const recife = plano(131, 'Visita a clientes em Recife', [-6, 8], {
    descricao: 'Três clientes e a obra do terminal',
    motivo: { nome: 'Comercial' },
  });
  planejar(recife, 2001, 'Refeições', 320);
  vincularPedido(recife, pedido(503), 2002);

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
  const semForma = { formaPagto: undefined, reembolsavel: false };
  despesa(curitiba, 'Almoço com cliente', 'refeicao', {
    id: 1002,
    total: 132.4,
    em: [1, 13],
    recibo: 'almoco',
    ...semForma,
  });
  despesa(curitiba, 'Apostilas', 'papelaria', { id: 1003, total: 24.5, em: [2, 9], ...semForma });

  plano(133, 'Manutenção em Betim', [-4, 5], { recusaDespesas: true });

  const feira = plano(134, 'Feira de máquinas em São Paulo', [-2, 10]);
  despesa(feira, 'Ingresso da feira', 'papelaria', { id: 1010, total: 90, em: [0, 10] });
  despesa(feira, 'Táxi até o pavilhão', 'taxi', {
    id: 1011,
    total: 41.6,
    em: [1, 9],
    recibo: 'taxi',
    status: 'Autorizacao',
  });
  vincularPedido(feira, pedido(508));
  pedirAutorizacao(feira, fabio, 'feira-134');

  const lisboa = plano(135, 'Congresso em Lisboa', [-9, -3], { tipo: internacional, moeda: 'EUR' });
  despesa(lisboa, 'Jantar', 'refeicao', {
    id: 1020,
    total: 48,
    moeda: 'USD',
    cambio: 0.92,
    em: [1, 21],
    recibo: 'almoco',
  });

  const deBruno = { favorecido: bruno };
  const joinville = plano(136, 'Obra em Joinville', [-18, -11], deBruno);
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
  natal.devolucoes.push({ id: 52, valor: 75.3, moeda: 'BRL', status: 'Pendente', referencia: '138/2' });

  // The payment and the return share their id on purpose: nobody may mix them up.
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
  gramado.dataPrestacaoDeContas = dados.hoje.mais({ dias: -40, horas: 10 });
  gramado.pagamentos.push({
    id: 56,
    tipo: 'Reembolso',
    valor: 1326.5,
    ...pago,
    dataPagamento: dados.hoje.mais({ dias: -35 }),
  });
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
  vincularPedido(macae, pedido(510));
  const refeicao = { tipoItemPlano: { id: 111, nome: 'Refeição' }, moeda: 'BRL' };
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
  pedirAutorizacao(fornecedores, carla, 'ab%2Bc+d');

  const filial = plano(144, 'Mudança de filial', [6, 11], deBruno);
  planejar(filial, 2012, 'Adiantamento para o frete', 900, 'Autorizacao');
  planejar(filial, 2013, 'Refeições da equipe', 380, 'Autorizacao');
  pedirAutorizacao(filial, carla, 'filial%2F144');

  const piloto = plano(145, 'Projeto piloto', [-15, 20], { ...deBruno, modoFluxoAutorizacao: 'Paralela' });
  despesa(piloto, 'Refeições do mês', 'refeicao', {
    id: 1051,
    total: 276.3,
    recibo: 'almoco',
    status: 'Autorizacao',
  });
  pedirAutorizacao(piloto, carla, 'piloto-145');

  VIAGENS_PASSADAS.forEach(([nome, , noites], i) => {
    const inicio = -diasDesdeAViagem(i);
    const emDolar = i % 11 === 5;
    const viagem = plano(201 + i, nome, [inicio, inicio + noites], {
      ...(emDolar ? { tipo: projeto, moeda: 'USD' } : {}),
      idConferente: fabio.id,
      idPagador: fabio.id,
    });
    // The latest trips are still on their way; older ones are settled.
    const passo = Math.min(i, CAMINHO.length - 1);
    const status = CAMINHO[passo]?.[2] ?? 'Pago';
    for (const [j, [operacao, quem]] of CAMINHO.slice(1, passo + 1).entries()) {
      registrarNoHistorico(
        viagem,
        operacao,
        viagem.dataFim.mais({ dias: 2 + j * 3, horas: 9 + j }),
        pessoa(quem),
      );
    }
    for (let k = 0; k < 2 + (i % 4); k++) {
      const usual = USUAIS[(i + k * 3) % USUAIS.length];
      if (!usual) continue;
      const [titulo, tipo, base, hora, recibo] = usual;
      despesa(viagem, titulo, tipo, {
        total: tipo === 'quilometragem' ? base + i : centavos(base + ((i * 37 + k * 11) % 50) * 0.35),
        em: [k % (noites + 1), hora],
        status: i === 7 && k === 0 ? 'Negado' : status,
        cambio: emDolar ? 0.18 : 1,
        ...(recibo && { recibo }),
      });
    }
    if (passo > 0) viagem.dataPrestacaoDeContas = viagem.dataFim.mais({ dias: 2, horas: 9 });
    if (passo >= 3) {
      const id = idNoPlano(viagem, 8, 0);
      const aceitas = viagem.despesas.filter((cada) => cada.status !== 'Negado');
      for (const aceita of aceitas) aceita.idPagamento = id;
      viagem.pagamentos.push({
        id,
        tipo: 'Reembolso',
        valor: centavos(aceitas.reduce((soma, { valor }) => soma + (valor.totalConvertido ?? 0), 0)),
        moeda: viagem.moeda,
        status: passo === 3 ? 'Pendente' : 'Pago',
        dataPagamento: passo === 3 ? undefined : viagem.dataFim.mais({ dias: 11 }),
      });
    }
    if (passo === CAMINHO.length - 1) viagem.status = 'Fechado';
    politicas(viagem, POLITICAS.slice(i % 3, (i % 3) + 1 + (i % 2)));
    if (i < 15) vincularPedido(viagem, pedido(511 + i));
    for (const item of viagem.itensDePlanejamento) item.status = 'Autorizado';
  });

  return todos;
};
