import { Bloc, descartavel, type Execucao } from '#/base/Bloc';
import { doLogin } from '#/base/Escopo';
import { motivoDoBackend, origemDaFalha } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { mensagemDaDuvida } from '#/core/http/decidirSobre';
import { type ChaveDeTraducao, preencherParametros, translate } from '#/core/i18n/traducoes';
import { Carteiro } from '#/core/saida/Carteiro';
import {
  PagamentoAdiantamentoPendenteException,
  PoliticaBloqueadaException,
  PoliticaVioladaSemJustificativaException,
} from '#/features/autorizacoes/dados/recusaDaSolicitacao';
import type { ItemAutorizador } from '#/features/autorizacoes/dados/SolicitacoesDataSource';
import {
  type ItemComFluxo,
  JaEnviadaException,
  PlanoMudouException,
  SolicitacoesRepository,
} from '#/features/autorizacoes/dados/SolicitacoesRepository';
import { CampoExtraRepository } from '#/features/planos/dados/CampoExtraRepository';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import type { FluxoDeAutorizacao } from '#/models/autorizacoes';
import { modoFluxoAutorizacaoDoTexto } from '#/models/enumeracoes';
import type { Plano } from '#/models/planos';
import type { UsuarioExpense } from '#/models/usuarios';
import { modoDaSolicitacao } from './modoDaSolicitacao';
import { faltaDadoObrigatorio, temReservaValida } from './prontidaoDoPlano';

interface CarregarSolicitacaoEvent {
  readonly caso: 'CarregarSolicitacaoEvent';
  readonly idPlano: number;
}
interface SelecionarAutorizadorEvent {
  readonly caso: 'SelecionarAutorizadorEvent';
  readonly idItem: number;
  readonly autorizador: UsuarioExpense;
}
type SolicitacaoEvent =
  CarregarSolicitacaoEvent | SelecionarAutorizadorEvent | { readonly caso: 'EnviarSolicitacaoEvent' };

export interface ItemDaSolicitacao extends ItemAutorizador, ItemComFluxo {
  /** Whether the item stands for a trip that isn't booked yet. Such items aren't sent. */
  readonly semReservaValida: boolean;
  /** Whether people have chosen the approver on this screen. */
  readonly escolhido?: boolean;
}

export interface SolicitarAutorizacaoOuPrestarContasState {
  readonly caso:
    | 'SolicitacaoInicial'
    | 'SolicitacaoCarregando'
    | 'SolicitacaoCarregada'
    | 'SolicitacaoSemConexao'
    | 'SolicitacaoFalhaAoCarregar'
    | 'AutorizadorAtualizado'
    | 'SolicitacaoEnviando'
    | 'SolicitacaoEnviada'
    | 'SolicitacaoFalhaAoEnviar'
    | 'SolicitacaoEnvioSemConexao';
  readonly plano?: Plano;
  readonly itens: readonly ItemDaSolicitacao[];
  /** The page in the web application, for plans that need more than this app can do. */
  readonly paginaWeb?: string | undefined;
  /** Why the last attempt has failed. */
  readonly motivo?: ChaveDeTraducao | undefined;
  /** What belongs into its text: who had been asked already, from another phone, or the back-end's own reason. */
  readonly detalhe?: string | undefined;
}

type ComItens = Pick<SolicitarAutorizacaoOuPrestarContasState, 'itens'>;

/** The items that will be sent. */
export const itensAutorizadores = ({ itens }: ComItens): readonly ItemDaSolicitacao[] =>
  itens.filter(({ semReservaValida }) => !semReservaValida);

/** The items for which people still have to choose an approver. None if all approvers of a stage are asked. */
function itensSemAutorizador({ itens }: ComItens): readonly ItemDaSolicitacao[] {
  const notificaTodosAutorizadores = itens.some(({ fluxo }) =>
    fluxo.niveisDeFluxo.some((nivel) => nivel.notificaTodosAutorizadoresDoNivel),
  );
  if (notificaTodosAutorizadores) return [];
  return itensAutorizadores({ itens }).filter(
    ({ autorizador, fluxo }) => !autorizador && !fluxo.autorizacaoAutomatica,
  );
}

export const faltaAutorizador = (state: ComItens): boolean => itensSemAutorizador(state).length > 0;

/** Whether people would lose approvers that they have chosen. */
export const temEscolhas = ({ caso, itens }: SolicitarAutorizacaoOuPrestarContasState): boolean =>
  caso !== 'SolicitacaoEnviando' && caso !== 'SolicitacaoEnviada' && itens.some(({ escolhido }) => escolhido);

