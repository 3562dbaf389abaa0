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

/** The outbox for photographed receipts, which the back-end turns into expenses. */
export class DespesaComprovanteRepository extends CaixaDeDespesas<Comprovante> {
  readonly falhas: NomesDasFalhas = {
    pacote: 'planos',
    texto: 'Erro ao tratar erros em despesa comprovante',
  };
  /** Begins at 0, since people read the number on the card. */
  protected override readonly primeiroNumero = 0;
  /** The dates that people have given for receipts whose date can't be read, by the receipts' numbers. */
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

  /** Stores a picture under a name that no other has. `aoNumerar` gets its number before anybody can send it. */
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

  /** Stores a picture that may not be a receipt. It isn't sent before people have answered the question. */
  guardarNaDuvida(file: ArquivoDeImagem, pergunta: string): Promise<Comprovante> {
    return this.adicionar(
      (id) => novoComprovante(id, file).copyWith({ motivoFalhaUltimaSincronizacao: pergunta }),
      true,
    );
  }

  /** Stores the date that people give for a receipt, as long as the app runs. */
  informarData(numero: number, data: DataHora): void {
    this.#datas.set(numero, data);
  }

  /** Sends one receipt at once. Fails if the back-end refuses it. */
  criarDespesaComComprovante(numero: number, aoProgredir?: AoProgredir): Promise<void> {
    return comFalhasDe(this, 'criar nova despesa a partir do comprovante junto ao servidor', () =>
      this.enviarUm(numero, (comprovantes) => this.enviarGrupo(comprovantes, aoProgredir)),
    );
  }

  override sincronizar(): Promise<void> {
    return comFalhasDe(this, 'sincronizar', () => super.sincronizar());
  }

  /** A receipt without its picture can't be sent. */
  protected override grupoDe({ file }: Comprovante, numero: number): number | undefined {
    return file && numero;
  }

  /** The name that the back-end gives to the picture. */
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

  /**
   * Whether only people can help: the back-end refuses the picture, or can't read its date. If only a plan is missing,
   * the receipt is sent again, since there may be one later.
   */
  protected override soPessoasResolvem(erro: unknown): boolean {
    return (
      erro instanceof DataDoComprovanteIlegivelException ||
      [400, 413, 415, 422].includes(statusDaFalha(erro) ?? 0)
    );
  }

  /** Stores the back-end's reason. Without an answer, the receipt just waits. */
  protected override recusado(comprovante: Comprovante, erro: unknown): Comprovante | undefined {
    const motivo = motivoDoComprovante(erro) ?? motivoDaRecusa(erro);
    if (!motivo) return undefined;
    return comprovante.motivoFalhaUltimaSincronizacao === motivo
      ? comprovante
      : comprovante.copyWith({ motivoFalhaUltimaSincronizacao: motivo });
  }

  protected override semMotivo(comprovante: Comprovante): Comprovante {
    return comprovante.copyWith({ motivoFalhaUltimaSincronizacao: undefined });
  }
}

/** What people can do about a picture that the back-end refuses. */
export function motivoDoComprovante(erro: unknown): string | undefined {
  if (origemDaFalha(erro) instanceof DataDoComprovanteIlegivelException) {
    return translate('desculpe_ocorreu_erro_ao_ler_data_comprovante');
  }
  return statusDaFalha(erro) === 413 ? translate('foto_grande_demais') : undefined;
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

/** The number of a receipt in this outbox. It may be 0. */
export const numeroDe = ({ idDespesaOffline, id }: Comprovante): number => idDespesaOffline ?? id;
