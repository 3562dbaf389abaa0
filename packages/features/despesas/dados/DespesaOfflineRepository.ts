import { DataHora } from '#/base/DataHora';
import { doApp } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas, naoExisteMais } from '#/base/falhas';
import { iguais } from '#/base/igualdade';
import { CadernoDeSaida } from '#/core/saida/CadernoDeSaida';
import { CaixaDeSaida } from '#/core/saida/CaixaDeSaida';
import { DespesaOfflineStore } from '#/core/store/caixas';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import { ArquivoDeImagem, Comprovante, Despesa } from '#/models/despesas';
import { TipoDeItemDePlano } from '#/models/politicas';
import { ComprovantesDataSource, FotoRecusadaException } from './ComprovantesDataSource';
import { DespesasDataSource, PlanoInvalidoException } from './DespesasDataSource';

/** What people type of an expense, and the picture of its receipt. */
type DadosDaDespesa = Pick<Despesa, 'nome' | 'valor' | 'moeda' | 'cambio' | 'formaDePagamento' | 'data'> &
  Partial<Pick<Despesa, 'dataFim' | 'imagemComprovante'>> & { readonly idPlano: number };

/** Stands in until the back-end has chosen one. */
const TIPO = new TipoDeItemDePlano({ id: 0, nome: 'Despesa offline', categoria: 'Offline' });

/** Typed expenses, on the device until their plans have taken them. Their number is `idOffline`. */
export class DespesaOfflineRepository extends CaixaDeSaida<Despesa, Despesa> {
  readonly falhas: NomesDasFalhas = {
    pacote: 'planos',
    texto: 'erro ao tratar erros em despesa offline repository',
  };

  static readonly receita = doApp(
    (ler) =>
      new DespesaOfflineRepository(
        ler(DespesaOfflineStore),
        ler(CadernoDeSaida),
        ler(DespesasDataSource),
        ler(ComprovantesDataSource),
        ler(PlanosDataSource),
      ),
  );

  constructor(
    store: DespesaOfflineStore,
    caderno: CadernoDeSaida,
    private readonly despesas: DespesasDataSource,
    private readonly comprovantes: ComprovantesDataSource,
    private readonly planos: PlanosDataSource,
  ) {
    super(store, caderno);
  }

  /** Every new expense comes here first, online or not. The next synchronisation sends it. */
  salvarDespesaOffline(dados: DadosDaDespesa): Promise<Despesa> {
    const { valor } = dados;
    const fixos = { id: 0, tipo: TIPO, status: 'Criado', valorOriginal: valor, valorSolicitado: valor };
    return this.adicionar((idOffline) => new Despesa({ ...dados, ...fixos, idOffline }));
  }

  /** Gives nothing when the back-end has the expense already: it is changed there, like any other. */
  alterarDespesaOffline(idOffline: number, dados: Partial<DadosDaDespesa>): Promise<Despesa | undefined> {
    return this.alterar(idOffline, (atual) => {
      const { valor = atual.valor } = dados;
      const nova = atual.copyWith({ ...dados, valor, valorOriginal: valor, valorSolicitado: valor });
      return nova.copyWith({
        planoInvalido: atual.planoInvalido && nova.idPlano === atual.idPlano,
        comprovante: iguais(nova.imagemComprovante, atual.imagemComprovante) ? atual.comprovante : undefined,
      });
    });
  }

  /** People deleted it in its plan, while the device was still waiting to hear that it had arrived there. */
  async esquecerExcluida(despesa: Despesa): Promise<void> {
    const sinal = this.sinalDe(despesa);
    const guardada = (await this.consultar()).find((cada) => this.sinalDe(cada) === sinal);
    if (guardada?.idOffline !== undefined) await this.remover(guardada.idOffline);
  }

  override sincronizar(): Promise<void> {
    return comFalhasDe(this, 'sincronizar despesas', () => super.sincronizar());
  }

  /** Nobody could tell whether one without a number has arrived. */
  protected override grupoDe({ idOffline, idPlano }: Despesa): number | undefined {
    return idOffline === undefined ? undefined : idPlano;
  }

  protected override sinalDe({ idPlano, idOffline, nome, data, valor }: Despesa): string {
    return JSON.stringify([idPlano, idOffline, nome, data.inicioDoDia, valor.valorBase]);
  }

  /** In the plans that they were sent to. */
  protected override async procurar(sinais: readonly string[]): Promise<ReadonlyMap<string, Despesa>> {
    const planos = new Set(sinais.map((sinal): number => JSON.parse(sinal)[0]));
    const achadas = new Map<string, Despesa>();
    for (const idPlano of planos) {
      for (const despesa of await this.despesasDoPlano(idPlano)) {
        const noPlano = despesa.copyWith({ idPlano });
        achadas.set(this.sinalDe(noPlano), noPlano);
      }
    }
    return achadas;
  }

  /** A picture is uploaded once; the expense then names it. */
  protected override async preparar(despesa: Despesa): Promise<Despesa> {
    const { imagemComprovante: imagem, comprovante, fotoRecusada } = despesa;
    if (!imagem || (comprovante && !fotoRecusada)) return despesa;
    const foto = new ArquivoDeImagem({ name: 'comprovante', imagem });
    return despesa.copyWith({ comprovante: await this.comprovantes.enviarComprovante(foto) });
  }

  protected override enviarGrupo(despesas: readonly Despesa[]): Promise<void> {
    return this.despesas.processarDespesasOffline(despesas[0]?.idPlano ?? 0, despesas);
  }

  protected override corrigir(despesa: Despesa, { id, tipo }: Despesa): Promise<Despesa> {
    return this.despesas.enviarDespesa(despesa.idPlano ?? 0, despesa.copyWith({ id, tipo }));
  }

  protected override desfazer({ idPlano = 0, id }: Despesa): Promise<void> {
    return this.despesas.excluirDespesa(idPlano, id);
  }

  protected override soPessoasResolvem(erro: unknown): boolean {
    return erro instanceof FotoRecusadaException;
  }

  protected override recusado(despesa: Despesa, erro: unknown): Despesa | undefined {
    if (erro instanceof FotoRecusadaException) {
      return despesa.fotoRecusada ? despesa : despesa.copyWith({ comprovante: semAceite(erro.message) });
    }
    if (!(erro instanceof PlanoInvalidoException)) return undefined;
    return despesa.planoInvalido ? despesa : despesa.copyWith({ planoInvalido: true });
  }

  private async despesasDoPlano(idPlano: number): Promise<readonly Despesa[]> {
    try {
      return (await this.planos.consultarPorId(idPlano)).despesas;
    } catch (erro) {
      // Cancelled, with all that it held.
      if (naoExisteMais(erro)) return [];
      throw erro;
    }
  }
}

/** Stands where the receipt would, until its picture is accepted, changed or removed. */
const semAceite = (motivo: string): Comprovante =>
  new Comprovante({
    id: 0,
    nome: 'comprovante',
    dataCriacao: DataHora.agora(),
    imagem: '',
    contentType: '',
    motivoFalhaUltimaSincronizacao: motivo,
  });
