/** Records as the back-end sends them, with every key that it knows: for tests and benchmarks. */

const valor = (total: number) => ({ valorBase: total, total, totalConvertido: total });

/**
 * One object shared by despesa, by the static map of despesaPorKm and by adiantamento, so a change
 * here shows in all three.
 */
const comprovante = {
  id: 812,
  nome: 'almoco.jpg',
  dataCriacao: '2024-05-21T13:50:00.000',
  imagem: 'https://api.quelvar.example/api/core.1/expense/comprovantes/812/imagem?',
  contentType: 'image/jpeg',
  motivoFalhaUltimaSincronizacao: null,
  idPlano: 132,
};

/**
 * The type of both despesa and itemDePlanejamento, and of the first policy in the company's
 * profile. Its unit and unit value are null rather than absent, so readers meet explicit nulls.
 */
const alimentacao = {
  id: 31,
  nome: 'Almoço',
  categoria: 'Alimentacao',
  valorUnitario: null,
  unidade: null,
  semValorContabil: false,
};

/**
 * Stands both in plano and inside ana. The first policy of its profile has a tipoItemPlano and the
 * second has none, so reading it covers both shapes.
 */
const empresa = {
  id: 41,
  nome: 'Tamarindo Serviços',
  razaoSocial: 'Tamarindo Serviços Ltda.',
  grupo: { id: 4 },
  parametros: { usaAtividade: true, modoDeUsoCentroDeCusto: 'plano', diasRetroativos: 60 },
  perfilPolitica: {
    id: 9,
    nome: 'Padrão',
    bloqueiaItemSemPoliticaAssociada: false,
    politicas: [{ id: 1, tipoItemPlano: alimentacao }, { id: 2 }],
  },
};

/**
 * The same object is beneficiary, requester, notified approver and author of the history entry in
 * plano. A test that needs a different person should spread it into a new object, since a change
 * in place would reach all of these.
 */
const ana = {
  id: 7,
  nome: 'Ana Duarte',
  usuarioAgencia: false,
  primeiroNome: 'Ana',
  sobrenome: 'Duarte',
  matricula: '0042',
  empresa,
  grupos: [{ id: 5, nome: 'Controladoria', controlaPlano: true, desbloqueiaPoliticas: true }],
  imagemPerfil: { id: 3, imagem: 'https://api.quelvar.example/api/core.1/expense/comprovantes/3/imagem?' },
  expense: { financeiro: false, solicitante: true, solicitaAdiantamentos: true },
  registraDespesa: true,
  excluiPlano: false,
  criaPlano: true,
  perfilPolitica: null,
};

/**
 * Two ids meet here: 1 belongs to the entry and 6 to the cost centre inside it.
 */
const centroDeCusto = { id: 1, centroDeCusto: { id: 6, nome: 'Engenharia' }, rateio: 0.6, tipo: 'Plano' };

/**
 * The helper valor repeats one amount under three keys, so 132.4 is base, total and converted
 * total alike. The amount also feeds plano: despesaPorKm inherits it, and 132.4 twice makes the
 * 264.8 of totalDeDespesas.
 */
export const despesa = {
  id: 501,
  nome: 'Almoço com cliente',
  tipo: alimentacao,
  valor: valor(132.4),
  valorOriginal: valor(132.4),
  valorSolicitado: valor(132.4),
  valorConferido: null,
  adiantamentoPago: false,
  moeda: 'BRL',
  data: '2024-05-21T13:45:00.000',
  dataFim: null,
  status: 'Criado',
  servico: null,
  idPlano: 132,
  idOffline: '1716310000',
  formaPagto: 'CartaoPessoal',
  comprovante,
  cambio: 1,
  unidade: null,
  origem: null,
  destino: null,
  rotaSugeridaParaReferencia: null,
  conciliado: false,
  reembolsavel: true,
  planoInvalido: false,
  centrosDeCusto: [centroDeCusto],
};

/**
 * The spread comes first so that the keys after it win. With the spread last, id 501 and the null
 * origin, destination and route of despesa would return. What is not named here, such as the
 * amount and the receipt, is the same as in despesa.
 */
export const despesaPorKm = {
  ...despesa,
  id: 502,
  nome: 'Visita à obra',
  unidade: 'km',
  origem: { endereco: 'Rua das Figueiras, 120', latitude: -23.65, longitude: -46.53 },
  destino: { endereco: 'Avenida do Porto, 900', latitude: -23.96, longitude: -46.33 },
  rotaSugeridaParaReferencia: {
    id: 77,
    idPlano: 132,
    mapaEstatico: comprovante,
    distanciaKmSugerida: 71.3,
    duracaoSegundosSugerido: 4260,
  },
};

/**
 * The same keys hold other shapes than in politicaDoPlano: valor is true here and 150 there, and
 * justificativa is a record here and plain text there.
 */
export const politicaDaReserva = {
  status: 'Violada',
  tipo: 'MenorTarifa',
  tratamento: 'Justifica',
  desbloqueadoPor: { id: 8, nome: 'Bruno Leal' },
  justificativa: { descricao: 'Reunião às 9h' },
  planejamento: { id: 601, nome: 'Voo', valor: {}, data: '2024-05-20T07:10:00.000', status: 'Criado' },
  justificativasDisponiveis: [
    { descricao: 'Reunião às 9h', excluida: false, id: 2, idEmpresa: 41, privado: false, tipo: 8 },
  ],
  valor: true,
  valorMenorTarifa: 389.9,
  moedaMenorTarifa: 'BRL',
};

