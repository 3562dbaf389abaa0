import { DataHora } from '#/base/DataHora';
import type { Armazem } from '#/core/store/Armazem';
import {
  ConversasParticipantesStore,
  ConversasStore,
  EventoStore,
  PaginaStore,
  PedidoStore,
  PlanoStore,
} from '#/core/store/caixas';
import { EVENTOS_POR_PAGINA, type EventosDataSource } from '#/features/viagens/dados/EventosDataSource';
import { TabelaDeEventosRepository } from '#/features/viagens/dados/TabelaDeEventosRepository';
import { Evento } from '#/models/assistencia';
import { Conversa, MensagemDaConversa } from '#/models/conversas';
import { despesa, plano } from '#/models/exemplos';
import { Pedido } from '#/models/pedidos';
import { Plano } from '#/models/planos';

export interface Seed {
  readonly plans: number;
  readonly expensesOfEach: number;
  /** How many expenses, the latest ones, are on the agenda. */
  readonly events: number;
  /** How many trips there are. Each has one flight, which is on the agenda, too. */
  readonly trips?: number;
  /** How many messages a conversation has, a quarter of an hour apart. */
  readonly messages?: number;
}

/** The app fetches plans in pages of this size. */
const PAGE = 20;
const ANA = { ...plano.favorecido, id: 7 };
/** With this time, the first two plans are for tomorrow and the third is for today, whatever the time of day. */
const soon = DataHora.agora().inicioDoDia.mais({ horas: 36 });

/** Fills the app's boxes in the same way as the app does, page by page, and closes them. */
export async function fillBoxes(
  armazem: Armazem,
  { plans, expensesOfEach, events, trips = 0, messages = 0 }: Seed,
): Promise<void> {
  const planStore = new PlanoStore(armazem);
  await planStore.clear();
  const orders = Array.from({ length: trips }, (_, i) => issuedFlight(i + 1));
  await new PedidoStore(armazem).save(orders);
  const agenda = orders.map(flightOf);
  if (messages > 0) {
    const conversation = longConversation(messages);
    await new ConversasStore(armazem).put(conversation);
    await new ConversasParticipantesStore(armazem).put(
      conversation.copyWith({ mensagens: conversation.mensagens.slice(-1) }),
    );
  }
  for (let first = 1; first <= plans; first += PAGE) {
    const page = Array.from({ length: Math.min(PAGE, plans + 1 - first) }, (_, i) =>
      openPlan(first + i, expensesOfEach),
    );
    await planStore.add(page);
    if (first * expensesOfEach <= events) agenda.push(...page.flatMap(eventsOf));
  }
  await fillAgenda(armazem, agenda);
  await armazem.fechar();
}

/** Fetches the events from a back-end that gives them page by page, the latest first. */
async function fillAgenda(armazem: Armazem, events: Evento[]): Promise<void> {
  events.sort((a, b) => b.data.comparar(a.data));
  const consultarEventosDaApi = async () => events.splice(0, EVENTOS_POR_PAGINA);
  const agenda = new TabelaDeEventosRepository(
    { consultarEventosDaApi } as unknown as EventosDataSource,
    new EventoStore(armazem),
    new PaginaStore(armazem),
  );
  await agenda.sincronizarTabelaDeEventos(false);
  while (events.length) await agenda.carregarMaisEventos(false);
}

/** A plan of which nothing was paid yet. The plan with the first id is the latest. */
function openPlan(id: number, expenses: number): Plano {
  const dataInicio = soon.mais({ horas: -6 * id }).toJSON();
  return Plano.fromJson({
    ...plano,
    id,
    nome: `Visita ${id} a clientes`,
    favorecido: ANA,
    dataInicio,
    dataFim: dataInicio,
    pagamentos: [],
    devolucoes: [],
    dataPrestacaoDeContas: null,
    permiteAdicionarNovaDespesa: true,
    despesas: Array.from({ length: expenses }, (_, i) => ({
      ...despesa,
      id: 100 * id + i,
      nome: `Almoço ${i + 1} da visita ${id}`,
      data: dataInicio,
    })),
  });
}

/** A flight. Flights are as far apart as plans. */
function issuedFlight(id: number): Pedido {
  const dataInicio = soon.mais({ horas: -6 * id }).toJSON();
  const flight = {
    ...{ id: 10 * id, codOrigem: 'GRU', origem: 'São Paulo, SP - Guarulhos', codDestino: 'REC', dataInicio },
    ...{ destino: 'Recife, PE - Guararapes', dataFim: dataInicio, numeroDoVoo: '1414', classe: 'Econômica' },
    ...{ codCiaVenda: 'G3', nomeCiaVenda: 'GOL', codCiaOperadora: 'G3', status: 'HK' },
  };
  const booking = {
    ...{ indice: 0, codReserva: 'XK4P2A', codSisRes: 'G3', total: 448.9, moedaTarifa: 'BRL', cambio: 1 },
    ...{ status: 'ativa', itens: [flight], politicas: [] },
  };
  return Pedido.fromJson({
    ...{ id, tipoServico: 'Aereo', formaPagtoCliente: 'FaturadoAgencia', status: 'Emitido' },
    ...{ solicitante: ANA, passageiros: [{ ...ANA, nomeCompleto: ANA.nome }], itensSolicitados: [flight] },
    ...{ reservas: [booking], reservaEscolhida: booking },
  });
}

const longConversation = (messages: number): Conversa =>
  new Conversa({
    ...{ id: '501', tipoConversa: 'Aereo', destino: 'Recife' },
    mensagens: Array.from({ length: messages }, (_, i) => {
      const idUsuario = i % 3 ? 13 : ANA.id;
      return new MensagemDaConversa({
        ...{ id: i + 1, idConversa: '501', idUsuario, remetente: idUsuario === 13 ? 'gabriela' : 'ana' },
        mensagem: `Recado ${i + 1}: ${'o voo mudou de portão e de hora. '.repeat(1 + (i % 4))}`,
        data: soon.mais({ minutos: 15 * (i - messages) }),
      });
    }),
  });

const flightOf = ({ id: idPai, itensSolicitados }: Pedido): Evento =>
  new Evento({
    ...{ id: 10 * idPai, idPai, tipoEvento: 'EventoDeServico' },
    data: itensSolicitados[0]?.dataInicio ?? soon,
  });

const eventsOf = ({ id: idPai, despesas }: Plano): Evento[] =>
  despesas.map(({ id, data }) => new Evento({ id, idPai, tipoEvento: 'EventoDeItemDePlano', data }));