export const podeEnviar = (state: SolicitarAutorizacaoOuPrestarContasState): boolean =>
  itensAutorizadores(state).length > 0 && !faltaAutorizador(state);

interface Colaboradores {
  readonly planos: PlanoRepository;
  readonly solicitacoes: SolicitacoesRepository;
  readonly camposExtras: CampoExtraRepository;
  readonly conexao: ConnectivityService;
  readonly carteiro: Carteiro;
}

const CARGA = {
  fazendo: 'SolicitacaoCarregando',
  feito: 'SolicitacaoCarregada',
  falha: 'SolicitacaoFalhaAoCarregar',
  semConexao: 'SolicitacaoSemConexao',
} as const;
const ENVIO = {
  fazendo: 'SolicitacaoEnviando',
  feito: 'SolicitacaoEnviada',
  falha: 'SolicitacaoFalhaAoEnviar',
  semConexao: 'SolicitacaoEnvioSemConexao',
} as const;

const MOTIVOS = [
  [PagamentoAdiantamentoPendenteException, 'falha_prestar_contas_pagamento_adiantamento_pendente'],
  [PoliticaVioladaSemJustificativaException, 'falha_prestar_contas_autorizacao_politica_violada'],
  [PoliticaBloqueadaException, 'falha_prestar_contas_autorizacao_politica_bloqueada'],
  [PlanoMudouException, 'plano_mudou_antes_do_envio'],
  [JaEnviadaException, 'solicitacao_ja_enviada'],
] as const;

/** The failures after which people must see the plan as it is now. */
const MUDANCAS: ReadonlySet<ChaveDeTraducao | undefined> = new Set([
  'plano_mudou_antes_do_envio',
  'solicitacao_ja_enviada',
] as const);

/** Sends the items of a plan to the approvers that people choose. */
export class SolicitarAutorizacaoOuPrestarContasBloc extends Bloc<
  SolicitacaoEvent,
  SolicitarAutorizacaoOuPrestarContasState
