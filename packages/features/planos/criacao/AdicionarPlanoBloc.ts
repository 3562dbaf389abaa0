import { Bloc, descartavel, type Execucao, reiniciavel } from '#/base/Bloc';
import type { Ler } from '#/base/Escopo';
import { motivoDoBackend } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { type Campos, Formulario } from '#/core/formularios/Formulario';
import { Rascunhos } from '#/core/formularios/Rascunhos';
import { mensagemDaDuvida } from '#/core/http/decidirSobre';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { TipoDeItemDePlanoRepository } from '#/features/despesas/dados/TipoDeItemDePlanoRepository';
import { CampoExtraRepository } from '#/features/planos/dados/CampoExtraRepository';
import { EmpresaRepository } from '#/features/planos/dados/EmpresaRepository';
import { PerfilPoliticaRepository } from '#/features/planos/dados/PerfilPoliticaRepository';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import type { Empresa } from '#/models/empresas';
import type { Moeda, Plano, TipoDePlano } from '#/models/planos';
import type { TipoDeItemDePlano } from '#/models/politicas';
import { UsuarioExpense } from '#/models/usuarios';
import type { ResultadoModal } from '#/ui/dialogos/exibirModal';

interface DadosDoPlano {
  readonly titulo: string;
  /** The company that the plan is for. People without one of their own choose it. */
  readonly empresa: Empresa | undefined;
  readonly tipoPlano: TipoDePlano | undefined;
  readonly periodo: ResultadoModal | undefined;
  readonly moeda: Moeda | undefined;
}

const MENOR_TITULO = 3;

/** Milliseconds after which people can begin, even if the company wasn't checked yet. */
const MAIOR_ESPERA = 3000;

const CAMPOS: Campos<DadosDoPlano> = {
  titulo: {
    rotulo: 'titulo_do_plano',
    tipo: 'texto',
    regra: (titulo) => (titulo.trim().length < MENOR_TITULO ? 'titulo_do_plano_curto' : undefined),
  },
  empresa: { rotulo: 'empresa', regra: (empresa) => (empresa ? undefined : 'pedido_selecao_empresa') },
  tipoPlano: { rotulo: 'tipo_do_plano' },
  periodo: {
    rotulo: 'vigencia_plano',
    regra: (periodo) => (periodo ? undefined : 'condicao_informa_vigencia_do_plano'),
  },
  moeda: {
    rotulo: 'moeda_base',
    regra: (moeda, { tipoPlano }) => (moeda || tipoPlano?.moeda ? undefined : 'pedido_selecao_moeda_plano'),
  },
};

/** The steps in their order. The first one ends as soon as it is known whether the plan can be created in the app. */
const ETAPAS = ['inicio', 'titulo', 'tipo', 'informacoes', 'resultado'] as const;

type AdicionarPlanoEvent =
  | { readonly caso: 'VerificarEmpresaEvent' | 'AvancarEvent' | 'VoltarEvent' | 'CriarPlanoEvent' }
  /** People come back from the web page on which they can create the plan. */
  | { readonly caso: 'PaginaWebFechadaEvent' }
  | { readonly caso: 'SelecionarTipoPlanoEvent'; readonly tipoPlano: TipoDePlano }
  /** Changes the type of expense that photographed receipts become. Then the type of the plan is checked again. */
  | { readonly caso: 'AtualizarTipoDeDespesaEvent'; readonly tipoDeDespesa: TipoDeItemDePlano };

interface AdicionarPlanoState {
  readonly caso:
    | 'AdicionarPlanoInicial'
    | 'ExibindoEtapa'
    /** The company requires data for which the app doesn't ask. */
    | 'CriarPlanoNaWeb'
    | 'TipoPlanoSelecionado'
    | 'ValidandoTipoPlano'
    | 'TipoPlanoInvalidoParaDespesa'
    | 'FalhaValidarTipoPlano'
    | 'FalhaAtualizarTipoDeDespesa'
    | 'CriandoPlano'
    | 'PlanoCriado'
    | 'FalhaCriarPlano'
    | 'CriarPlanoSemConexao';
  readonly etapa: (typeof ETAPAS)[number];
  /** The type of expense that photographed receipts become. */
  readonly tipoDeDespesa?: TipoDeItemDePlano | undefined;
  readonly plano?: Plano;
  /** Whether the plan may have been created, although there was no answer. */
  readonly semResposta?: boolean;
  /** Why the back-end refuses the plan, in its own words. */
  readonly motivo?: string | undefined;
}

type Executando = Execucao<AdicionarPlanoState>;

export interface ParaQue {
  /**
   * Whether the plan is for a receipt that no other plan accepts. Then it must accept the type of
   * expense that receipts become.
   */
  readonly aPartirDeDespesa?: boolean;
  /**
   * Called once when the back-end has created the plan, even if people have closed the sheet. Use it to
   * link what the plan is for.
   */
  readonly aoCriarPlano?: (plano: Plano) => void;
}

