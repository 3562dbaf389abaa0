/*
 * Ties each kind of event to a source of records, a function that picks what the card draws, and
 * the card itself. A source is built from the scope: it reads records, fetches them by ids, and
 * reports changes through ouvir, where true means that the agenda may have other events as well.
 * Several kinds can share a source, as plan items, payments and returns all come from plans and
 * orders serve both services and reservations. Some kinds add a test that looks at the record, its
 * event and the user.
 */
import {
  AcertoTile,
  AutorizacaoHomeCard,
  DespesaHomeCard,
  SolicitacoesDeConferenciaHomeCard,
} from '#/app/home/cartoes/cartoesDoPlano';
import { DataHora } from '#/base/DataHora';
import type { Emissor } from '#/base/Emissor';
import type { Ler } from '#/base/Escopo';
import type { ListaRepository } from '#/core/paginacao/ListaRepository';
import { Carteiro } from '#/core/saida/Carteiro';
import { TrajetosDeCasaBloc } from '#/features/assistente_de_viagem/trajeto/TrajetosDeCasaBloc';
import { idDoUsuario } from '#/features/autenticacao/usuario/idDoUsuario';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { AutorizacoesRepository } from '#/features/autorizacoes/dados/AutorizacoesRepository';
import { PlanoConferenciaRepository } from '#/features/conferencia_pagamentos/dados/PlanoConferenciaRepository';
import { PlanoPagamentosRepository } from '#/features/conferencia_pagamentos/dados/PlanoPagamentosRepository';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { PedidoCardDoEvento } from '#/features/viagens/cartoes/PedidoCardDoEvento';
import { CorridaDeTaxiCardDoEvento } from '#/features/viagens/corridas/CorridaDeTaxiCardDoEvento';
import { CorridasDeTaxiRepository } from '#/features/viagens/dados/CorridasDeTaxiRepository';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { aindaNaoTerminou, servicoDoPedidoPorId } from '#/features/viagens/dados/regrasDoPedido';
import {
  type FonteDeObjetos,
  type TiposDeObjeto,
  tipoDeObjeto,
} from '#/features/viagens/eventos/ObjetosDosEventos';
import { PedidosDosEventos } from '#/features/viagens/eventos/PedidosDosEventos';
import { podeVincularAPlano } from '#/features/viagens/vincular_servico/servicoParaVincular';
import type { Evento } from '#/models/assistencia';
import type { CorridaDeTaxi } from '#/models/corridas';
import type { Pedido } from '#/models/pedidos';
import type { Plano } from '#/models/planos';

/**
 * The repository is looked up at each call, not when the source is made. The three kinds that use
 * this source each pick their own part of the same plan.
 */
const planos = (ler: Ler): FonteDeObjetos<Plano> => ({
  consultar: (ids) => ler(PlanoRepository).consultarGuardados(ids),
  buscar: (ids) => ler(PlanoRepository).sincronizarPlanosPorIds(ids),
  ouvir(aoMudar) {
    const repositorio = ler(PlanoRepository);
    /** Those who approve, audit or pay may do so for plans of their own: their items change, too. */
    const atualizarSeu = async (id: number) => {
      // If the plan can't be read, the next synchronisation brings its changes.
      const [seu] = await repositorio.consultarGuardados([id]).catch(() => []);
      // A failed read and an empty answer both leave seu undefined, so totals are fetched only for
      // a plan that the device holds.
      if (seu) repositorio.buscarTotais(id);
    };
    // The last three don't call aoMudar: they hand the plan's id to atualizarSeu, which only asks
    // the repository for new totals.
    const paradas = [
      repositorio.planosAtualizados.ouvir(() => aoMudar(false)),
      repositorio.mudancas.ouvir(() => aoMudar(true)),
      ler(Carteiro).entregas.ouvir(() => aoMudar(true)),
      ler(AutorizacoesRepository).autorizados.ouvir(atualizarSeu),
      ler(PlanoConferenciaRepository).conferidos.ouvir(atualizarSeu),
      ler(PlanoPagamentosRepository).acertados.ouvir(atualizarSeu),
    ];
    // Each ouvir gives back its own stop function. Whoever listens must call this one, or all six
    // subscriptions stay.
    return () => {
      for (const parar of paradas) parar();
    };
  },
});
/** Hears whatever a list has fetched, and what people have decided here: then the agenda has other events, too. */
const ouvirLista =
  ({ publicacoes }: ListaRepository<Plano>, decididos: Emissor<number>) =>
  (aoMudar: (haOutrosEventos: boolean) => void) => {
    // A fetched list changes records that the agenda already has, hence false; a decision can add
    // or remove events, hence true.
    const paradas = [publicacoes.ouvir(() => aoMudar(false)), decididos.ouvir(() => aoMudar(true))];
    return () => {
      for (const parar of paradas) parar();
    };
  };
