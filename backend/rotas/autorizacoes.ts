/*
 * Runs the approval of plans, from the request to the approver's answer. A request moves items to
 * `Autorizacao` and adds one authorisation with its own token per item and approver to the plan.
 * Sending again replaces those tokens. An answer with a matching token moves the items on to
 * `Autorizado` or `Conferencia` and removes their authorisations. Plans are changed in place, and
 * requests, resends and answers are each noted in the plan's history.
 */
import { randomBytes } from 'node:crypto';
import { pedidos } from '../dados/pedidos';
import { type Pessoa, pessoas } from '../dados/pessoas';
import {
  esperaAutorizacaoDe,
  esperaConferenciaDe,
  estaBloqueada,
  type ItemDePlano,
  itensDe,
  type Plano,
  registrarNoHistorico,
  totalDe,
} from '../dados/plano';
import { planos } from '../dados/planos';
import { push } from '../dados/push';
import { comId } from '../nucleo/comId';
import type { Registro } from '../nucleo/formas';
import type { Requisicao } from '../nucleo/Requisicao';
import {
  adiantamentoPendente,
  justificativaPendente,
  politicaBloqueada,
  Recusa,
  semPermissao,
} from '../nucleo/recusas';
import type { Recurso } from '../nucleo/rotas';
import { planoParaMudar, planoPedido } from './planos';

/**
 * One message covers both cases, because a used authorisation is deleted and can't be told from
 * one that never existed.
 */
const tokenInvalido = () => new Recusa(400, 'Esta autorização já foi usada ou não existe.');

/** The token of an approval. It is percent-encoded, since approvers also get it in links. */
const novoToken = () => encodeURIComponent(`${randomBytes(9).toString('base64')}+`);

/**
 * Throws for the first obstacle found: a pending advance, then a violated policy that still lacks
 * its justification, then a violated policy that blocks. Callers run it before they change the
 * plan.
 */
function exigirSemPendencias({ pagamentos, politicas }: Plano): void {
  if (pagamentos.some(({ tipo, status }) => tipo === 'Adiantamento' && status === 'Pendente')) {
    throw adiantamentoPendente();
  }
  const violadas = politicas.filter(({ status }) => status === 'Violada');
  // An empty justification counts as a missing one.
  if (violadas.some(({ tratamento, justificativa }) => tratamento === 'Justifica' && !justificativa)) {
    throw justificativaPendente();
  }
  if (violadas.some(estaBloqueada)) throw politicaBloqueada();
}

