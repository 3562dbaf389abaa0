import { Bloc, descartavel, type Execucao } from '#/base/Bloc';
import type { DataHora } from '#/base/DataHora';
import { AppException, HttpStatusException, origemDaFalha } from '#/base/falhas';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import {
  DataDoComprovanteIlegivelException,
  PlanoValidoInexistenteException,
} from '#/features/despesas/dados/DespesaComComprovanteDataSource';
import {
  type DespesaComprovanteRepository,
  numeroDe,
} from '#/features/despesas/dados/DespesaComprovanteRepository';
import { type ArquivoDeImagem, Comprovante } from '#/models/despesas';

type ImportacaoComprovanteEvent =
  /** Also for another try, when there is a plan by now. */
  | { readonly caso: 'ImportarComprovanteEvent' }
  | { readonly caso: 'ReenviarComDataInformadaEvent'; readonly data: DataHora };

interface ImportacaoComprovanteState {
  readonly caso:
    | 'ImportacaoInicial'
    | 'EnviandoImportacao'
    | 'ComprovanteImportado'
    /** It is on the device, and leaves as soon as it can. */
    | 'ComprovanteGuardadoOffline'
    | 'DataDoComprovanteNaoLida'
    | 'SemPlanoValidoParaComprovante'
    | 'FalhaAoImportarComprovante';
  /** How much of the picture has left, 0 to 1. */
  readonly parte: number;
  /** What the back-end says about a failure. */
  readonly motivo?: string | undefined;
}

type Executando = Execucao<ImportacaoComprovanteState>;

/** Makes an expense of a photographed receipt, under people's eyes. The outbox keeps it until then. */
export class ImportacaoComprovanteBloc extends Bloc<ImportacaoComprovanteEvent, ImportacaoComprovanteState> {
  #numero: number | undefined;
  /** Nobody else sends it as long as people look at it. */
  #soltar = () => {};

  constructor(
    private readonly comprovantes: DespesaComprovanteRepository,
    private readonly connectivity: ConnectivityService,
    /** A new picture, or one that waits already. */
    private readonly foto: ArquivoDeImagem | Comprovante,
  ) {
    super({ caso: 'ImportacaoInicial', parte: 0 });
    this.tratar({
      ImportarComprovanteEvent: [this.importar, descartavel],
      ReenviarComDataInformadaEvent: [this.reenviarComData, descartavel],
    });
    this.enviar({ caso: 'ImportarComprovanteEvent' });
  }

  private async importar(_: unknown, execucao: Executando): Promise<void> {
    this.mudar(execucao, 'EnviandoImportacao', { parte: 0 });
    try {
      const numero = await this.guardar();
      // Without an answer this time, the next synchronisation asks again.
      await this.comprovantes.tentarDeNovo(numero);
      if (!(await this.connectivity.isConnected())) return this.deixarGuardado(execucao);
      await this.comprovantes.criarDespesaComComprovante(numero, (parte) =>
        this.mudar(execucao, 'EnviandoImportacao', { parte }),
      );
      this.mudar(execucao, 'ComprovanteImportado');
    } catch (erro) {
      this.explicar(erro, execucao);
    }
  }

  private reenviarComData({ data }: { readonly data: DataHora }, execucao: Executando): Promise<void> {
    if (this.#numero !== undefined) this.comprovantes.informarData(this.#numero, data);
    return this.importar(undefined, execucao);
  }

  private async guardar(): Promise<number> {
    if (this.#numero !== undefined) return this.#numero;
    const segurar = (numero: number) => {
      this.#soltar = this.comprovantes.segurar(numero);
      this.aoFechar(this.#soltar);
    };
    const { foto } = this;
    const guardada = foto instanceof Comprovante;
    const numero = numeroDe(
      guardada ? foto : await this.comprovantes.adicionarComprovanteNoStorage(foto, segurar),
    );
    if (guardada) segurar(numero);
    this.#numero = numero;
    return numero;
  }

  /** The next synchronisation sends it, whether people have closed the sheet by then or not. */
  private deixarGuardado(execucao: Executando): void {
    this.#soltar();
    this.mudar(execucao, 'ComprovanteGuardadoOffline');
  }

  private explicar(erro: unknown, execucao: Executando): void {
    const origem = origemDaFalha(erro);
    if (origem instanceof DataDoComprovanteIlegivelException) {
      this.mudar(execucao, 'DataDoComprovanteNaoLida');
    } else if (origem instanceof PlanoValidoInexistenteException) {
      this.mudar(execucao, 'SemPlanoValidoParaComprovante');
    } else {
      execucao.relatar(erro);
      const respondeu = origem instanceof HttpStatusException;
      // The connection has broken: the picture leaves with the next one.
      const esperaConexao = this.#numero !== undefined && origem instanceof AppException && !respondeu;
      if (esperaConexao) this.deixarGuardado(execucao);
      else {
        const motivo = (respondeu && origem.message) || undefined;
        this.mudar(execucao, 'FalhaAoImportarComprovante', { motivo });
      }
    }
  }
}