const autorizacoes = (ler: Ler): FonteDeObjetos<Plano> => ({
  // The ids aren't used: the whole list comes back, so the answer can hold plans that nobody asked
  // for.
  consultar: async () => (await ler(AutorizacoesRepository).consultar()).itens,
  // The user's id is read at each fetch, so it belongs to whoever is signed in at that moment.
  buscar: (ids) => ler(AutorizacoesRepository).buscarPorIds(ids, idDoUsuario(ler)),
  ouvir: ouvirLista(ler(AutorizacoesRepository), ler(AutorizacoesRepository).autorizados),
});
const conferencias = (ler: Ler): FonteDeObjetos<Plano> => ({
  consultar: async () => (await ler(PlanoConferenciaRepository).consultar()).itens,
  buscar: (ids) => ler(PlanoConferenciaRepository).buscarPorIds(ids),
  ouvir: ouvirLista(ler(PlanoConferenciaRepository), ler(PlanoConferenciaRepository).conferidos),
});
const pedidos = (ler: Ler) =>
  new PedidosDosEventos(ler(PedidoRepository), ler(PlanoRepository), ler(TrajetosDeCasaBloc));

/**
 * Reports only false: news about taxi rides never says that the agenda has other events.
 */
const corridas = (ler: Ler): FonteDeObjetos<CorridaDeTaxi> => ({
  consultar: async () => (await ler(CorridasDeTaxiRepository).consultar()).itens,
  buscar: (ids) => ler(CorridasDeTaxiRepository).sincronizarCorridasPorIds(ids),
  ouvir: (aoMudar) => ler(CorridasDeTaxiRepository).publicacoes.ouvir(() => aoMudar(false)),
});

const oPlano = (plano: Plano) => plano;
/**
 * Takes the event first and gives a test for find. An event with id 12 picks the payment with id
 * 12, or undefined if the plan has none. Payments and returns are searched in separate lists, so
 * equal ids in the two don't clash.
 */
const comId =
  ({ id }: Evento) =>
  (item: { readonly id: number }) =>
    item.id === id;
/**
 * For kinds where the answer depends on neither the record, its event nor the user.
 */
const sempre = () => true;
/** For so many days after a trip, people may link it to a plan elsewhere. */
const DIAS_ATE_VINCULAR = 60;
const podeSerVinculado = (viagem: Pedido | CorridaDeTaxi, { data }: Evento, ler: Ler): boolean => {
  const { usuario } = ler(UsuarioBloc).state;
  // Without a signed-in user nothing can be linked, whatever the date.
  if (!usuario || !podeVincularAPlano(viagem, usuario)) return false;
  // At 10:00 on 30 June the limit is 10:00 on 1 May: an event on 2 May still counts, one exactly
  // at the limit doesn't. Trips ahead pass as well.
  return data.comparar(DataHora.agora().mais({ dias: -DIAS_ATE_VINCULAR })) > 0;
};
/** Also an order whose trip is over as the device has it: its event says when it is by now. */
const podeTerMudado = (pedido: Pedido, evento: Evento, ler: Ler): boolean =>
  aindaNaoTerminou(pedido) ||
  evento.data.comparar(DataHora.agora()) > 0 ||
  podeSerVinculado(pedido, evento, ler);
/**
 * The lookup serves only as a test. The card gets the whole order, or the lookup's empty answer if
 * the order doesn't have this service.
 */
const oPedido = (pedido: Pedido, { id }: Evento) => servicoDoPedidoPorId(pedido, id) && pedido;

/** The kinds of events that the agenda shows. Each has a source for its records, and a card. */
export const tiposDeEvento: TiposDeObjeto = {
  EventoDeItemDePlano: tipoDeObjeto(planos, (plano, { id }) => plano.itemDoPlanoPorId(id), DespesaHomeCard),
  EventoDePagamento: tipoDeObjeto(planos, (plano, e) => plano.pagamentos.find(comId(e)), AcertoTile),
  EventoDeDevolucao: tipoDeObjeto(planos, (plano, e) => plano.devolucoes.find(comId(e)), AcertoTile),
  EventoDeAutorizacao: tipoDeObjeto(autorizacoes, oPlano, AutorizacaoHomeCard, sempre),
  EventoDeConferencia: tipoDeObjeto(conferencias, oPlano, SolicitacoesDeConferenciaHomeCard, sempre),
  EventoDeServico: tipoDeObjeto(pedidos, oPedido, PedidoCardDoEvento, podeTerMudado),
  EventoDeReserva: tipoDeObjeto(pedidos, oPedido, PedidoCardDoEvento, podeTerMudado),
  EventoDeCorridaDeTaxi: tipoDeObjeto(
    corridas,
    (corrida) => corrida,
    CorridaDeTaxiCardDoEvento,
    podeSerVinculado,
  ),
};
