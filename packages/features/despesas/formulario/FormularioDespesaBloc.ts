import { Bloc, descartavel, type Execucao, reiniciavel } from '#/base/Bloc';
import { comPaciencia } from '#/base/comPrazo';
import type { Ler } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { faltouEspaco, foiRecusado } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { Formulario } from '#/core/formularios/Formulario';
import { Rascunhos } from '#/core/formularios/Rascunhos';
import { mensagemDaDuvida } from '#/core/http/decidirSobre';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import { OpcoesMostrarDialogoNovamenteRepository } from '#/core/opcoes/OpcoesMostrarDialogoNovamenteRepository';
import type { Lugar } from '#/core/pesquisa/PesquisaBloc';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { motivoDaRecusa } from '#/features/despesas/dados/CaixaDeDespesas';
import {
  FotoRecusadaException,
  motivoDaFotoRecusada,
} from '#/features/despesas/dados/ComprovantesDataSource';
import { DespesaOfflineRepository } from '#/features/despesas/dados/DespesaOfflineRepository';
import {
  DespesaJaEnviadaException,
  DespesaRepository,
  numeroNoAparelho,
} from '#/features/despesas/dados/DespesaRepository';
import { PlanoInvalidoException } from '#/features/despesas/dados/DespesasDataSource';
import { TipoDeItemDePlanoRepository } from '#/features/despesas/dados/TipoDeItemDePlanoRepository';
import {
  DespesaEmAndamentoException,
  DespesaForaDoPlanoException,
  PlanoRepository,
} from '#/features/planos/dados/PlanoRepository';
import { ArquivoDeImagem, type Comprovante, type Despesa } from '#/models/despesas';
import type { Plano } from '#/models/planos';
import type { TipoDeItemDePlano } from '#/models/politicas';
import {
  CAMPOS,
  cambioDe,
  type DadosDaDespesa,
  dadosDe,
  mudancasDe,
  novaDespesa,
  precoDaUnidade,
  valorDe,
} from './dadosDaDespesa';
import { planosParaDespesas } from './planosParaDespesas';

/** What the form is for. If empty, for a new expense. */
export interface ParaQualDespesa {
  /** The expense to change, sent or unsent. */
  readonly despesa?: Despesa | undefined;
  /** The plan of the expense, if the expense itself doesn't contain it. */
  readonly idPlano?: number | undefined;
  /** A receipt in the outbox, from which to make a new expense. */
  readonly comprovante?: Comprovante | undefined;
  /** Only asks for another plan. */
  readonly somenteTrocarPlano?: boolean | undefined;
}

type Etapa = 'inicio' | 'plano' | 'descricao' | 'valor' | 'dados' | 'resultado';

type FormularioDespesaEvent =
  | {
      readonly caso:
        | 'CarregarDespesaDoFormularioEvent'
        | 'AvancarEvent'
        | 'VoltarEvent'
        | 'ConfirmarDespesaEvent';
    }
  | { readonly caso: 'SelecionarPlanoDoFormularioEvent'; readonly plano: Plano }
  | { readonly caso: 'TrocarTipoDaDespesaEvent'; readonly tipo: TipoDeItemDePlano }
  /** Sets the type of expense that photographed receipts become. */
  | { readonly caso: 'DefinirTipoPadraoDeComprovanteEvent'; readonly tipo: TipoDeItemDePlano }
  /** Saves the receipt of an existing expense at once, without other changes in the form. */
  | { readonly caso: 'SalvarComprovanteDaDespesaEvent'; readonly foto: ArquivoDeImagem };

interface FormularioDespesaState {
  readonly caso:
    | 'FormularioDespesaCarregandoDespesa'
    | 'FormularioDespesaFalhaAoCarregarDespesa'
    | 'ExibindoEtapa'
    | 'FormularioDespesaSelecionandoPlano'
    | 'FormularioDespesaTipoPadraoForaDoPlano'
    | 'FormularioDespesaFalhaAoDefinirTipoPadrao'
    | 'SalvandoDespesa'
    | 'DespesaSalva'
    | 'FalhaAoSalvarDespesa'
    | 'SalvarDespesaSemConexao'
    | 'FormularioDespesaEnviandoComprovante'
    | 'FormularioDespesaComprovanteEnviado'
    | 'FormularioDespesaFalhaAoEnviarComprovante'
    | 'EnviarComprovanteSemConexao';
  /** The steps of this form, in their order. */
  readonly caminho: readonly Etapa[];
  readonly etapa: Etapa;
  /** The present state of the expense that is being changed. */
  readonly despesa?: Despesa | undefined;
  /** The type of expense that photographed receipts become. */
  readonly tipoPadrao?: TipoDeItemDePlano | undefined;
  /** The app's message on a failure, if it knows the reason. */
  readonly motivo?: ChaveDeTraducao | undefined;
  /** The back-end's message on a failure. */
  readonly mensagem?: string | undefined;
  /** Whether the expense is stored on the device, and waits for a connection. */
  readonly esperaConexao?: boolean;
}