> {
  static readonly receita = doLogin(
    (ler) =>
      new SolicitarAutorizacaoOuPrestarContasBloc({
        planos: ler(PlanoRepository),
        solicitacoes: ler(SolicitacoesRepository),
        camposExtras: ler(CampoExtraRepository),
        conexao: ler(ConnectivityService),
        carteiro: ler(Carteiro),
      }),
  );

  constructor(private readonly com: Colaboradores) {
    super({ caso: 'SolicitacaoInicial', itens: [] });
    this.tratar({
      CarregarSolicitacaoEvent: [this.carregar, descartavel],
      SelecionarAutorizadorEvent: this.selecionarAutorizador,
      EnviarSolicitacaoEvent: [this.enviarSolicitacao, descartavel],
    });
  }

  private async carregar(
    { idPlano }: CarregarSolicitacaoEvent,
    execucao: Execucao<SolicitarAutorizacaoOuPrestarContasState>,
  ): Promise<void> {
    const { planos, solicitacoes, camposExtras, conexao, carteiro } = this.com;
    const consultar = async () => {
      // People may have left while the plan was being sent. They don't wait for an earlier load, which may hang.
      await solicitacoes.filas.de(idPlano).naVez(() => undefined);
      // If something can't be sent, or takes long, such as photos, people see what the plan has.
      await carteiro.enviarSemFalta();
      await planos.sincronizarPlanoPorId(idPlano);
      const plano = await planos.consultarPlanoPorId(idPlano);
      const naWeb = {
        itens: [],
        paginaWeb: `expense.1/#/plano/${idPlano}/${modoDaSolicitacao(plano)?.pagina ?? ''}`,
      };
      const camposDaEmpresa = await camposExtras.consultarNoServidor(plano.empresa);
      if (faltaDadoObrigatorio(plano, camposDaEmpresa)) return naWeb;
      const pendentes = await solicitacoes.recuperarFluxosDeAutorizacaoPorIdItemDoServidor(plano);
      if (!pendentes.every(ehMapaDeAutorizacao)) return naWeb;
      const itens = pendentes.map((pendente) => this.comAutorizador(plano, pendente));
      return itensSemAutorizador({ itens }).every(alguemAutoriza) ? { plano, itens } : naWeb;
    };
    await this.agir(execucao, conexao, CARGA, consultar);
  }

  private selecionarAutorizador(
    { idItem, autorizador }: SelecionarAutorizadorEvent,
    execucao: Execucao<SolicitarAutorizacaoOuPrestarContasState>,
  ): void {
    // The items are being sent already.
    if (this.emCurso('EnviarSolicitacaoEvent')) return;
    this.mudar(execucao, 'AutorizadorAtualizado', {
      itens: this.state.itens.map((cada) =>
        cada.item.id === idItem ? { ...cada, autorizador, escolhido: true } : cada,
      ),
    });
  }

  /**
   * An item with its approver. People who were asked before are asked again, unless the user chooses, or has chosen,
   * somebody else. A choice doesn't count any more once somebody was asked from another phone.
   */
  private comAutorizador(plano: Plano, { item, fluxo }: ItemComFluxo): ItemDaSolicitacao {
    const autorizacao = plano.autorizacoes.find(({ idItem }) => idItem === item.id);
    const antes = this.state.itens.find((cada) => cada.item.id === item.id);
    const escolhido =
      antes?.escolhido && antes.idAutorizacao === autorizacao?.id && ehElegivel(fluxo, antes.autorizador);
    return {
      item,
      fluxo,
      semReservaValida: !temReservaValida(plano, item),
      autorizador: escolhido ? antes.autorizador : autorizacao?.autorizadorNotificado,
      idAutorizacao: autorizacao?.id,
      ...(escolhido && { escolhido }),
    };
  }

  private async enviarSolicitacao(
    _: unknown,
    execucao: Execucao<SolicitarAutorizacaoOuPrestarContasState>,
  ): Promise<void> {
    const { plano } = this.state;
    if (!plano || !podeEnviar(this.state) || this.state.caso === 'SolicitacaoEnviada') return;
    let enviado = plano;
    const { planos, solicitacoes } = this.com;
    const enviar = async () => {
      const itens = itensAutorizadores(this.state);
      // An amount that is still on its way would arrive after the approval of the old one.
      enviado = await planos.aposMudancas(
        plano.id,
        itens.map(({ item }) => item.id),
        () => solicitacoes.enviarSolicitacaoDeAutorizacaoOuPrestacaoDeContas(plano, itens),
      );
    };
    const aceita = await this.agir(execucao, this.com.conexao, ENVIO, enviar, {
      inicio: { motivo: undefined },
      aoFalhar: (erro) => {
        const motivo = motivoDe(erro);
        const origem = origemDaFalha(erro);
        const detalhe = origem instanceof JaEnviadaException ? origem.paraQuem : motivoDoBackend(erro);
        if (this.fechado) {
          const texto = preencherParametros(translate(motivo), [detalhe ?? '']);
          planos.falhasTardias.emitir({ idPlano: plano.id, texto });
        }
        return { motivo, detalhe };
      },
      fila: solicitacoes.filas.de(plano.id),
    });
    // The items were sent, even if the plan can't be fetched now.
    if (aceita) await this.atualizarPlano(plano, enviado).catch(execucao.relatar);
    if (MUDANCAS.has(this.state.motivo)) {
      this.enviar({ caso: 'CarregarSolicitacaoEvent', idPlano: plano.id });
    }
  }

  private async atualizarPlano(antes: Plano, depois: Plano): Promise<void> {
    const { planos } = this.com;
    if (depois === antes) await planos.sincronizarPlanoPorId(antes.id);
    else await planos.atualizarPlano(depois);
    await planos.publicarPlanos();
  }
}

function motivoDe(erro: unknown): ChaveDeTraducao {
  const origem = origemDaFalha(erro);
  const [, motivo] = MOTIVOS.find(([recusa]) => origem instanceof recusa) ?? [];
  const padrao = motivoDoBackend(erro) ? 'recusado' : 'falha_ao_solicitar_autorizacao_ou_prestar_contas';
  return motivo ?? mensagemDaDuvida(erro) ?? padrao;
}

/**
 * Whether people can choose the item's approvers in the app. For other kinds of approval, they
 * need the web application.
 */
const ehMapaDeAutorizacao = ({ fluxo }: ItemComFluxo): boolean =>
  modoFluxoAutorizacaoDoTexto(fluxo.modoFluxoAutorizacao) === 'MapaDeAutorizacao';

/** Whether anybody can approve the item. Not if its only approver is the person who asks, for example. */
const alguemAutoriza = ({ fluxo }: ItemComFluxo): boolean =>
  fluxo.niveisDeFluxo.some(({ autorizadores }) => autorizadores.length > 0);

const ehElegivel = ({ niveisDeFluxo }: FluxoDeAutorizacao, pessoa: UsuarioExpense | undefined): boolean =>
  niveisDeFluxo.some(({ autorizadores }) => autorizadores.some(({ id }) => id === pessoa?.id));
