import { Bloc, descartavel, type Execucao, reiniciavel } from '#/base/Bloc';
import { comPaciencia } from '#/base/comPrazo';
import type { Ler } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { foiRecusado } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { Formulario } from '#/core/formularios/Formulario';
import { Rascunhos } from '#/core/formularios/Rascunhos';
import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
import type { Lugar } from '#/core/pesquisa/PesquisaBloc';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { motivoDaRecusa } from '#/features/despesas/dados/CaixaDeDespesas';
import { FotoRecusadaException } from '#/features/despesas/dados/ComprovantesDataSource';
import { DespesaOfflineRepository } from '#/features/despesas/dados/DespesaOfflineRepository';
import {
  DespesaJaEnviadaException,
  DespesaRepository,
  numeroNoAparelho,
} from '#/features/despesas/dados/DespesaRepository';
import { PlanoInvalidoException } from '#/features/despesas/dados/DespesasDataSource';
import { TipoDeItemDePlanoRepository } from '#/features/despesas/dados/TipoDeItemDePlanoRepository';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { ArquivoDeImagem, type Comprovante, type Despesa, type ValorConvertido } from '#/models/despesas';
import type { Plano } from '#/models/planos';
import type { TipoDeItemDePlano } from '#/models/politicas';
import { CAMPOS, cambioDe, type DadosDaDespesa, dadosDe, novaDespesa, valorDe } from './dadosDaDespesa';
import { planosParaDespesas } from './planosParaDespesas';

/** What the form is opened for; without anything, for a new expense. */
export interface ParaQualDespesa {
  /** The expense to change, sent or not. */
  readonly despesa?: Despesa | undefined;
  /** The plan that it is in, where the expense doesn't say it. */
  readonly idPlano?: number | undefined;
  /** A receipt that waits on the device, for a new expense. */
  readonly comprovante?: Comprovante | undefined;
  /** Asks for another plan, and for nothing else. */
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
  /** New receipts get this type from now on. */
  | { readonly caso: 'DefinirTipoPadraoDeComprovanteEvent'; readonly tipo: TipoDeItemDePlano }
  /** For an expense that is there already. It is saved at once, whatever else people are changing. */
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
  /** The steps that people go through, in their order. */
  readonly caminho: readonly Etapa[];
  readonly etapa: Etapa;
  /** The one that is being changed, as it is now. */
  readonly despesa?: Despesa | undefined;
  /** What new receipts get. */
  readonly tipoPadrao?: TipoDeItemDePlano | undefined;
  /** Why it failed, where that is known. */
  readonly motivo?: ChaveDeTraducao | undefined;
  /** What the back-end says about it. */
  readonly mensagem?: string | undefined;
  /** It is on the device, and can't leave yet. */
  readonly esperaConexao?: boolean;
}

/** Where "back" leads, if anywhere: from a failure to what people can change. */
export const etapaAnterior = ({ caso, caminho, etapa }: FormularioDespesaState): Etapa | undefined =>
  caso === 'DespesaSalva' ? undefined : caminho[caminho.indexOf(etapa) - 1];

type Executando = Execucao<FormularioDespesaState>;

