import { DataHora } from '#/base/DataHora';
import { doApp } from '#/base/Escopo';
import { comFalhasDe, falhouNoMeio, type NomesDasFalhas } from '#/base/falhas';
import { iguais } from '#/base/igualdade';
import type { Objeto } from '#/base/leitura';
import { CadernoDeSaida, ehUnico } from '#/core/saida/CadernoDeSaida';
import { DespesaOfflineStore } from '#/core/store/caixas';
import { ArquivoDeImagem, Comprovante, Despesa } from '#/models/despesas';
import { TipoDeItemDePlano } from '#/models/politicas';
import { CaixaDeDespesas, DespesasNosPlanos, motivoDaRecusa } from './CaixaDeDespesas';
import { ComprovantesDataSource, FotoRecusadaException } from './ComprovantesDataSource';
import { DespesasDataSource, PlanoInvalidoException } from './DespesasDataSource';
import { SEM_QUILOMETROS } from './semQuilometros';

/** The data that people type for an expense, with the picture of its receipt. */
type DadosDaDespesa = Pick<Despesa, 'nome' | 'valor' | 'moeda' | 'cambio' | 'formaDePagamento' | 'data'> &
  Partial<Pick<Despesa, 'dataFim' | 'imagemComprovante' | 'moedaDoPlano'>> & { readonly idPlano: number };

/** Used until the back-end has chosen a type. */
const TIPO = new TipoDeItemDePlano({ id: 0, nome: 'Despesa offline', categoria: 'Offline' });

/**
 * The signal of an expense: plan, number, name, day and amount. The number after them says how many of name, day and
 * amount must be equal if the expense's number alone isn't enough. Then follows all that was sent.
 */
type Sinal = readonly [
  idPlano: number,
  numero: number,
  nome: string,
  dia: string,
  valor: number,
  bastam?: number,
  enviado?: Objeto,
];

/** Typed data that a plan has under another name, or not at all. */
type SoNoAparelho = 'valor' | 'imagemComprovante' | 'moedaDoPlano';
type NoPlano = Exclude<keyof DadosDaDespesa, SoNoAparelho> | 'valorSolicitado' | 'comprovante';
type Digitado = Record<NoPlano, unknown>;

/** What people can change of an expense, as its plan knows it. After a lost answer, only changes of these are sent. */
const digitadoEm = (despesa: Despesa) => {
  const { idPlano, nome, valor, moeda, cambio, formaDePagamento, data, dataFim, comprovante } = despesa;
  const quantia = { valorSolicitado: valor, moeda, cambio };
  return { ...quantia, idPlano, nome, formaDePagamento, data, dataFim, comprovante } satisfies Digitado;
};

/** The outbox for typed expenses. Their number is `idOffline`. */
export class DespesaOfflineRepository extends CaixaDeDespesas<Despesa> {
  readonly falhas: NomesDasFalhas = {
    pacote: 'planos',
    texto: 'erro ao tratar erros em despesa offline repository',
    // People's own expenses wait here.
    fatal: true,
  };

  /** Numbers from earlier versions that the back-end also has on another, similar expense. */
  readonly #repetidos = new Set<number | undefined>();

  static readonly receita = doApp(
    (ler) =>
      new DespesaOfflineRepository(
        ler(DespesaOfflineStore),
        ler(CadernoDeSaida),
        ler(DespesasNosPlanos),
        ler(DespesasDataSource),
        ler(ComprovantesDataSource),
      ),
  );

  constructor(
    store: DespesaOfflineStore,
    caderno: CadernoDeSaida,
    nosPlanos: DespesasNosPlanos,
    private readonly despesas: DespesasDataSource,
    private readonly comprovantes: ComprovantesDataSource,
  ) {
    super(store, caderno, nosPlanos);
  }

  /** Stores a new expense, online and offline. It is sent soon afterwards. */
  salvarDespesaOffline(dados: DadosDaDespesa): Promise<Despesa> {
    const { valor } = dados;
    const fixos = { id: 0, tipo: TIPO, status: 'Criado', valorOriginal: valor, valorSolicitado: valor };
    return this.adicionar((idOffline) => new Despesa({ ...dados, ...fixos, idOffline }));
  }

  /** Changes an unsent expense. Gives nothing if it was sent already: then it must be changed in its plan. */
  alterarDespesaOffline(idOffline: number, dados: Partial<DadosDaDespesa>): Promise<Despesa | undefined> {
    return this.alterar(idOffline, (atual) => {
      const { valor = atual.valor } = dados;
      const nova = atual.copyWith({ ...dados, valor, valorOriginal: valor, valorSolicitado: valor });
      return nova.copyWith({
        planoInvalido: atual.planoInvalido && nova.idPlano === atual.idPlano,
        motivoFalhaUltimaSincronizacao: undefined,
        comprovante: iguais(nova.imagemComprovante, atual.imagemComprovante) ? atual.comprovante : undefined,
      });
    });
  }

  override sincronizar(): Promise<void> {
    return comFalhasDe(this, 'sincronizar despesas', () => super.sincronizar());
  }

  /**
   * Expenses without a number aren't sent, since nobody could find out whether they have arrived. An expense that has
   * failed together with others of its plan may be the reason, so it is sent alone from then on.
   */
  protected override grupoDe(despesa: Despesa): number | undefined {
    const { idOffline, idPlano, motivoFalhaUltimaSincronizacao: motivo } = despesa;
    if (idOffline === undefined) return undefined;
    return motivo ? -1 - idOffline : idPlano;
  }