export const autorizacoes: Recurso = ({ rotas, dados }) => {
  rotas.get('/api/core.1/expense/planos/:id/getAutorizacoes/666', ['Plano'], (r) => {
    // Here `:id` is the user and not a plan, unlike in the other routes, and it must be the user
    // who asks.
    if (r.id() !== r.usuario.id) throw semPermissao();
    return [...dados.ler(planos).values()].filter((plano) => esperaAutorizacaoDe(plano, r.id()));
  });

  // Approvers come from the plan's company. Finance staff are left out, and so is the beneficiary,
  // who can't be offered as approver of their own plan.
  const autorizadoresDe = ({ empresa, favorecido }: Plano): Pessoa[] =>
    dados
      .ler(pessoas)
      .filter(({ expense }) => expense?.autorizador && !expense.financeiro)
      .filter((pessoa) => pessoa.empresa.id === empresa.id && pessoa.id !== favorecido.id);

  // The same route exists for planned items and for expenses. The path segment doubles as the name
  // of the plan's list.
  for (const itens of ['itensDePlanejamento', 'despesas'] as const) {
    rotas.get(
      `/api/core.1/expense/planos/:id/${itens}/:idItem/autorizadoresElegiveis`,
      'FluxoDeAutorizacao',
      (r) => {
        const plano = planoPedido(dados, r);
        comId<ItemDePlano>(plano[itens], r.id('idItem'));
        const autorizadores = autorizadoresDe(plano);
        return {
          modoFluxoAutorizacao: plano.modoFluxoAutorizacao,
          autorizacaoAutomatica: false,
          niveisDeFluxo: [{ nivel: 1, notificaTodosAutorizadoresDoNivel: false, autorizadores }],
        };
      },
    );
  }

  const avisar = (idUsuario: number, eventoDeNotificao: 'Autorizacao' | 'Conferencia', { id }: Plano) =>
    dados.ler(push).enviar(idUsuario, { data: { eventoDeNotificao, url: `plano/${id}` } });

  // Shared by the requests for planning and for accounts, which differ in the list of items and
  // the text for the history. Returns the changed plan itself, not a copy.
  const pedir = (r: Requisicao, itens: 'despesas' | 'itensDePlanejamento', operacao: string): Plano => {
    const plano = planoParaMudar(dados, r);
    exigirSemPendencias(plano);
    // Looks up the items and approvers of the whole request before the first change, so a lookup
    // that throws leaves the plan as it was.
    const pedidas = r.corpo([{ item: { id: 'i' }, 'autorizadores?': [{ id: 'i' }] }]).map((pedida) => ({
      item: comId<ItemDePlano>(plano[itens], pedida.item.id),
      autorizadores: pedida.autorizadores?.map(({ id }) => comId(dados.ler(pessoas), id)),
    }));
    // A set, so that an approver of several items gets one message. Three items for the same two
    // approvers make six authorisations but two messages.
    const notificados = new Set<number>();
    // Without a list of approvers in the request, those eligible for the plan are taken.
    for (const { item, autorizadores = autorizadoresDe(plano) } of pedidas) {
      item.status = 'Autorizacao';
      for (const autorizadorNotificado of autorizadores) {
        notificados.add(autorizadorNotificado.id);
        plano.autorizacoes.push({
          id: dados.novoId(),
          idItem: item.id,
          tokenAutorizacao: novoToken(),
          autorizadorNotificado,
        });
      }
    }
    for (const id of notificados) avisar(id, 'Autorizacao', plano);
    registrarNoHistorico(plano, operacao, dados.agora, r.usuario);
    return plano;
  };
  rotas.post('/api/core.1/expense/planos/:id/planejamento', (r) => {
    pedir(r, 'itensDePlanejamento', 'Autorização solicitada');
  });
  rotas.post('/api/core.1/expense/planos/:id/prestacaodecontas', 'Plano', (r) => {
    const plano = pedir(r, 'despesas', 'Prestação de contas solicitada');
    // Set after `pedir`, so a refused request leaves no date behind.
    plano.dataPrestacaoDeContas = dados.agora;
    return plano;
  });

  rotas.post('/api/core.1/expense/planos/:id/reenvionotificacoes', (r) => {
    const plano = planoParaMudar(dados, r);
    exigirSemPendencias(plano);
    const reenvios = r.corpo([{ idItem: 'i', 'autorizadorNotificado?': { id: 'i' }, 'idAutorizacao?': 'i' }]);
    for (const { idItem, autorizadorNotificado, idAutorizacao } of reenvios) {
      for (const autorizacao of plano.autorizacoes) {
        // Without `idAutorizacao`, the authorisations of the item are all renewed; with it, just
        // that one.
        if (autorizacao.idItem !== idItem || (idAutorizacao && autorizacao.id !== idAutorizacao)) continue;
        // The new token replaces the old one, which from now on no longer matches.
        autorizacao.tokenAutorizacao = novoToken();
        if (autorizadorNotificado) {
          autorizacao.autorizadorNotificado = comId(dados.ler(pessoas), autorizadorNotificado.id);
        }
      }
    }
    registrarNoHistorico(plano, 'Autorização solicitada outra vez', dados.agora, r.usuario);
  });

  rotas.post(
    '/api/core.1/expense/planos/:id/AutorizacaoPorDispositivoMovel',
    'ResultadoAutorizacaoPlano',
    (r): Registro<'ResultadoAutorizacaoPlano'> => {
      const plano = planoPedido(dados, r);
      const { token } = r.corpo({ token: 't' });
      // Limits the search to authorisations addressed to this user, so a token meant for another
      // approver is refused.
      const suas = plano.autorizacoes.filter(
        ({ autorizadorNotificado }) => autorizadorNotificado?.id === r.usuario.id,
      );
      // Tokens are stored percent-encoded but arrive decoded: a stored `abc%2B` matches `abc+`.
      if (!suas.some(({ tokenAutorizacao = '' }) => decodeURIComponent(tokenAutorizacao) === token)) {
        throw tokenInvalido();
      }
      // One matching token answers for every item on which this user was notified, not just for
      // its own.
      const ids = new Set(suas.map(({ idItem }) => idItem));
      // Items that have meanwhile left `Autorizacao` keep their status and don't count in the
      // totals.
      const itens = itensDe(plano).filter(({ id, status }) => ids.has(id) && status === 'Autorizacao');
      for (const item of itens) {
        // The company pays for trips directly, so they need no audit.
        const viagem = dados.ler(pedidos).find(({ id }) => id === item.servico?.viagem?.id);
        item.status = viagem ? 'Autorizado' : 'Conferencia';
        if (viagem) viagem.statusAutorizacao = 'autorizado';
      }
      // Drops the authorisations of other approvers too, so the first answer settles an item. If 2
      // and 3 were asked about item 7 and 2 answers, the token of 3 stops working.
      plano.autorizacoes = plano.autorizacoes.filter(({ idItem }) => !ids.has(idItem));
      // Must follow the change of statuses, since it depends on whether the plan now has something
      // to audit.
      if (plano.idConferente && esperaConferenciaDe(plano, plano.idConferente)) {
        avisar(plano.idConferente, 'Conferencia', plano);
      }
      registrarNoHistorico(plano, 'Itens autorizados', dados.agora, r.usuario);
      const { favorecido, nome, moeda, id } = plano;
      return {
        idPlano: id,
        nomePlano: nome,
        favorecidoPlano: favorecido.nome,
        sexo: favorecido.primeiroNome.endsWith('a') ? 'da' : 'do',
        moeda,
        totalItens: itens.length,
        valorAutorizado: totalDe(itens),
      };
    },
  );
};