interface Colaboradores {
  readonly planos: PlanoRepository;
  readonly offline: DespesaOfflineRepository;
  readonly despesas: DespesaRepository;
  readonly tipos: TipoDeItemDePlanoRepository;
  readonly connectivity: ConnectivityService;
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

/** The device is always there. */
const NO_APARELHO = { isConnected: async () => true };

/** Nobody waits longer than this to hear whether a plan takes a type: the back-end has the last word anyway. */
const MAIOR_ESPERA = 3000;

function motivoDe(erro: unknown): ChaveDeTraducao | undefined {
  if (erro instanceof PlanoInvalidoException) return 'plano_invalido_cadastrar_despesa_titulo';
  if (erro instanceof FotoRecusadaException) return 'foto_nao_aceita';
  return erro instanceof DespesaJaEnviadaException ? 'despesa_ja_enviada' : undefined;
}

/**
 * Collects what people say about an expense, a new one or one that they change. As long as its plan doesn't have it,
 * it is kept in the outbox, online or not; afterwards its changes are sent at once.
 */
export class FormularioDespesaBloc extends Bloc<FormularioDespesaEvent, FormularioDespesaState> {
  readonly formulario: Formulario<DadosDaDespesa>;
  /** Where people find its plan. */
  readonly planos: readonly Lugar<Plano>[];
  /** A receipt and the other changes of an expense: each finds what the one before it has left. */
  readonly #fila = new Fila();
  /** What people have changed so far: after a try that failed, the back-end or the device may have it. */
  readonly #tentadas = new Set<string>();
  /** Lets others send the expense again, where it is on the device. */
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
      DefinirTipoPadraoDeComprovanteEvent: this.definirTipoPadrao,
      ConfirmarDespesaEvent: [this.confirmar, descartavel],
      SalvarComprovanteDaDespesaEvent: [this.salvarComprovante, descartavel],
    });
    this.formulario = new Formulario(CAMPOS, novaDespesa(comprovante?.file));
    this.planos = planosParaDespesas(com.planos, com.connectivity, idUsuario);
    this.aoFechar(() => this.#soltar?.());
    // Whatever is on the device or in its plan already is found there again.
    if (!despesa && !comprovante) {
      this.aoFechar(com.rascunhos.acompanhar('nova despesa', this.formulario));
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
    // People see at once that today isn't in the plan.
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
        // Its plan may be gone: that is why people look for another one.
        if (!somenteTrocarPlano) throw erro;
        execucao.relatar(erro);
        return undefined;
      });
      // Whoever opened the form may have an older one.
      const despesa =
        numero === undefined
          ? (plano?.despesas.find(({ id }) => id === dada.id) ?? dada).copyWith({ idPlano })
          : await this.com.despesas.consultarNoAparelho(numero);
      const { imagemComprovante: imagem } = despesa;
      const foto = imagem && new ArquivoDeImagem({ name: 'comprovante', imagem });
      this.formulario.recomecar(dadosDe(despesa, plano, foto));
      if (despesa.fotoRecusada) this.formulario.recusar('foto', 'foto_nao_aceita');
      this.mudar(execucao, 'ExibindoEtapa', { etapa: this.state.caminho[0] ?? 'dados', despesa });
    };
    await this.tentar(execucao, 'FormularioDespesaFalhaAoCarregarDespesa', carregar, (erro) => ({
      motivo: motivoDe(erro),
    }));
  }

  private async selecionarPlano({ plano }: { readonly plano: Plano }, execucao: Executando): Promise<void> {
    const anterior = this.formulario.valores.plano;
    this.formulario.alterar('plano', plano);
    if (this.para.somenteTrocarPlano) return this.enviar({ caso: 'ConfirmarDespesaEvent' });
    if (anterior?.moeda !== plano.moeda) {
      const { originais } = this.formulario;
      // The plan's currency is nobody's choice. One that was chosen before the app was ended stays.
      this.formulario.atualizar({ ...originais, moeda: plano.moeda });
      if (anterior) this.formulario.alterar('moeda', plano.moeda);
      this.formulario.alterar('cambio', '');
    }
    if (anterior?.id !== plano.id) {
      this.mudar(execucao, 'FormularioDespesaSelecionandoPlano');
      const tipoPadrao = await this.com.tipos.consultarTipoPadraoDeComprovante();
      if (!(await this.tipoPadraoPertenceAoPlano(plano, tipoPadrao, execucao))) {
        return this.mudar(execucao, 'FormularioDespesaTipoPadraoForaDoPlano', { tipoPadrao });
      }
    }
    this.mudar(execucao, 'ExibindoEtapa', { etapa: 'descricao' });
  }

  /** Whoever can't ask goes on. */
  private async tipoPadraoPertenceAoPlano(
    plano: Plano,
    tipo: TipoDeItemDePlano | undefined,
    { relatar }: Executando,
  ): Promise<boolean> {
    if (!(await this.com.connectivity.isConnected())) return true;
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
      const semRede = !(await this.com.connectivity.isConnected());
      const semResposta = despesa !== undefined && (await this.com.despesas.estaNoAparelho(despesa));
      return { despesa, esperaConexao: semRede || semResposta };
    };
    await this.agir(execucao, this.ondeEsta, SALVAMENTO, salvar, {
      inicio: { etapa: 'resultado', motivo: undefined, mensagem: undefined },
      aoFalhar: (erro) => {
        const motivo = motivoDe(erro);
        const recusada = foiRecusado(erro) || erro instanceof PlanoInvalidoException;
        // The device has kept the changes all the same: nobody should be told that leaving takes them back.
        if (recusada && this.ondeEsta === NO_APARELHO) this.formulario.guardado();
        if (motivo === 'foto_nao_aceita') this.formulario.recusar('foto', motivo);
        return { motivo, mensagem: foiRecusado(erro) ? motivoDaRecusa(erro) : undefined };
      },
      fila: this.#fila,
    });
  }

  /** A new expense stays on the device until the next synchronisation of the plans, which begins at once. */
  private async salvar(plano: Plano): Promise<Despesa | undefined> {
    const { mudancas, valores } = this.formulario;
    const { nome, periodo, formaDePagamento, foto, tipo, moeda } = valores;
    const textos = { nome: nome.trim(), formaDePagamento, data: periodo.inicio, dataFim: periodo.fim };
    const { despesa } = this.state;
    if (!despesa) {
      await this.com.offline.salvarDespesaOffline({
        ...textos,
        idPlano: plano.id,
        ...{ moeda, cambio: cambioDe(valores), valor: valorDe(valores) },
        imagemComprovante: foto?.imagem,
      });
      return undefined;
    }
    // What was refused is sent again as it is: nobody should hear that it is saved.
    const recusada = despesa.planoInvalido || despesa.fotoRecusada || despesa.motivoFalhaUltimaSincronizacao;
    for (const nome of Object.keys(mudancas)) this.#tentadas.add(nome);
    const mudou = this.para.somenteTrocarPlano || this.#tentadas.size > 0;
    if (!mudou && !recusada) return despesa;
    return this.com.despesas.alterar(despesa, plano.id, { ...textos, tipo, ...this.quantia() }, foto);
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
        // What the plan has needs no second upload.
        if (alterada.id !== 0) formulario.alterar('foto', undefined);
        else formulario.atualizar({ ...formulario.originais, foto });
      }
      return { despesa: alterada };
    };
    await this.agir(execucao, this.ondeEsta, COMPROVANTE, salvar, { fila: this.#fila });
  }

  /** Only what is in its plan needs a network. */
  private get ondeEsta(): { isConnected(): Promise<boolean> } {
    const { despesa } = this.para;
    return despesa && numeroNoAparelho(despesa) === undefined ? this.com.connectivity : NO_APARELHO;
  }

  /** The amount with its currency and rate, if any of it is new. */
  private quantia(): {
    readonly valor?: ValorConvertido;
    readonly moeda?: string;
    readonly cambio?: number | undefined;
  } {
    const { valores, originais } = this.formulario;
    const { moeda, plano } = valores;
    const valor = valorDe(valores);
    // The rate was for the other plan's currency: the back-end knows the one for this.
    if (originais.plano?.moeda !== plano?.moeda) {
      return { valor: valor.copyWith({ totalConvertido: undefined }), moeda, cambio: undefined };
    }
    const mudou = ['valor', 'moeda', 'cambio', 'tipo'].some((nome) => this.#tentadas.has(nome));
    return mudou ? { valor, moeda, cambio: cambioDe(valores) } : {};
  }
}

export function criarFormularioDespesaBloc(ler: Ler, para?: ParaQualDespesa): FormularioDespesaBloc {
  const colaboradores = {
    planos: ler(PlanoRepository),
    offline: ler(DespesaOfflineRepository),
    despesas: ler(DespesaRepository),
    tipos: ler(TipoDeItemDePlanoRepository),
    connectivity: ler(ConnectivityService),
    rascunhos: ler(Rascunhos),
  };
  return new FormularioDespesaBloc(colaboradores, ler(UsuarioBloc).state.usuario?.id ?? 0, para);
}