  protected override sinalDe(despesa: Despesa, antiga = this.#repetidos.has(despesa.idOffline)): string {
    const { idPlano, idOffline, nome, data, valor } = despesa;
    const partes = [idPlano, idOffline, nome, data.inicioDoDia, valor.valorBase, antiga ? 3 : 2];
    return JSON.stringify([...partes, digitadoEm(despesa)]);
  }

  /**
   * Compares the numbers. Those of earlier versions aren't unique: they were the same on every device, and began anew
   * after the outbox was empty. For these, two of name, day and amount must be equal, too. All three must be if the
   * expense may be the second taxi of a day, of which only the first was sent.
   */
  protected override corresponde(sinal: string, despesa: Despesa): boolean {
    const [, numero, , , , bastam = 2]: Sinal = JSON.parse(sinal);
    return ehUnico(numero) ? despesa.idOffline === numero : quantasIguais(sinal, despesa) >= bastam;
  }

  /** Searches their own plans first, but then all others: somebody may have moved them. */
  protected override procurar(sinais: readonly string[]): Promise<ReadonlyMap<string, Despesa>> {
    const planos = new Set(sinais.map((sinal) => (JSON.parse(sinal) as Sinal)[0]));
    const corresponde = (sinal: string, despesa: Despesa) => {
      const eh = this.corresponde(sinal, despesa);
      if (!eh && quantasIguais(sinal, despesa) > 1) this.#repetidos.add(despesa.idOffline);
      return eh;
    };
    return this.nosPlanos.procurar(sinais, corresponde, [...planos]);
  }

  /** Uploads the picture, once. The expense then refers to it. */
  protected override async preparar(despesa: Despesa): Promise<Despesa> {
    const { imagemComprovante: imagem, comprovante, fotoRecusada } = despesa;
    if (!imagem || (comprovante && !fotoRecusada)) return despesa;
    const foto = new ArquivoDeImagem({ name: 'comprovante', imagem });
    return despesa.copyWith({ comprovante: await this.comprovantes.enviarComprovante(foto) });
  }

  protected override enviarGrupo(despesas: readonly Despesa[]): Promise<void> {
    return this.despesas.processarDespesasOffline(despesas[0]?.idPlano ?? 0, despesas);
  }

  /** Sends what people have changed since the expense was sent. Everything else stays as it is at the back-end. */
  protected override async corrigir(
    despesa: Despesa,
    chegada: Despesa,
    enviados: readonly string[],
  ): Promise<void> {
    const versoes = enviados.map((sinal) => (JSON.parse(sinal) as Sinal)[6] ?? {});
    const mudancas = Object.entries(digitadoEm(despesa)).filter(([campo, valor]) =>
      versoes.some((versao) => JSON.stringify(versao[campo]) !== JSON.stringify(valor)),
    );
    // If others have turned the amount into kilometres, it is one again, and the back-end chooses its type as at first.
    const eraQuantia = mudancas.some(([campo]) => campo === 'valorSolicitado') && chegada.tipo?.valorUnitario;
    // The rate that the plan has was for the old currencies. Without one of people's own, the back-end chooses it again.
    const outroCambio = mudancas.some(([campo]) => campo === 'idPlano' || campo === 'moeda');
    const corrigida = chegada.copyWith({
      ...(outroCambio && { cambio: despesa.cambio }),
      ...Object.fromEntries(mudancas),
      ...(eraQuantia && { tipo: undefined, ...SEM_QUILOMETROS }),
      valorConferido: undefined,
    });
    const { idPlano = 0 } = corrigida;
    const enviada = await this.despesas.enviarDespesa(idPlano, corrigida);
    this.corrigidas.emitir(enviada.copyWith({ idPlano }));
  }

  protected override soPessoasResolvem(erro: unknown): boolean {
    return erro instanceof FotoRecusadaException;
  }

  protected override recusado(despesa: Despesa, erro: unknown): Despesa | undefined {
    if (erro instanceof FotoRecusadaException) {
      return despesa.fotoRecusada ? despesa : despesa.copyWith({ comprovante: semAceite(erro.motivo) });
    }
    const planoInvalido =
      erro instanceof PlanoInvalidoException || (despesa.planoInvalido && falhouNoMeio(erro));
    const motivo = motivoDaRecusa(erro);
    if (!planoInvalido && !motivo) return undefined;
    const recusada = despesa.copyWith({ planoInvalido, motivoFalhaUltimaSincronizacao: motivo });
    return iguais(recusada, despesa) ? despesa : recusada;
  }
}

/** How many of name, day and amount are equal. 0 if the numbers are different. */
function quantasIguais(sinal: string, { idOffline, nome, data, valor }: Despesa): number {
  const [, numero, ...enviado]: Sinal = JSON.parse(sinal);
  const atual = [nome, data.inicioDoDia.toJSON(), valor.valorBase];
  return idOffline === numero ? atual.filter((parte, i) => parte === enviado[i]).length : 0;
}

/** A receipt without a picture, which holds the reason for the refusal until people change or remove the picture. */
const semAceite = (motivo: string): Comprovante =>
  new Comprovante({
    id: 0,
    nome: 'comprovante',
    dataCriacao: DataHora.agora(),
    imagem: '',
    contentType: '',
    motivoFalhaUltimaSincronizacao: motivo,
  });