/**
 * The trip's id 9001 is repeated in idViagem and idPedido. The kind is written "Aereo" outside and
 * "AEREO" inside the trip, so its readers have to ignore letter case.
 */
export const servico = {
  id: 301,
  tipo: 'Aereo',
  viagem: {
    id: 9001,
    status: 'Emitido',
    tipoServico: 'AEREO',
    centrosDeCusto: [centroDeCusto],
    reservaEscolhida: {
      indice: 1,
      politicas: [politicaDaReserva],
      prazo: '2024-05-10T18:00:00.000',
      prazoIgnorado: false,
      status: 'Ativa',
      itens: [{ id: 1, codOrigem: 'GRU' }],
      confirmada: true,
      codReserva: 'KX7P2M',
    },
  },
  dataPedido: '2024-05-02T10:00:00.000',
  idPlano: 132,
  excluido: false,
  idViagem: 9001,
  idPedido: 9001,
};

/**
 * An advance has a plain number as its amount, not the three-part record of an expense. It is
 * declared before itemDePlanejamento because that constant reads it while it is being built.
 */
const adiantamento = {
  id: 701,
  tipo: 'Adiantamento',
  valor: 300,
  moeda: 'BRL',
  status: 'Pago',
  referencia: 'ADT-701',
  dataPagamento: '2024-05-15T00:00:00.000',
  comprovante,
};

/**
 * Its pagamento carries id 701, which is how the advance finds the item it settles. Because
 * adiantamentoPago is true, refunds and returns count the item too.
 */
export const itemDePlanejamento = {
  id: 602,
  nome: 'Adiantamento',
  tipo: alimentacao,
  valor: valor(300),
  adiantamentoPago: true,
  data: '2024-05-20T00:00:00.000',
  dataFim: '2024-05-24T00:00:00.000',
  status: 'Autorizacao',
  servico,
  idPlano: 132,
  pagamento: adiantamento,
};

/**
 * Amounts come in two forms here: valor is a number, while valorPlano and valorViolado are text
 * with a decimal comma. The list termosEncontrado mixes text with a number.
 */
export const politicaDoPlano = {
  id: 88,
  status: 'Violada',
  tipo: 'PoliticaDespesa',
  tratamento: 'bloqueia',
  desbloqueadoPor: null,
  justificativa: 'Jantar com cliente',
  valor: 150,
  planoReferencia: 131,
  tipoItemPlano: { id: 31, nome: 'Almoço' },
  valorPlano: '210,50',
  regraViolada: 'ValidarItensNaoPermitidosNosComprovantes',
  periodicidade: 'PorDia',
  moeda: 'BRL',
  tipoLimiteOcorrencias: 'PorDia',
  minimoDeOcorrencias: 1,
  limiteDeOcorrencias: 3,
  periodoMinimoDoPlano: 2,
  antecedenciaMinimaParaSolicitacao: 5,
  itensPoliticaViolada: [{ id: 501, valorViolado: '210,50', termosEncontrado: ['vinho', 51] }],
};

/**
 * Ties the records above together under plan 132, and the approval points to the planned item by
 * its idItem 602. The order of pagamentos matters: tests take the refund and the advance by
 * position. The refund is the advance spread with a new id and type and with null date and
 * receipt, so it is the payment that has no date yet.
 */
export const plano = {
  id: 132,
  nome: 'Treinamento em Curitiba',
  favorecido: ana,
  solicitante: ana,
  totalDeDespesas: 264.8,
  totalPlanejado: 300,
  quantidadePoliticasCumpridas: 4,
  quantidadePoliticasVioladas: 1,
  moeda: 'BRL',
  dataInicio: '2024-05-20T00:00:00.000',
  dataFim: '2024-05-24T00:00:00.000',
  status: 'Aberto',
  empresa,
  tipo: { id: 3, nome: 'Viagem', categoria: 'PlanoDeDespesa', moeda: 'BRL', perfilPolitica: null },
  despesas: [despesa, despesaPorKm],
  itensDePlanejamento: [itemDePlanejamento],
  servicos: [servico],
  autorizacoes: [{ id: 1, idItem: 602, tokenAutorizacao: 'c0ffee', autorizadorNotificado: ana }],
  historicos: [{ id: 1, data: '2024-05-02T09:00:00.000', operacao: 'Plano criado', usuario: ana }],
  dataPrestacaoDeContas: '2024-05-28T11:00:00.000',
  dataCriacao: '2024-05-02T09:00:00.000',
  descricao: 'Turma de maio',
  centrosDeCusto: [centroDeCusto],
  atividade: { id: 1, nome: 'Visita' },
  projeto: { id: 2, nome: 'Obra 12' },
  motivo: { id: 3, nome: 'Treinamento' },
  fornecedor: { id: 4, nome: 'Escola do Mar' },
  camposExtras: [
    { valor: { id: 4, nome: 'Centro' }, itens: [{ valor: { id: 1, nome: 'Norte' } }], obrigatorio: true },
  ],
  pagamentos: [
    { ...adiantamento, id: 702, tipo: 'Reembolso', dataPagamento: null, comprovante: null },
    adiantamento,
  ],
  devolucoes: [{ id: 801, valor: 12.5, moeda: 'BRL', status: 'Pendente', referencia: null }],
  politicas: [politicaDoPlano],
  permiteAdicionarNovaDespesa: true,
};
