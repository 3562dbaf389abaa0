/*
 * Turns the list of past trips into complete plans with history, expenses, payment, policy results
 * and links. Everything is derived from the trip's index, so the same list gives the same amounts
 * and statuses each time. The index first fixes how far the plan has come in `CAMINHO`, and that
 * step then decides the expenses' status, the history entries, the payment and whether the plan is
 * closed.
 */
import type { Dados } from '../nucleo/dados';
import type { ConstrutorDePlanos, Politica, Recibo, Tipo } from './construtorDePlanos';
import { pessoaPorId } from './pessoas';
import { centavos, idNoPlano, registrarNoHistorico, type StatusDoItem, totalDe } from './plano';
import { tiposDePlano } from './tiposDePlano';
import { diasDesdeAViagem, VIAGENS_PASSADAS } from './viagensPassadas';

/**
 * A plan takes every third row, wrapping around. As 3 and the 8 rows have no common factor, its
 * five expenses at most come from different rows; another row count may break this.
 */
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

/** The steps of a plan, each with the person who does it and the status of the expenses afterwards. */
const CAMINHO: readonly (readonly [operacao: string, quem: number, status: StatusDoItem])[] = [
  ['Plano criado', 7, 'Criado'],
  ['Prestação de contas solicitada', 7, 'Autorizacao'],
  ['Despesas autorizadas', 9, 'Conferencia'],
  ['Despesas conferidas', 10, 'Autorizado'],
  ['Reembolso pago', 11, 'Pago'],
  ['Plano fechado', 12, 'Pago'],
];

/**
 * A plan gets one or two neighbouring entries, starting at index 0, 1 or 2, so four entries are
 * just enough.
 */
const POLITICAS: readonly Politica[] = [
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

/** Makes a plan for each of Ana's past trips. */
export function planejarViagensPassadas(
  dados: Dados,
  { plano, despesa, vincular, politicas }: ConstrutorDePlanos,
): void {
  const pessoa = pessoaPorId(dados);
  const { projeto } = dados.ler(tiposDePlano);

  VIAGENS_PASSADAS.forEach(([nome, , noites], i) => {
    const inicio = -diasDesdeAViagem(i);
    // True for the trips at index 5, 16, 27 and so on.
    const emDolar = i % 11 === 5;
    const viagem = plano(201 + i, nome, [inicio, inicio + noites], {
      ...(emDolar ? { tipo: projeto, moeda: 'USD' } : {}),
      idConferente: 12,
      idPagador: 12,
    });
    // The newest of these trips are still being settled, one step further each; the older ones are paid.
    const passo = Math.min(i, CAMINHO.length - 1);
    const status = CAMINHO[passo]?.[2] ?? 'Pago';
    // The first step is skipped, so a plan at step 0 gets no entry here. The entries are three
    // days apart: the request comes 2 days and 9 hours after the trip, like
    // `dataPrestacaoDeContas` below, and the refund on day 11, like `dataPagamento`.
    for (const [j, [operacao, quem]] of CAMINHO.slice(1, passo + 1).entries()) {
      registrarNoHistorico(
        viagem,
        operacao,
        viagem.dataFim.mais({ dias: 2 + j * 3, horas: 9 + j }),
        pessoa(quem),
      );
    }
    for (let k = 0; k < 2 + (i % 4); k++) {
      // For i = 3 the rows are 3, 6, 1, 4 and 7.
      const usual = USUAIS[(i + k * 3) % USUAIS.length];
      if (!usual) continue;
      const [titulo, tipo, base, hora, recibo] = usual;
      // Index 1 with k = 0 gives 118.75 + 37 * 0.35 = 131.70. The remainder in `em` keeps the day
      // within the trip.
      despesa(viagem, titulo, tipo, {
        total: tipo === 'quilometragem' ? base + i : centavos(base + ((i * 37 + k * 11) % 50) * 0.35),
        em: [k % (noites + 1), hora],
        status: i === 7 && k === 0 ? 'Negado' : status,
        ...(recibo && { recibo }),
      });
    }
    if (passo > 0) viagem.dataPrestacaoDeContas = viagem.dataFim.mais({ dias: 2, horas: 9 });
    if (passo >= 3) {
      const id = idNoPlano(viagem, 8, 0);
      // The denied expense of trip 7 is neither linked to the payment nor counted in its amount.
      const aceitas = viagem.despesas.filter((cada) => cada.status !== 'Negado');
      for (const aceita of aceitas) aceita.idPagamento = id;
      viagem.pagamentos.push({
        id,
        tipo: 'Reembolso',
        valor: totalDe(aceitas),
        moeda: viagem.moeda,
        status: passo === 3 ? 'Pendente' : 'Pago',
        dataPagamento: passo === 3 ? undefined : viagem.dataFim.mais({ dias: 11 }),
      });
    }
    if (passo === CAMINHO.length - 1) viagem.status = 'Fechado';
    politicas(viagem, POLITICAS.slice(i % 3, (i % 3) + 1 + (i % 2)));
    if (i < 15) vincular(viagem, 511 + i);
    // Comes last, so that it also reaches planned items added by the calls above.
    for (const item of viagem.itensDePlanejamento) item.status = 'Autorizado';
  });
}
