import { sha1 } from '@noble/hashes/legacy.js';
import { base64 } from '@scure/base';
import {
  DonoDosDados,
  EstadoDoApp,
  Idioma,
  ImagemEmCache,
  LogotipoDoLicenciado,
  MensagemInternacionalizada,
  MensagemRemotaEmBackground,
  NotaDeSaida,
  OpcoesMostrarDialogoNovamente,
  PaginaInfo,
  QTokenPin,
  Rascunho,
  TokenDePush,
  UltimoNumero,
  VersaoDoStorage,
} from '#/models/app';
import {
  Aeroporto,
  CalculoDeTrajeto,
  CheckInIniciado,
  chaveDasDicas,
  DicasDoTempo,
  Evento,
  PrevisaoDoTempo,
} from '#/models/assistencia';
import { Conversa } from '#/models/conversas';
import { CorridaDeTaxi } from '#/models/corridas';
import { Comprovante, Despesa } from '#/models/despesas';
import {
  AeroportoDisponibilidade,
  DisponibilidadeDeTrecho,
  descricaoDoAeroporto,
} from '#/models/disponibilidade';
import { Empresa } from '#/models/empresas';
import { TipoEvento } from '#/models/enumeracoes';
import { Licenciado, SingleSignOn } from '#/models/licenciado';
import { PlanoPendenteParaPagamento } from '#/models/pagamentos';
import { Pedido } from '#/models/pedidos';
import { CampoExtra, Moeda, Plano, TipoDePlano } from '#/models/planos';
import { Justificativa, TipoDeItemDePlano } from '#/models/politicas';
import {
  ConfiguracaoDeDespesaPorDistanciaRodada,
  DespesaPorDistanciaRodada,
  PontoDoTrajeto,
} from '#/models/quilometragem';
import { CategoriasDoRanking, RankingItem } from '#/models/ranking';
import { Sessao } from '#/models/sessao';
import {
  AutorizadorDelegado,
  Endereco,
  InstituicaoBancaria,
  Nacionalidade,
  Usuario,
} from '#/models/usuarios';
import { caixa } from './LocalStore';

/**
 * All boxes of the app. A box's name is the name of its file, so it must never change.
 *
 * Encrypt private data that can be fetched again. Don't encrypt what was captured here and not sent yet: a lost key
 * must not delete it. Boxes without `keyOf` hold a single record.
 */

const peloId = <K extends number | string>({ id }: { readonly id: K }): K => id;

// The app and its user
export class VersaoStore extends caixa('versao', VersaoDoStorage, { doAparelho: true }) {}
export class SessaoStore extends caixa('token', Sessao, { encrypted: true }) {}
export class QTokenPinStore extends caixa('pin', QTokenPin, { encrypted: true }) {}
export class EstadoDoAppStore extends caixa('app_state', EstadoDoApp, { encrypted: true }) {}
/**
 * Who owns the data on the device. It isn't encrypted and is deleted last: as long as there are any data of a person,
 * the app must know to whom they belong.
 */
export class DonoDosDadosStore extends caixa('donoDosDados', DonoDosDados, { doAparelho: true }) {}
export class UsuarioStore extends caixa('usuario', Usuario, { encrypted: true }) {}
export class TokenDePushStore extends caixa('firebaseToken', TokenDePush, { encrypted: true }) {}
export class OpcoesMostrarDialogoNovamenteStore extends caixa(
  'opcoesMostrarDialogoNovamente',
  OpcoesMostrarDialogoNovamente,
) {}
/** Push messages that came while the app wasn't running. */
export class MensagemRemotaEmBackgroundStore extends caixa(
  'messagensRemotasBackgroud',
  MensagemRemotaEmBackground,
  { keyOf: ({ id }) => id, encrypted: true },
) {}
/**
 * How far each paged list was fetched, by the list's name. It is encrypted so that it is deleted together with the
 * lists if the key is lost.
 */
export class PaginaStore extends caixa('sync_data', PaginaInfo, {
  keyOf: (): string | undefined => undefined,
  encrypted: true,
}) {}

