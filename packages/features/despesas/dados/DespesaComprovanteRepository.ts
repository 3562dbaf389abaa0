import { DataHora } from '#/base/DataHora';
import { doApp } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas, origemDaFalha, statusDaFalha } from '#/base/falhas';
import type { AoProgredir } from '#/core/http/ClienteHttp';
import { nomeDoJpeg } from '#/core/http/multipart';
import { translate } from '#/core/i18n/traducoes';
import { CadernoDeSaida } from '#/core/saida/CadernoDeSaida';
import { ComprovanteStore, TipoPadraoDeComprovanteStore } from '#/core/store/caixas';
import { type ArquivoDeImagem, Comprovante, type Despesa } from '#/models/despesas';
import { CaixaDeDespesas, DespesasNosPlanos, motivoDaRecusa } from './CaixaDeDespesas';
import {
  DataDoComprovanteIlegivelException,
  DespesaComComprovanteDataSource,
} from './DespesaComComprovanteDataSource';

/** Photographed receipts, on the device until the back-end has made expenses of them. */
export class DespesaComprovanteRepository extends CaixaDeDespesas<Comprovante> {
  readonly falhas: NomesDasFalhas = {
    pacote: 'planos',
    texto: 'Erro ao tratar erros em despesa comprovante',
  };
  /** People read it on the card. */
  protected override readonly primeiroNumero = 0;
  /** What people said of receipts whose date can't be read, by number. */
  readonly #datas = new Map<number, DataHora>();

  static readonly receita = doApp(
    (ler) =>
      new DespesaComprovanteRepository(
        ler(ComprovanteStore),
        ler(CadernoDeSaida),
        ler(DespesasNosPlanos),
        ler(DespesaComComprovanteDataSource),
        ler(TipoPadraoDeComprovanteStore),
      ),
  );

  constructor(
    store: ComprovanteStore,
    caderno: CadernoDeSaida,
    nosPlanos: DespesasNosPlanos,
    private readonly despesas: DespesaComComprovanteDataSource,
    private readonly tipoPadrao: TipoPadraoDeComprovanteStore,
  ) {
    super(store, caderno, nosPlanos);
  }

  /** Keeps a picture, whose name no other one has. `aoNumerar` can hold it before anybody sends it. */
  adicionarComprovanteNoStorage(
    file: ArquivoDeImagem,
    aoNumerar?: (numero: number) => void,
  ): Promise<Comprovante> {
    return comFalhasDe(this, 'adicionar Despesa de comprovante no Storage', () =>
      this.adicionar((id) => {
        aoNumerar?.(id);
        return novoComprovante(id, file);
      }),
    );
  }

  /** Keeps a picture that may be no receipt at all, with a question to those who know. */
  guardarNaDuvida(file: ArquivoDeImagem, pergunta: string): Promise<Comprovante> {
    return this.adicionar(
      (id) => novoComprovante(id, file).copyWith({ motivoFalhaUltimaSincronizacao: pergunta }),
      true,
    );
  }

  /** For a receipt whose date the back-end can't read. It counts as long as the app runs. */
  informarData(numero: number, data: DataHora): void {
    this.#datas.set(numero, data);
  }

  /** Has an expense made of one receipt at once; fails when the back-end makes none. */
  criarDespesaComComprovante(numero: number, aoProgredir?: AoProgredir): Promise<void> {
    return comFalhasDe(this, 'criar nova despesa a partir do comprovante junto ao servidor', () =>
      this.enviarUm(numero, (comprovantes) => this.enviarGrupo(comprovantes, aoProgredir)),
    );
  }

  override sincronizar(): Promise<void> {
    return comFalhasDe(this, 'sincronizar', () => super.sincronizar());
  }

  /** Without its picture there is nothing to send. */
  protected override grupoDe({ file }: Comprovante, numero: number): number | undefined {
    return file && numero;
  }

  /** How the back-end calls the picture. */
  protected override sinalDe({ file }: Comprovante): string {
    return file ? nomeDoJpeg(file) : '';
  }

  protected override corresponde(sinal: string, { comprovante }: Despesa): boolean {
    return comprovante?.nome === sinal;
  }

  protected override async enviarGrupo(
    comprovantes: readonly Comprovante[],
    aoProgredir?: AoProgredir,
  ): Promise<void> {
    const idTipo = (await this.tipoPadrao.fetch())?.id;
    for (const comprovante of comprovantes) {
      const { file } = comprovante;
      const data = this.#datas.get(numeroDe(comprovante));
      if (file) await this.despesas.enviarCriarDespesaComComprovante(file, { data, idTipo, aoProgredir });
    }
  }

  /** A plan for it may come by itself, a date doesn't. */
  protected override soPessoasResolvem(erro: unknown): boolean {
    return (
      erro instanceof DataDoComprovanteIlegivelException ||
      [400, 413, 415, 422].includes(statusDaFalha(erro) ?? 0)
    );
  }

  /** With the back-end's answer; without one it merely waits. */
  protected override recusado(comprovante: Comprovante, erro: unknown): Comprovante | undefined {
    const motivo =
      origemDaFalha(erro) instanceof DataDoComprovanteIlegivelException
        ? translate('desculpe_ocorreu_erro_ao_ler_data_comprovante')
        : motivoDaRecusa(erro);
    if (!motivo) return undefined;
    return comprovante.motivoFalhaUltimaSincronizacao === motivo
      ? comprovante
      : comprovante.copyWith({ motivoFalhaUltimaSincronizacao: motivo });
  }
}

const novoComprovante = (id: number, file: ArquivoDeImagem): Comprovante =>
  new Comprovante({
    id,
    idDespesaOffline: id,
    nome: `comprovante ${id}`,
    dataCriacao: DataHora.agora(),
    imagem: '',
    contentType: '',
    file,
  });

/** Under which it is kept. The first one is 0. */
export const numeroDe = ({ idDespesaOffline, id }: Comprovante): number => idDespesaOffline ?? id;
