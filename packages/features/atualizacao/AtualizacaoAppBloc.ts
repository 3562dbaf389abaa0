/*
 * Compares the installed version with the latest one that the back-end names, and holds the
 * outcome for the screens. The check leaves the initial state before its first wait and runs in no
 * other state, so several screens can ask for it and one request is enough. Once people have been
 * told, the state moves on, and the outcome no longer reads as news.
 */
import { Bloc, descartavel, type Execucao } from '#/base/Bloc';
import { doApp } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { LicenciadosDataSource } from '#/features/autenticacao/dados/LicenciadosDataSource';
import { infoDoApp } from '#/platform/infoDoApp';
import type { InformacoesDoApp } from '#/platform/infoDoApp.tipos';
import { versaoInstaladaEstaAtualizada } from './versaoInstaladaEstaAtualizada';

interface AtualizacaoAppEvent {
  readonly caso: 'VerificarAtualizacaoEvent' | 'AvisoExibidoEvent';
}

interface AtualizacaoAppState {
  readonly caso:
    | 'AtualizacaoAppInicial'
    | 'AtualizacaoAppCarregando'
    | 'AppAtualizado'
    | 'AppDesatualizado'
    /** People know that there is a newer version. */
    | 'AvisoExibido'
    | 'AtualizacaoAppErro'
    | 'AtualizacaoAppSemConexao';
}

/** Finds out once in each run whether there is a newer version of the app. */
export class AtualizacaoAppBloc extends Bloc<AtualizacaoAppEvent, AtualizacaoAppState> {
  static readonly receita = doApp(
    (ler) => new AtualizacaoAppBloc(ler(LicenciadosDataSource), ler(ConnectivityService), infoDoApp),
  );

  constructor(
    private readonly versoes: Pick<LicenciadosDataSource, 'consultarUltimaVersao'>,
    private readonly conexao: Pick<ConnectivityService, 'isConnected'>,
    private readonly instalado: Pick<InformacoesDoApp, 'versao' | 'numeroDaBuild'>,
  ) {
    super({ caso: 'AtualizacaoAppInicial' });
    this.tratar({
      VerificarAtualizacaoEvent: [this.verificar, descartavel],
      // Leaves `AppDesatualizado`, the state on which the invitation depends, so it isn't shown
      // again by another screen.
      AvisoExibidoEvent: (_, execucao) => this.mudar(execucao, 'AvisoExibido'),
    });
  }

  private async verificar(_: unknown, execucao: Execucao<AtualizacaoAppState>): Promise<void> {
    // Holds for failures too: after an error or without a connection, later events in the same run
    // change nothing.
    if (this.state.caso !== 'AtualizacaoAppInicial') return;
    this.mudar(execucao, 'AtualizacaoAppCarregando');
    // Asked before the request, so that being offline gets its own state instead of ending as an
    // error.
    if (!(await this.conexao.isConnected())) return this.mudar(execucao, 'AtualizacaoAppSemConexao');
    // Covers the request as well as the comparison: a version that can't be read, such as “1.2”,
    // also ends in `AtualizacaoAppErro`.
    await this.tentar(execucao, 'AtualizacaoAppErro', async () => {
      const ultima = await this.versoes.consultarUltimaVersao();
      const atual = versaoInstaladaEstaAtualizada(this.instalado, ultima);
      this.mudar(execucao, atual ? 'AppAtualizado' : 'AppDesatualizado');
    });
  }
}