/** The step before the present one, if there is one. After a failure, people go back to change something. */
export const etapaAnterior = ({ caso, caminho, etapa }: FormularioDespesaState): Etapa | undefined =>
  caso === 'DespesaSalva' ? undefined : caminho[caminho.indexOf(etapa) - 1];

type Executando = Execucao<FormularioDespesaState>;

interface Colaboradores {
  readonly planos: PlanoRepository;
  readonly offline: DespesaOfflineRepository;
  readonly despesas: DespesaRepository;
  readonly tipos: TipoDeItemDePlanoRepository;
  readonly opcoes: OpcoesMostrarDialogoNovamenteRepository;
  readonly conexao: ConnectivityService;
  readonly rascunhos: Rascunhos;
}

const SALVAMENTO = {
  fazendo: 'SalvandoDespesa',
  feito: 'DespesaSalva',
  falha: 'FalhaAoSalvarDespesa',
  semConexao: 'SalvarDespesaSemConexao',
} as const;
const COMPROVANTE = {
  fazendo: 'FormularioDespesaEnviandoComprovante',
  feito: 'FormularioDespesaComprovanteEnviado',
  falha: 'FormularioDespesaFalhaAoEnviarComprovante',
  semConexao: 'EnviarComprovanteSemConexao',
} as const;

/** Replaces the connection for changes on the device, which work offline. */
const NO_APARELHO = { isConnected: async () => true };

/**
 * Milliseconds to wait for the types that a plan accepts. After that people go on, and the back-end decides
 * when the expense is sent.
 */
const MAIOR_ESPERA = 3000;

function motivoDe(erro: unknown): ChaveDeTraducao | undefined {
  if (faltouEspaco(erro)) return 'aparelho_sem_espaco';
  if (erro instanceof PlanoInvalidoException) return 'plano_invalido_cadastrar_despesa_titulo';
  if (erro instanceof FotoRecusadaException) return erro.motivo;
  if (erro instanceof DespesaEmAndamentoException) return 'despesa_em_autorizacao';
  if (erro instanceof DespesaForaDoPlanoException) return 'despesa_fora_do_plano';
  if (erro instanceof DespesaJaEnviadaException) return 'despesa_ja_enviada';
  return mensagemDaDuvida(erro);
}

/**
 * The form for a new or existing expense. As long as the expense isn't in its plan, it is stored in the outbox, online
 * and offline. After that, changes are sent at once.
 */
export class FormularioDespesaBloc extends Bloc<FormularioDespesaEvent, FormularioDespesaState> {
  readonly formulario: Formulario<DadosDaDespesa>;
  /** Where to search for the plan. */
  readonly planos: readonly Lugar<Plano>[];
  /** The receipt and the other changes are saved one after the other, each on the result of the one before. */
  readonly #fila = new Fila();
  /**
   * The names of all fields that people have changed so far. They are sent even if people undo a change: after a
   * failure, the back-end or the device may have it.
   */
  readonly #tentadas = new Set<string>();
  /** Resolves once the form has the draft, if there is one. */
  readonly #preenchido: Promise<void> | undefined;
  /** Lets others send the expense again, if it is in the outbox. */
  #soltar: (() => void) | undefined;