interface Colaboradores {
  readonly planos: PlanoRepository;
  readonly empresas: EmpresaRepository;
  readonly camposExtras: CampoExtraRepository;
  readonly perfis: PerfilPoliticaRepository;
  readonly tiposDeDespesa: TipoDeItemDePlanoRepository;
  readonly conexao: ConnectivityService;
  readonly rascunhos: Rascunhos;
}

const CRIACAO = {
  fazendo: 'CriandoPlano',
  feito: 'PlanoCriado',
  falha: 'FalhaCriarPlano',
  semConexao: 'CriarPlanoSemConexao',
} as const;

/** Collects the data of a new plan, and creates it. */
export class AdicionarPlanoBloc extends Bloc<AdicionarPlanoEvent, AdicionarPlanoState> {
  readonly formulario: Formulario<DadosDoPlano>;
  /** Resolves once the form has the draft. */
  readonly #preenchido: Promise<void>;
  #criando = false;
  /** The user's newest plan before the web page was opened. */
  #antesDaWeb: Promise<Plano | undefined> | undefined;

  constructor(
    private readonly com: Colaboradores,
    private readonly usuario: UsuarioExpense,
    private readonly paraQue: ParaQue = {},
  ) {
    super({ caso: 'AdicionarPlanoInicial', etapa: 'inicio' });
    this.tratar({
      VerificarEmpresaEvent: [this.verificarEmpresa, reiniciavel],
      AvancarEvent: this.avancar,
      VoltarEvent: this.voltar,
      SelecionarTipoPlanoEvent: [this.selecionarTipo, reiniciavel],
      AtualizarTipoDeDespesaEvent: this.atualizarTipoDeDespesa,
      CriarPlanoEvent: [this.criarPlano, descartavel],
      PaginaWebFechadaEvent: this.procurarCriadoNaWeb,
    });
    const { empresa } = usuario;
    const nada = { tipoPlano: undefined, periodo: undefined, moeda: undefined };
    this.formulario = new Formulario<DadosDoPlano>(CAMPOS, { titulo: '', empresa, ...nada });
    const rascunho = com.rascunhos.acompanhar('novo plano', this.formulario);
    // Who doesn't wait for the answer, or goes on in the web page, keeps the draft until there is a plan.
    this.aoFechar(() => this.#criando || this.#antesDaWeb || rascunho.fechar());
    this.#preenchido = rascunho.preenchido;
    this.formulario.ouvir((agora, antes) => {
      if (agora.empresa?.id !== antes.empresa?.id) this.enviar({ caso: 'VerificarEmpresaEvent' });
    });
    this.enviar({ caso: 'VerificarEmpresaEvent' });
  }

  private avancar(_: unknown, execucao: Executando): void {
    if (this.formulario.conferir('titulo')) this.mudar(execucao, 'ExibindoEtapa', { etapa: 'tipo' });
  }

  private voltar(_: unknown, execucao: Executando): void {
    const etapa = ETAPAS[ETAPAS.indexOf(this.state.etapa) - 1];
    if (etapa) this.mudar(execucao, 'ExibindoEtapa', { etapa });
  }

  /**
   * Checks whether the company's plans can be created in the app. If the back-end can't be asked, people go on, and it
   * decides when the plan is created.
   */
  private async verificarEmpresa(_: unknown, execucao: Executando): Promise<void> {
    const { empresas, camposExtras, conexao } = this.com;
    await this.#preenchido;
    const antes = this.formulario.valores;
    const { empresa } = antes;
    const comecar = () => {
      if (this.state.etapa === 'inicio') this.mudar(execucao, 'ExibindoEtapa', { etapa: 'titulo' });
    };
    const demora = setTimeout(comecar, MAIOR_ESPERA);
    try {
      if (empresa && (await conexao.isConnected())) {
        // Lists contain companies without their settings.
        const completa = await empresas.consultarPorId(empresa.id);
        const campos = await camposExtras.consultarNoServidor(completa);
        if (execucao.sinal.aborted) return;
        const { originais, valores } = this.formulario;
        // If people haven't chosen the company themselves, it doesn't count as a change.
        if (originais.empresa?.id === completa.id) {
          this.formulario.atualizar({ ...originais, empresa: completa });
        }
        this.formulario.alterar('empresa', completa);
        // If people have gone on with the form meanwhile, nothing of it must get lost: the back-end decides when they
        // create the plan.
        if (valores === antes && campos.some(({ obrigatorio }) => obrigatorio)) {
          this.#antesDaWeb = this.com.planos.consultarMaisNovo(this.usuario.id);
          this.#antesDaWeb.catch(execucao.relatar);
          return this.mudar(execucao, 'CriarPlanoNaWeb');
        }
      }
    } catch (erro) {
      execucao.relatar(erro);
    } finally {
      clearTimeout(demora);
    }
    comecar();
  }

  private async selecionarTipo(
    { tipoPlano }: { readonly tipoPlano: TipoDePlano },
    execucao: Executando,
  ): Promise<void> {
    if (!this.formulario.conferir('empresa')) return;
    this.formulario.alterar('tipoPlano', tipoPlano);
    // If the type has a currency, people can't choose another one.
    if (tipoPlano.moeda) this.formulario.alterar('moeda', undefined);
    await this.tentar(execucao, 'FalhaValidarTipoPlano', async () => {
      if (this.paraQue.aPartirDeDespesa) {
        this.mudar(execucao, 'ValidandoTipoPlano');
        const tipoDeDespesa = await this.com.tiposDeDespesa.consultarTipoPadraoDeComprovante();
        if (!(await this.tipoPlanoValidoParaDespesa(tipoPlano, tipoDeDespesa))) {
          return this.mudar(execucao, 'TipoPlanoInvalidoParaDespesa', { tipoDeDespesa });
        }
      }
      this.mudar(execucao, 'TipoPlanoSelecionado', { etapa: 'informacoes' });
    });
  }

  /**
   * Whether a plan of this type accepts the type of expense that receipts become. The first profile that blocks types
   * decides. If it names no types, it blocks none.
   */
  private async tipoPlanoValidoParaDespesa(
    tipoPlano: TipoDePlano,
    tipoDeDespesa: TipoDeItemDePlano | undefined,
  ): Promise<boolean> {
    const { perfilPolitica, empresa } = this.usuario;
    for (const perfil of [perfilPolitica, empresa?.perfilPolitica, tipoPlano.perfilPolitica]) {
      const permitidos = perfil && (await this.com.perfis.consultarTiposPermitidos(perfil.id));
      if (permitidos) return !permitidos.length || permitidos.some(({ id }) => id === tipoDeDespesa?.id);
    }
    return true;
  }

  private async atualizarTipoDeDespesa(
    { tipoDeDespesa }: { readonly tipoDeDespesa: TipoDeItemDePlano },
    execucao: Executando,
  ): Promise<void> {
    await this.tentar(execucao, 'FalhaAtualizarTipoDeDespesa', async () => {
      await this.com.tiposDeDespesa.salvarTipoPadraoDeComprovante(tipoDeDespesa);
      const { tipoPlano } = this.formulario.valores;
      if (tipoPlano) this.enviar({ caso: 'SelecionarTipoPlanoEvent', tipoPlano });
    });
  }

  private async criarPlano(_: unknown, execucao: Executando): Promise<void> {
    if (!this.formulario.conferir()) return;
    const { titulo, empresa, tipoPlano, periodo, moeda } = this.formulario.valores;
    if (!empresa || !tipoPlano || !periodo) return;
    const { inicio, fim = inicio } = periodo;
    const novo = {
      titulo: titulo.trim(),
      moeda: tipoPlano.moeda ?? moeda?.codigo ?? '',
      ...{ inicio, fim, empresa, tipoPlano },
      favorecido: this.usuario,
    };
    let plano = undefined as Plano | undefined;
    const criar = async () => {
      plano = await this.com.planos.criarPlano(novo, () => this.fechado);
      this.formulario.guardado();
      return { plano };
    };
    this.#criando = true;
    await this.agir(execucao, this.com.conexao, CRIACAO, criar, {
      inicio: { etapa: 'resultado', semResposta: false, motivo: undefined },
      aoFalhar: (erro) => {
        const semResposta = mensagemDaDuvida(erro) !== undefined;
        const texto = translate(semResposta ? 'sem_resposta' : 'falha_criar_plano');
        if (this.fechado) this.com.planos.falhasTardias.emitir({ titulo: novo.titulo, texto });
        return { semResposta, motivo: motivoDoBackend(erro) };
      },
    });
    this.#criando = false;
    if (plano) this.paraQue.aoCriarPlano?.(plano);
  }

  /** If people have created the plan on the web page, that counts as here. */
  private async procurarCriadoNaWeb(): Promise<void> {
    const antes = await this.#antesDaWeb;
    const plano = await this.com.planos.consultarMaisNovo(this.usuario.id);
    if (!plano || plano.id <= (antes?.id ?? 0)) return;
    this.formulario.guardado();
    this.paraQue.aoCriarPlano?.(plano);
  }
}

export function criarAdicionarPlanoBloc(ler: Ler, paraQue?: ParaQue): AdicionarPlanoBloc {
  const { usuario } = ler(UsuarioBloc).state;
  if (!usuario) throw new Error('Ninguém está logado');
  return new AdicionarPlanoBloc(
    {
      planos: ler(PlanoRepository),
      empresas: ler(EmpresaRepository),
      camposExtras: ler(CampoExtraRepository),
      perfis: ler(PerfilPoliticaRepository),
      tiposDeDespesa: ler(TipoDeItemDePlanoRepository),
      conexao: ler(ConnectivityService),
      rascunhos: ler(Rascunhos),
    },
    UsuarioExpense.fromJson(usuario.toJson()),
    paraQue,
  );
}
