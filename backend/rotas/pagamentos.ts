/*
 * Takes the items of a plan from audit to payment. An auditor approves items with an audited
 * amount or sends them back, and once an approval leaves no item waiting for audit, the approved
 * ones are bundled into at most two new payments. A payer then confirms these payments, deals with
 * money that comes back, and attaches receipts to either. The routes share no state but the plan
 * itself, which they change in place, so they look up and check before they change anything.
 */
import { comprovantes } from '../dados/comprovantes';
import { centavos, type ItemDePlano, itensDe, type Plano, registrarNoHistorico } from '../dados/plano';
import { comId } from '../nucleo/comId';
import type { Requisicao } from '../nucleo/Requisicao';
import { naoEncontrado, Recusa } from '../nucleo/recusas';
import type { Recurso } from '../nucleo/rotas';
import { valorCompleto } from './despesas';
import { planoPedido } from './planos';

/**
 * An item without an audited amount counts as 0.
 */
const soma = (itens: readonly ItemDePlano[]): number =>
  centavos(itens.reduce((total, { valorConferido }) => total + (valorConferido?.totalConvertido ?? 0), 0));

/** What follows an approval: one person audits each item, and another one pays. */
export const pagamentos: Recurso = ({ rotas, dados }) => {
  // The right is checked before the plan is read, so a person without it learns nothing about
  // whether the plan exists.
  const planoDoConferente = (r: Requisicao): Plano => {
    r.exigirDireito('conferencia');
    return planoPedido(dados, r);
  };
  const emConferencia = (plano: Plano, id: number): ItemDePlano => {
    const item = comId(itensDe(plano), id);
    if (item.status !== 'Conferencia') throw new Recusa(422, 'Este item não está em conferência.');
    return item;
  };

  /** Makes the payments for all audited items that have none yet. */
  const criarPagamentos = (plano: Plano) => {
    // The new payment goes into the plan's list and back to the caller, so that items can be tied
    // to the same object.
    const novo = (tipo: string, valor: number) => {
      const pagamento = { id: dados.novoId(), tipo, valor, moeda: plano.moeda, status: 'Pendente' };
      plano.pagamentos.push(pagamento);
      return pagamento;
    };
    // An expense with an idPagamento is left out, so a later round of audits does not pay it
    // twice.
    const despesas = plano.despesas.filter(
      ({ status, idPagamento, reembolsavel }) => status === 'Autorizado' && !idPagamento && reembolsavel,
    );
    // A sum of 0 makes no payment. Two expenses audited at 100 and 50.5 give one Reembolso of
    // 150.5, and both carry its id.
    if (soma(despesas) > 0) {
      const { id } = novo('Reembolso', soma(despesas));
      for (const despesa of despesas) despesa.idPagamento = id;
    }
    const planejados = plano.itensDePlanejamento.filter(
      ({ status, pagamento, servico }) => status === 'Autorizado' && !pagamento && !servico,
    );
    if (soma(planejados) > 0) {
      // Planned items hold the payment object itself, while expenses hold its id. The confirmation
      // below relies on this difference.
      const pagamento = novo('Adiantamento', soma(planejados));
      for (const item of planejados) item.pagamento = pagamento;
    }
  };

  rotas.post('/api/core.1/expense/planos/:id/conferencia', (r) => {
    const plano = planoDoConferente(r);
    // The whole list is checked before the first change, so one item in the wrong status leaves
    // the others untouched.
    const conferidos = r
      .corpo([{ idItem: 'i', valorConferido: 'd' }])
      .map(({ idItem, valorConferido }) => ({ item: emConferencia(plano, idItem), valorConferido }));
    for (const { item, valorConferido } of conferidos) {
      // For mileage, auditors send the kilometres, not the amount.
      const { cambio = 1, tipo } = 'cambio' in item ? item : {};
      // An item without the field cambio is converted at a rate of 1 and passes no type, so it is
      // not treated as mileage.
      item.valorConferido = valorCompleto({ valorBase: valorConferido }, cambio, tipo);
      item.status = 'Autorizado';
    }
    registrarNoHistorico(plano, 'Itens conferidos', dados.agora, r.usuario);
    // Payments wait for the last item: with three items in audit and two approved here, nothing is
    // paid yet.
    if (!itensDe(plano).some(({ status }) => status === 'Conferencia')) criarPagamentos(plano);
  });

  rotas.post('/api/core.1/expense/planos/:id/devolucao', (r) => {
    const plano = planoDoConferente(r);
    const itens = r.corpo([{ idItem: 'i' }]).map(({ idItem }) => emConferencia(plano, idItem));
    for (const item of itens) item.status = 'Criado';
    registrarNoHistorico(plano, 'Itens devolvidos pelo conferente', dados.agora, r.usuario);
  });

  const planoDoPagador = (r: Requisicao): Plano => {
    r.exigirDireito('pagamentos');
    return planoPedido(dados, r);
  };

  rotas.post('/api/core.1/expense/planos/:id/pagamentos/:idAcerto/confirmacao', (r) => {
    const plano = planoDoPagador(r);
    const pagamento = comId(plano.pagamentos, r.id('idAcerto'));
    const { data, status } = r.corpo({ data: 'dt', status: 't' });
    pagamento.status = status;
    // Going back to Pendente also clears the date of an earlier confirmation.
    pagamento.dataPagamento = status === 'Pendente' ? undefined : data;
    // Other statuses touch the payment alone: the items keep their status and the history gets no
    // entry.
    if (status !== 'Pago') return;
    for (const despesa of plano.despesas) {
      if (despesa.idPagamento === pagamento.id) despesa.status = 'Pago';
    }
    for (const item of plano.itensDePlanejamento) {
      // This compares objects, not ids, so a copy of the payment in the item would not match.
      if (item.pagamento === pagamento) Object.assign(item, { status: 'Pago', adiantamentoPago: true });
    }
    registrarNoHistorico(plano, `${pagamento.tipo} pago`, dados.agora, r.usuario);
  });

  rotas.post('/api/core.1/expense/planos/:id/devolucoes/:idAcerto/confirmacao', (r) => {
    const plano = planoDoPagador(r);
    const devolucao = comId(plano.devolucoes, r.id('idAcerto'));
    // The body is the bare status as text. The date comes from the server, unlike that of a
    // payment.
    devolucao.status = r.corpo('t');
    devolucao.dataPagamento = dados.agora;
    registrarNoHistorico(plano, 'Devolução recebida', dados.agora, r.usuario);
  });

  rotas.delete('/api/core.1/expense/planos/:id/cancelarDevolucao/:idAcerto', (r) => {
    const plano = planoDoPagador(r);
    // The entry stays in the list with its new status.
    comId(plano.devolucoes, r.id('idAcerto')).status = 'Cancelado';
    registrarNoHistorico(plano, 'Devolução cancelada', dados.agora, r.usuario);
  });

  for (const acertos of ['pagamentos', 'devolucoes'] as const) {
    rotas.post(`/api/core.1/expense/planos/:id/${acertos}/:idAcerto/comprovante`, (r) => {
      const acerto = comId(planoDoPagador(r)[acertos], r.id('idAcerto'));
      // The body names a receipt that must be stored already; this route links it and uploads
      // nothing.
      const recibo = dados.ler(comprovantes).get(r.corpo({ Id: 'i' }).Id);
      if (!recibo) throw naoEncontrado();
      acerto.comprovante = recibo;
    });
  }
};
