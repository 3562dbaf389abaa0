import { Bloc, descartavel, type Execucao } from '#/base/Bloc';
import type { DataHora } from '#/base/DataHora';
import {
  AppException,
  HttpStatusException,
  origemDaFalha,
  palavrasDoBackend,
  SemEspacoException,
} from '#/base/falhas';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { translate } from '#/core/i18n/traducoes';
import {
  DataDoComprovanteIlegivelException,
  PlanoValidoInexistenteException,
} from '#/features/despesas/dados/DespesaComComprovanteDataSource';
import {
  type DespesaComprovanteRepository,
  motivoDoComprovante,
  numeroDe,
} from '#/features/despesas/dados/DespesaComprovanteRepository';
import { type ArquivoDeImagem, Comprovante } from '#/models/despesas';

type ImportacaoComprovanteEvent =
  /** Sends the receipt, also once more, such as after people have created a plan. */
  | { readonly caso: 'ImportarComprovanteEvent' }
  | { readonly caso: 'ReenviarComDataInformadaEvent'; readonly data: DataHora };

interface ImportacaoComprovanteState {
  readonly caso:
    | 'ImportacaoInicial'
    | 'EnviandoImportacao'
    | 'ComprovanteImportado'
    /** The receipt is stored, and will be sent as soon as possible. */
    | 'ComprovanteGuardadoOffline'
    | 'DataDoComprovanteNaoLida'
    | 'SemPlanoValidoParaComprovante'
    | 'FalhaAoImportarComprovante';
  /** The part of the picture that was uploaded, from 0 to 1. */
  readonly parte: number;
  /** Why it failed, as the back-end says, or because the device is full. */
  readonly motivo?: string | undefined;
}

type Executando = Execucao<ImportacaoComprovanteState>;

/** Turns a photographed receipt into an expense while people watch. The receipt stays in the outbox until then. */
export class ImportacaoComprovanteBloc extends Bloc<ImportacaoComprovanteEvent, ImportacaoComprovanteState> {
  #numero: number | undefined;
  /** Lets others send the receipt again. While this sheet is open, only the sheet does. */
  #soltar = () => {};

  constructor(
    private readonly comprovantes: DespesaComprovanteRepository,
    private readonly conexao: ConnectivityService,
    /** A new picture, or a receipt that waits already. */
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
      // If there is no answer now, the next synchronisation must try again.
      await this.comprovantes.tentarDeNovo(numero);
      if (!(await this.conexao.isConnected())) return this.deixarGuardado(execucao);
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

  /** Leaves the receipt to the next synchronisation, even if people keep the sheet open. */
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
      // Without a connection, the picture is sent when there is one again.
      const esperaConexao = this.#numero !== undefined && origem instanceof AppException && !respondeu;
      if (esperaConexao) this.deixarGuardado(execucao);
      else {
        const semEspaco = origem instanceof SemEspacoException && translate('aparelho_sem_espaco');
        const motivo = semEspaco || palavrasDoBackend(erro) || motivoDoComprovante(erro);
        this.mudar(execucao, 'FalhaAoImportarComprovante', { motivo });
      }
    }
  }
}