/** Drafts of forms. They exist only here, so they aren't encrypted: a lost key must not delete them. */
export class RascunhoStore extends caixa('rascunhos', Rascunho, { keyOf: ({ formulario }) => formulario }) {}

// The licensee, languages, pictures
export class LicenciadoStore extends caixa('licenciados', Licenciado, { keyOf: peloId, doAparelho: true }) {}
export class SingleSignOnStore extends caixa('singlesignon', SingleSignOn, {
  keyOf: ({ id, idLicenciado }) => `id: ${id} - licenciado: ${idLicenciado}`,
}) {}
export class LogotipoDoLicenciadoStore extends caixa('logotipo', LogotipoDoLicenciado, {
  keyOf: ({ idLicenciado }) => idLicenciado,
}) {}
export class IdiomaStore extends caixa('idiomaPadrao', Idioma, { doAparelho: true }) {}
export class MensagemInternacionalizadaStore extends caixa(
  'mensagensInternacionalizacao',
  MensagemInternacionalizada,
  { keyOf: ({ key }) => key, doAparelho: true },
) {}
export class ImagemEmCacheStore extends caixa('imagens', ImagemEmCache, {
  keyOf: ({ url }) => url,
  limite: 50_000_000,
}) {}

// The profile
export class AutorizadorDelegadoStore extends caixa('autorizadoresDelegados', AutorizadorDelegado, {
  keyOf: peloId,
  encrypted: true,
}) {}
export class InstituicaoBancariaStore extends caixa('instituicoesBancarias', InstituicaoBancaria, {
  keyOf: peloId,
}) {}
export class NacionalidadeStore extends caixa('nacionalidades', Nacionalidade, {
  keyOf: ({ codigo }) => codigo,
}) {}
export class EnderecoStore extends caixa('enderecos', Endereco, {
  keyOf: ({ placeId }) => placeId,
  encrypted: true,
}) {}

// Plans
const planos = { keyOf: peloId<number>, encrypted: true };
export class PlanoStore extends caixa('planos', Plano, planos) {}
export class AutorizacaoStore extends caixa('autorizacoes', Plano, planos) {}
export class PlanoConferenciaStore extends caixa('planosConferencia', Plano, planos) {}
export class PlanoPendenteParaPagamentoStore extends caixa(
  'planosPendentesParaPagamento',
  PlanoPendenteParaPagamento,
  { keyOf: peloId, encrypted: true },
) {}
export class CampoExtraStore extends caixa('campoExtra', CampoExtra, { keyOf: peloId }) {}
export class EmpresaStore extends caixa('empresas', Empresa, { keyOf: peloId, doAparelho: true }) {}
export class MoedaStore extends caixa('moedas', Moeda, { keyOf: ({ codigo }) => codigo, doAparelho: true }) {}
export class TipoDePlanoStore extends caixa('tipoPlano', TipoDePlano, { keyOf: peloId, doAparelho: true }) {}
export class TipoDeItemDePlanoStore extends caixa('tipoDeItemDePlano', TipoDeItemDePlano, {
  keyOf: peloId,
}) {}
const justificativas = { keyOf: ({ id }: Justificativa) => id };
export class JustificativaStore extends caixa('justificativas', Justificativa, justificativas) {}
export class JustificativaDigitadaStore extends caixa(
  'justificativasDigitadas',
  Justificativa,
  justificativas,
) {}

// Expenses, receipts and recorded drives that wait to be sent
export class DespesaOfflineStore extends caixa('despesas', Despesa, {
  keyOf: ({ idOffline, id }) => idOffline ?? id,
  deSaida: true,
}) {}
export class ComprovanteStore extends caixa('despesaComprovante', Comprovante, {
  keyOf: ({ idDespesaOffline, id }) => idDespesaOffline ?? id,
  deSaida: true,
}) {}
export class DespesasPorDistanciaRodadaStore extends caixa(
  'despesasPorDistanciaRodada',
  DespesaPorDistanciaRodada,
  { keyOf: ({ idDespesaOffline }) => idDespesaOffline, deSaida: true },
) {}
/**
 * The points of drives that are being recorded, in their order. A long drive would take too long to write anew with
 * each point, so they are only added to it at its end.
 */
