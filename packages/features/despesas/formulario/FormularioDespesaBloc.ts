import { Bloc, descartavel, type Execucao, reiniciavel } from '#/base/Bloc';
import type { Ler } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { AppException } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { Formulario } from '#/core/formularios/Formulario';
import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
import type { Lugar } from '#/core/pesquisa/PesquisaBloc';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { DespesaOfflineRepository } from '#/features/despesas/dados/DespesaOfflineRepository';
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
  | { readonly caso: 'CarregarDespesaEvent' | 'AvancarEvent' | 'VoltarEvent' | 'ConfirmarDespesaEvent' }
  | { readonly caso: 'SelecionarPlanoEvent'; readonly plano: Plano }
  /** New receipts get this type from now on. */
  | { readonly caso: 'DefinirTipoPadraoEvent'; readonly tipo: TipoDeItemDePlano }
  /** For an expense that is there already. It is saved at once, whatever else people are changing. */
  | { readonly caso: 'SalvarComprovanteEvent'; readonly foto: ArquivoDeImagem };

interface FormularioDespesaState {
  readonly caso:
    | 'CarregandoDespesa'
    | 'FalhaAoCarregarDespesa'
    | 'ExibindoEtapa'
    | 'SelecionandoPlano'
    | 'TipoPadraoForaDoPlano'
    | 'FalhaAoDefinirTipoPadrao'
    | 'SalvandoDespesa'
    | 'DespesaSalva'
    | 'FalhaAoSalvarDespesa'
    | 'SalvarDespesaSemConexao'
    | 'EnviandoComprovante'
    | 'ComprovanteEnviado'
    | 'FalhaAoEnviarComprovante'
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
}

/** Where "back" leads, if anywhere: from a failure to what people can change. */
export const etapaAnterior = ({ caso, caminho, etapa }: FormularioDespesaState): Etapa | undefined =>
  caso === 'SalvandoDespesa' || caso === 'DespesaSalva' ? undefined : caminho[caminho.indexOf(etapa) - 1];

type Executando = Execucao<FormularioDespesaState>;

interface Colaboradores {
  readonly planos: PlanoRepository;
  readonly offline: DespesaOfflineRepository;
  readonly tipos: TipoDeItemDePlanoRepository;
  readonly connectivity: ConnectivityService;
}

const SALVAMENTO = {
  fazendo: 'SalvandoDespesa',
  feito: 'DespesaSalva',
  falha: 'FalhaAoSalvarDespesa',
  semConexao: 'SalvarDespesaSemConexao',
} as const;
const COMPROVANTE = {
  fazendo: 'EnviandoComprovante',
  feito: 'ComprovanteEnviado',
  falha: 'FalhaAoEnviarComprovante',
  semConexao: 'EnviarComprovanteSemConexao',
} as const;

/** The device is always there. */
const NO_APARELHO = { isConnected: async () => true };

/** Nobody waits longer than this to hear whether a plan takes a type: the back-end has the last word anyway. */
const MAIOR_ESPERA = 3000;

/** It left the device before people came to change it. */
class DespesaJaEnviadaException extends AppException {
  override name = 'DespesaJaEnviadaException';
}