  constructor(
    private readonly com: Colaboradores,
    idUsuario: number,
    private readonly para: ParaQualDespesa = {},
  ) {
    const { despesa, comprovante, somenteTrocarPlano } = para;
    const dados = ['descricao', 'valor', 'dados', 'resultado'] as const;
    super(
      despesa
        ? {
            caso: 'FormularioDespesaCarregandoDespesa',
            etapa: 'inicio',
            caminho: somenteTrocarPlano ? ['plano', 'resultado'] : dados,
          }
        : { caso: 'ExibindoEtapa', etapa: 'plano', caminho: ['plano', ...dados] },
    );
    this.tratar({
      CarregarDespesaDoFormularioEvent: [this.carregar, descartavel],
      AvancarEvent: this.avancar,
      VoltarEvent: this.voltar,
      SelecionarPlanoDoFormularioEvent: [this.selecionarPlano, reiniciavel],
      TrocarTipoDaDespesaEvent: this.trocarTipo,
      DefinirTipoPadraoDeComprovanteEvent: this.definirTipoPadrao,
      ConfirmarDespesaEvent: [this.confirmar, descartavel],
      SalvarComprovanteDaDespesaEvent: [this.salvarComprovante, descartavel],
    });
    this.formulario = new Formulario(CAMPOS, novaDespesa(comprovante?.file));
    this.planos = planosParaDespesas(com.planos, com.conexao, idUsuario);
    this.aoFechar(() => this.#soltar?.());
    // Only keep a draft of a new expense. All others are stored already.
    if (!despesa && !comprovante) {
      const rascunho = com.rascunhos.acompanhar('nova despesa', this.formulario);
      this.aoFechar(rascunho.fechar);
      this.#preenchido = rascunho.preenchido;
    }
  }

  private avancar(_: unknown, execucao: Executando): void {
    const { caminho, etapa } = this.state;
    const completa =
      etapa === 'descricao'
        ? this.formulario.conferir('nome')
        : etapa !== 'valor' || this.formulario.conferir('valor');
    const seguinte = caminho[caminho.indexOf(etapa) + 1];
    if (!completa || !seguinte) return;
    this.mudar(execucao, 'ExibindoEtapa', { etapa: seguinte });
    // Check the days now, so that people see at once if today isn't in the plan.
    if (seguinte === 'dados') this.formulario.conferir('periodo');
  }

  private voltar(_: unknown, execucao: Executando): void {
    const etapa = etapaAnterior(this.state);
    if (etapa && !this.emCurso('ConfirmarDespesaEvent')) this.mudar(execucao, 'ExibindoEtapa', { etapa });
  }

  private async carregar(_: unknown, execucao: Executando): Promise<void> {
    const { despesa: dada, idPlano = dada?.idPlano ?? 0, somenteTrocarPlano } = this.para;
    if (!dada) return;
    this.mudar(execucao, 'FormularioDespesaCarregandoDespesa');
    const carregar = async () => {
      const numero = numeroNoAparelho(dada);
      if (numero !== undefined) this.#soltar ??= this.com.offline.segurar(numero);
      const plano = await this.com.planos.consultarPlanoPorId(idPlano).catch((erro: unknown) => {
        // The plan may not exist any more: then people are here to choose another one.
        if (!somenteTrocarPlano) throw erro;
        execucao.relatar(erro);
        return undefined;
      });
      // Load the present state, since the caller may have an older one.
      const despesa =
        numero === undefined
          ? (plano?.despesas.find(({ id }) => id === dada.id) ?? dada).copyWith({ idPlano })
          : await this.com.despesas.consultarNoAparelho(numero);
      const { imagemComprovante: imagem } = despesa;
      const foto = imagem && new ArquivoDeImagem({ name: 'comprovante', imagem });
      this.formulario.recomecar(dadosDe(despesa, plano, foto));
      if (despesa.fotoRecusada) this.formulario.recusar('foto', motivoDaFotoRecusada(despesa));
      this.mudar(execucao, 'ExibindoEtapa', { etapa: this.state.caminho[0] ?? 'dados', despesa });
    };
    await this.tentar(execucao, 'FormularioDespesaFalhaAoCarregarDespesa', carregar, (erro) => ({
      motivo: motivoDe(erro),
    }));
  }

  private async selecionarPlano({ plano }: { readonly plano: Plano }, execucao: Executando): Promise<void> {
    // Which currency and rate an amount gets depends on those that a draft has.
    await this.#preenchido;
    const { plano: anterior, valor, moeda, moedaDoPlano } = this.formulario.valores;
    this.formulario.alterar('plano', plano);
    if (this.para.somenteTrocarPlano) return this.enviar({ caso: 'ConfirmarDespesaEvent' });
    // Who has only chosen the plan of a new expense loses nothing by leaving.
    if (!this.para.despesa) this.formulario.atualizar({ ...this.formulario.originais, plano });
    if (moedaDoPlano !== plano.moeda) {
      const { originais } = this.formulario;
      // The plan's currency is only a default, not a change by people.
      this.formulario.atualizar({ ...originais, moeda: plano.moeda, moedaDoPlano: plano.moeda });
      // An amount keeps the currency in which it was typed, but its rate was for the other plan.
      this.formulario.alterar('moeda', (valor && moeda) || plano.moeda);
      this.formulario.alterar('moedaDoPlano', plano.moeda);
      this.formulario.alterar('cambio', '');
    }
    if (anterior?.id !== plano.id) {
      this.mudar(execucao, 'FormularioDespesaSelecionandoPlano');
      try {
        const tipoPadrao = await this.com.tipos.consultarTipoPadraoDeComprovante();
        const opcoes = await this.com.opcoes.consultarOpcoesMostrarDialogo();
        const conferir = tipoPadrao || opcoes.deveOferecerTipoPadraoDeComprovante;
        if (conferir && !(await this.tipoPadraoPertenceAoPlano(plano, tipoPadrao, execucao)))
          return this.mudar(execucao, 'FormularioDespesaTipoPadraoForaDoPlano', { tipoPadrao });
      } catch (erro) {
        // Only photographed receipts need the type, so people go on if the device can't read it.
        execucao.relatar(erro);
      }
    }
    this.mudar(execucao, 'ExibindoEtapa', { etapa: 'descricao' });
  }

  /** Where another type has another price for its unit, 58,90 reais would become 58,90 km: people type the amount again. */
  private trocarTipo({ tipo }: { readonly tipo: TipoDeItemDePlano }, execucao: Executando): void {
    const { tipo: anterior } = this.formulario.valores;
    this.formulario.alterar('tipo', tipo);
    if (precoDaUnidade(anterior) === precoDaUnidade(tipo)) return;
    this.formulario.alterar('valor', '');
    this.#tentadas.add('valor');
    this.mudar(execucao, 'ExibindoEtapa', { etapa: 'valor' });
  }

  /** Whether the plan accepts the type for receipts. If the back-end can't be asked, people go on. */
  private async tipoPadraoPertenceAoPlano(
    plano: Plano,
    tipo: TipoDeItemDePlano | undefined,
    { relatar }: Executando,
  ): Promise<boolean> {
    if (!(await this.com.conexao.isConnected())) return true;
    const resposta = this.com.tipos.consultarTiposDoPlano(plano.id).catch(relatar);
    const aceitos = await comPaciencia(resposta, MAIOR_ESPERA);
    return !aceitos || aceitos.some(({ id }) => id === tipo?.id);
  }

  private async definirTipoPadrao(
    { tipo }: { readonly tipo: TipoDeItemDePlano },
    execucao: Executando,
  ): Promise<void> {
    await this.tentar(execucao, 'FormularioDespesaFalhaAoDefinirTipoPadrao', async () => {
      await this.com.tipos.salvarTipoPadraoDeComprovante(tipo);
      const { plano } = this.formulario.valores;
      if (plano) this.enviar({ caso: 'SelecionarPlanoDoFormularioEvent', plano });
    });
  }

  private async confirmar(_: unknown, execucao: Executando): Promise<void> {
    const { caso } = this.state;
    const { plano } = this.formulario.valores;
    const completa = this.para.somenteTrocarPlano || this.formulario.conferir();
    if (!plano || !completa || caso === 'DespesaSalva') return;
    const salvar = async () => {
      const despesa = await this.salvar(plano);
      this.formulario.guardado();
      const semRede = !(await this.com.conexao.isConnected());
      const semResposta = despesa !== undefined && (await this.com.despesas.estaNoAparelho(despesa));
      return { despesa, esperaConexao: semRede || semResposta };
    };
    await this.agir(execucao, this.ondeEsta, SALVAMENTO, salvar, {
      inicio: { etapa: 'resultado', motivo: undefined, mensagem: undefined },
      aoFalhar: (erro) => {
        const motivo = motivoDe(erro);
        // The device has stored the changes in spite of the refusal, so don't ask people whether to discard them.
        if (foiRecusado(erro) && this.ondeEsta === NO_APARELHO) this.formulario.guardado();
        if (erro instanceof FotoRecusadaException) this.formulario.recusar('foto', erro.motivo);
        const mensagem = foiRecusado(erro) ? motivoDaRecusa(erro) : undefined;
        this.avisarQuemSaiu(motivo ? translate(motivo) : (mensagem ?? translate('falha_inesperada')));
        return { motivo, mensagem };
      },
      fila: this.#fila,
    });
  }

  /** Saves the expense. A new one is stored in the outbox, which sends it at once. */
  private async salvar(plano: Plano): Promise<Despesa | undefined> {
    const { mudancas, valores, originais } = this.formulario;
    const { despesa } = this.state;
    if (!despesa) {
      const { nome, formaDePagamento, periodo, moeda, foto } = valores;
      await this.com.offline.salvarDespesaOffline({
        idPlano: plano.id,
        nome: nome.trim(),
        valor: valorDe(valores),
        moeda,
        cambio: cambioDe(valores),
        moedaDoPlano: plano.moeda,
        formaDePagamento,
        data: periodo.inicio,
        dataFim: periodo.fim,
        imagemComprovante: foto?.imagem,
      });
      return undefined;
    }
    // Send a refused expense again, even without changes: otherwise people would read that it is saved.
    const recusada = despesa.planoInvalido || despesa.fotoRecusada || despesa.motivoFalhaUltimaSincronizacao;
    for (const nome of Object.keys(mudancas)) this.#tentadas.add(nome);
    const tocados = new Set(this.#tentadas);
    if (!this.para.somenteTrocarPlano && tocados.size === 0 && !recusada) return despesa;
    // If this plan refuses the expense, the next one may take the old rate again.
    if (valores.moedaDoPlano !== plano.moeda) this.#tentadas.add('cambio');
    const mudar = (atual: Despesa) =>
      mudancasDe(atual, atual.idPlano === plano.id ? plano : originais.plano, valores, tocados);
    return this.com.despesas.alterar(despesa, plano, mudar, valores.foto);
  }

  private async salvarComprovante(
    { foto }: { readonly foto: ArquivoDeImagem },
    execucao: Executando,
  ): Promise<void> {
    const salvar = async () => {
      const { despesa = this.para.despesa } = this.state;
      if (!despesa) return {};
      const { idPlano = this.para.idPlano ?? 0 } = despesa;
      const alterada = await this.com.despesas.trocarComprovante(despesa, idPlano, foto);
      const { formulario } = this;
      if (formulario.valores.foto === foto) {
        // Once the plan has the picture, it mustn't be uploaded again.
        if (alterada.id !== 0) formulario.alterar('foto', undefined);
        else formulario.atualizar({ ...formulario.originais, foto });
      }
      return { despesa: alterada };
    };
    await this.agir(execucao, this.ondeEsta, COMPROVANTE, salvar, {
      aoFalhar: (erro) => {
        const motivo = motivoDe(erro) ?? 'falha_salvar_comprovante';
        this.avisarQuemSaiu(translate(motivo));
        return { motivo };
      },
      fila: this.#fila,
    });
  }

  /** Tells people what has failed if they have left the form: they would take it for done. */
  private avisarQuemSaiu(texto: string): void {
    const titulo = this.formulario.valores.nome.trim();
    if (this.fechado) this.com.planos.falhasTardias.emitir({ titulo, texto });
  }

  /** The connection that saving needs. Expenses on the device need none. */
  private get ondeEsta(): { isConnected(): Promise<boolean> } {
    const { despesa } = this.para;
    return despesa && numeroNoAparelho(despesa) === undefined ? this.com.conexao : NO_APARELHO;
  }
}

export function criarFormularioDespesaBloc(ler: Ler, para?: ParaQualDespesa): FormularioDespesaBloc {
  const colaboradores = {
    planos: ler(PlanoRepository),
    offline: ler(DespesaOfflineRepository),
    despesas: ler(DespesaRepository),
    tipos: ler(TipoDeItemDePlanoRepository),
    opcoes: ler(OpcoesMostrarDialogoNovamenteRepository),
    conexao: ler(ConnectivityService),
    rascunhos: ler(Rascunhos),
  };
  return new FormularioDespesaBloc(colaboradores, ler(UsuarioBloc).state.usuario?.id ?? 0, para);
}