export class PontoDoTrajetoStore extends caixa('pontosDoTrajeto', PontoDoTrajeto, {
  keyOf: (): number | undefined => undefined,
  deSaida: true,
}) {
  /** The points belong to the owner of their drive. */
  static override readonly caixaDoDono = DespesasPorDistanciaRodadaStore.boxName;

  override async manterSomente(trajetos: ReadonlySet<number>): Promise<void> {
    const pontos = await this.fetchAll();
    const ficam = pontos.filter(({ idDespesaOffline }) => trajetos.has(idDespesaOffline));
    if (ficam.length < pontos.length) await this.save(ficam);
  }
}
export class NotaDeSaidaStore extends caixa('notasDeSaida', NotaDeSaida, {
  keyOf: ({ caixa, numero }) => `${caixa} ${numero}`,
  doAparelho: true,
}) {}
export class UltimoNumeroStore extends caixa('ultimosNumeros', UltimoNumero, {
  keyOf: (ultimo) => ultimo.caixa,
  doAparelho: true,
}) {}
export class ConfiguracaoDeDespesaPorDistanciaRodadaStore extends caixa(
  'configuracaoDeDespesaPorDistanciaRodada',
  ConfiguracaoDeDespesaPorDistanciaRodada,
) {}
/** The type of expense that photographed receipts become. */
export class TipoPadraoDeComprovanteStore extends caixa(
  'tipoDeItemDePlanoPadraoParaComprovanteStore',
  TipoDeItemDePlano,
) {}

// Trips
export class PedidoStore extends caixa('pedidos', Pedido, { keyOf: peloId, encrypted: true }) {}
export class PedidoPendenteParaAutorizacaoStore extends caixa('pedidosPendentesParaAutorizacao', Pedido, {
  keyOf: peloId,
  encrypted: true,
}) {}
export class EventoStore extends caixa('tabelaDeEventos', Evento, {
  keyOf: ({ tipoEvento, id }): string => `${TipoEvento.texto(tipoEvento)}${id}`,
  encrypted: true,
}) {}
export class AeroportoStore extends caixa('aeroportos', Aeroporto, { keyOf: ({ codigo }) => codigo ?? '' }) {}
export class CalculoDeTrajetoStore extends caixa('calculoDeTrajeto', CalculoDeTrajeto, {
  keyOf: ({ idSegmento }) => idSegmento,
  encrypted: true,
}) {}
export class CheckInIniciadoStore extends caixa('checkInIniciado', CheckInIniciado) {}
export class PrevisaoDoTempoStore extends caixa('climaPrevisao', PrevisaoDoTempo, { keyOf: peloId }) {}
export class DicasDoTempoStore extends caixa('climaDicas', DicasDoTempo, {
  keyOf: chaveDasDicas,
}) {}
export class CorridaDeTaxiStore extends caixa('corridasDeTaxi', CorridaDeTaxi, {
  keyOf: peloId,
  encrypted: true,
}) {}

// The search for flights
export class AeroportoDisponibilidadeStore extends caixa(
  'aeroportosDisponibilidade',
  AeroportoDisponibilidade,
  { keyOf: descricaoDoAeroporto },
) {}
/** The answers have no id, so their key is a hash of the whole content. */
export class DisponibilidadeDeTrechoStore extends caixa('trechosDisponibilidade', DisponibilidadeDeTrecho, {
  keyOf: (trecho) => base64.encode(sha1(new TextEncoder().encode(JSON.stringify(trecho)))),
}) {}

// Chat and ranking
const conversas = { keyOf: peloId<string>, encrypted: true };
/** Conversations with all their messages. */
export class ConversasStore extends caixa('conversas', Conversa, conversas) {}
/** The summaries of conversations for their list. */
export class ConversasParticipantesStore extends caixa('covnersasParticipantes', Conversa, conversas) {}
export class RankingItemStore extends caixa('rankingItem', RankingItem, {
  keyOf: peloId,
  encrypted: true,
}) {}
export class CategoriasDoRankingStore extends caixa('categoriaInternacionalizacao', CategoriasDoRanking) {}