function motivoDe(erro: unknown): ChaveDeTraducao | undefined {
  if (erro instanceof PlanoInvalidoException) return 'plano_invalido_cadastrar_despesa_titulo';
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
            caso: 'CarregandoDespesa',
            etapa: 'inicio',
            caminho: somenteTrocarPlano ? ['plano', 'resultado'] : dados,
          }
        : { caso: 'ExibindoEtapa', etapa: 'plano', caminho: ['plano', ...dados] },
    );
    this.tratar({
      CarregarDespesaEvent: [this.carregar, descartavel],
      AvancarEvent: this.avancar,
      VoltarEvent: this.voltar,
      SelecionarPlanoEvent: [this.selecionarPlano, reiniciavel],
      DefinirTipoPadraoEvent: this.definirTipoPadrao,
      ConfirmarDespesaEvent: [this.confirmar, descartavel],
      SalvarComprovanteEvent: [this.salvarComprovante, descartavel],
    });
    this.formulario = new Formulario(CAMPOS, novaDespesa(comprovante?.file));
    this.planos = planosParaDespesas(com.planos, com.connectivity, idUsuario);
    this.aoFechar(() => this.#soltar?.());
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
    if (etapa) this.mudar(execucao, 'ExibindoEtapa', { etapa });
  }

  private async carregar(_: unknown, execucao: Executando): Promise<void> {
    const { despesa: dada, idPlano = dada?.idPlano ?? 0, somenteTrocarPlano } = this.para;
    if (!dada) return;
    this.mudar(execucao, 'CarregandoDespesa');
    try {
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
          ? (plano?.despesas.find(({ id }) => id === dada.id) ?? dada)
          : await this.noAparelho(numero);
      const { imagemComprovante: imagem } = despesa;
      const foto = imagem && new ArquivoDeImagem({ name: 'comprovante', imagem });
      this.formulario.recomecar(dadosDe(despesa, plano, foto));
      this.mudar(execucao, 'ExibindoEtapa', { etapa: this.state.caminho[0] ?? 'dados', despesa });
    } catch (erro) {
      this.mudar(execucao, 'FalhaAoCarregarDespesa', { motivo: motivoDe(erro) });
      execucao.relatar(erro);
    }
  }

  private async noAparelho(numero: number): Promise<Despesa> {
    const guardada = (await this.com.offline.consultar()).find(({ idOffline }) => idOffline === numero);
    if (!guardada) throw new DespesaJaEnviadaException();
    return guardada;
  }

  private async selecionarPlano({ plano }: { readonly plano: Plano }, execucao: Executando): Promise<void> {
    const anterior = this.formulario.valores.plano;
    this.formulario.alterar('plano', plano);
    if (this.para.somenteTrocarPlano) return this.enviar({ caso: 'ConfirmarDespesaEvent' });
    if (anterior?.moeda !== plano.moeda) {
      this.formulario.alterar('moeda', plano.moeda);
      this.formulario.alterar('cambio', '');
    }
    if (anterior?.id !== plano.id) {
      this.mudar(execucao, 'SelecionandoPlano');
      const tipoPadrao = await this.com.tipos.consultarTipoPadraoDeComprovante();
      if (!(await this.aceita(plano, tipoPadrao, execucao))) {
        return this.mudar(execucao, 'TipoPadraoForaDoPlano', { tipoPadrao });
      }
    }
    this.mudar(execucao, 'ExibindoEtapa', { etapa: 'descricao' });
  }

  /** Whoever can't ask goes on. */
  private async aceita(
    plano: Plano,
    tipo: TipoDeItemDePlano | undefined,
    { relatar }: Executando,
  ): Promise<boolean> {
    if (!(await this.com.connectivity.isConnected())) return true;
    const resposta = this.com.tipos.consultarTiposDoPlano(plano.id).catch(relatar);
    const demora = new Promise<void>((passou) => setTimeout(passou, MAIOR_ESPERA));
    const aceitos = await Promise.race([resposta, demora]);
    return !aceitos || aceitos.some(({ id }) => id === tipo?.id);
  }

  private async definirTipoPadrao(
    { tipo }: { readonly tipo: TipoDeItemDePlano },
    execucao: Executando,
  ): Promise<void> {
    try {
      await this.com.tipos.salvarTipoPadraoDeComprovante(tipo);
      const { plano } = this.formulario.valores;
      if (plano) this.enviar({ caso: 'SelecionarPlanoEvent', plano });
    } catch (erro) {
      this.mudar(execucao, 'FalhaAoDefinirTipoPadrao');
      execucao.relatar(erro);
    }
  }

  private async confirmar(_: unknown, execucao: Executando): Promise<void> {
    const { caso, despesa } = this.state;
    const { plano } = this.formulario.valores;
    const completa = this.para.somenteTrocarPlano || this.formulario.conferir();
    if (!plano || !completa || caso === 'DespesaSalva') return;
    const noPlano = despesa !== undefined && numeroNoAparelho(despesa) === undefined;
    let motivo: ChaveDeTraducao | undefined;
    const salvar = async () => {
      try {
        if (!despesa) await this.guardar(plano);
        else if (noPlano) return await this.alterarNoPlano(plano, execucao);
        else await this.alterarNoAparelho(despesa, plano, execucao);
        return {};
      } catch (erro) {
        motivo = motivoDe(erro);
        throw erro;
      }
    };
    await this.agir(execucao, noPlano ? this.com.connectivity : NO_APARELHO, SALVAMENTO, salvar, {
      inicio: { etapa: 'resultado' },
      fim: () => ({ motivo }),
      fila: this.#fila,
    });
  }

  /** A new expense. The next synchronisation of the plans, which begins at once, sends it. */
  private async guardar(plano: Plano): Promise<void> {
    const { valores } = this.formulario;
    await this.com.offline.salvarDespesaOffline({
      ...this.textos(),
      idPlano: plano.id,
      valor: valorDe(valores),
      moeda: valores.moeda,
      cambio: cambioDe(valores),
      imagemComprovante: valores.foto?.imagem,
    });
  }

  /** What can't be sent now stays with its changes; only a refusal is a failure. */
  private async alterarNoAparelho(despesa: Despesa, plano: Plano, execucao: Executando): Promise<void> {
    const { offline, connectivity } = this.com;
    const numero = numeroNoAparelho(despesa) ?? 0;
    const alterada = await offline.alterarDespesaOffline(numero, {
      ...this.textos(),
      ...this.quantia(),
      idPlano: plano.id,
      imagemComprovante: this.formulario.valores.foto?.imagem,
    });
    if (!alterada) throw new DespesaJaEnviadaException();
    if (!(await connectivity.isConnected())) return;
    try {
      await offline.enviarUm(numero);
      this.buscarPlanos([plano.id], execucao);
    } catch (erro) {
      if (erro instanceof PlanoInvalidoException) throw erro;
      execucao.relatar(erro);
    }
  }

  private async alterarNoPlano(plano: Plano, execucao: Executando): Promise<Partial<FormularioDespesaState>> {
    const { despesa } = this.state;
    const { mudancas, valores } = this.formulario;
    const mudou = this.para.somenteTrocarPlano || Object.keys(mudancas).length > 0;
    if (!despesa || !mudou) return {};
    const { valor, ...resto } = this.quantia();
    const { foto, tipo } = valores;
    const alterada = despesa.copyWith({
      ...this.textos(),
      ...resto,
      tipo,
      ...(valor && { valorSolicitado: valor }),
      ...(foto && { comprovante: await this.com.planos.enviarComprovante(foto) }),
    });
    return { despesa: await this.enviarAoPlano(alterada, plano.id, execucao) };
  }

  private async salvarComprovante(
    { foto }: { readonly foto: ArquivoDeImagem },
    execucao: Executando,
  ): Promise<void> {
    const numero = this.para.despesa && numeroNoAparelho(this.para.despesa);
    const conexao = numero === undefined ? this.com.connectivity : NO_APARELHO;
    const salvar = async () => {
      const { despesa = this.para.despesa } = this.state;
      if (!despesa) return {};
      if (numero !== undefined) {
        const alterada = await this.com.offline.alterarDespesaOffline(numero, {
          imagemComprovante: foto.imagem,
        });
        if (!alterada) throw new DespesaJaEnviadaException();
        return { despesa: alterada };
      }
      const comprovante = await this.com.planos.enviarComprovante(foto);
      const { idPlano = despesa.idPlano ?? 0 } = this.para;
      const enviada = await this.enviarAoPlano(despesa.copyWith({ comprovante }), idPlano, execucao);
      if (this.formulario.valores.foto === foto) this.formulario.alterar('foto', undefined);
      return { despesa: enviada };
    };
    await this.agir(execucao, conexao, COMPROVANTE, salvar, { fila: this.#fila });
  }

  /** A changed expense has to be checked anew. */
  private async enviarAoPlano(despesa: Despesa, idPlano: number, execucao: Executando): Promise<Despesa> {
    const { idPlano: anterior = this.para.idPlano ?? idPlano } = despesa;
    const enviada = await this.com.planos.adicionarDespesaAoPlano(
      idPlano,
      despesa.copyWith({ idPlano: anterior, valorConferido: undefined }),
    );
    this.buscarPlanos([...new Set([anterior, idPlano])], execucao);
    return enviada;
  }

  /** They have other totals now. Nobody waits for it. */
  private buscarPlanos(ids: readonly number[], { relatar }: Executando): void {
    const { planos } = this.com;
    planos
      .buscarPlanosPorIds(ids)
      .then(() => planos.publicarPlanos())
      .catch(relatar);
  }

  private textos() {
    const { nome, periodo, formaDePagamento } = this.formulario.valores;
    return { nome: nome.trim(), formaDePagamento, data: periodo.inicio, dataFim: periodo.fim };
  }

  /** The amount with its currency and rate, if any of it is new. */
  private quantia(): {
    readonly valor?: ValorConvertido;
    readonly moeda?: string;
    readonly cambio?: number | undefined;
  } {
    const { valores, originais, mudancas } = this.formulario;
    const { moeda, plano } = valores;
    const valor = valorDe(valores);
    // The rate was for the other plan's currency: the back-end knows the one for this.
    if (originais.plano && originais.plano.moeda !== plano?.moeda) {
      return { valor: valor.copyWith({ totalConvertido: undefined }), moeda, cambio: undefined };
    }
    const mudou = (['valor', 'moeda', 'cambio', 'tipo'] as const).some((nome) => nome in mudancas);
    return mudou ? { valor, moeda, cambio: cambioDe(valores) } : {};
  }
}

/** Of an expense that its plan doesn't have yet. The first number is 0. */
const numeroNoAparelho = ({ id, idOffline }: Despesa): number | undefined =>
  id === 0 ? idOffline : undefined;

export function criarFormularioDespesaBloc(ler: Ler, para?: ParaQualDespesa): FormularioDespesaBloc {
  const colaboradores = {
    planos: ler(PlanoRepository),
    offline: ler(DespesaOfflineRepository),
    tipos: ler(TipoDeItemDePlanoRepository),
    connectivity: ler(ConnectivityService),
  };
  return new FormularioDespesaBloc(colaboradores, ler(UsuarioBloc).state.usuario?.id ?? 0, para);
}
