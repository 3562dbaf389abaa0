import { agrupavel, Bloc, type Execucao } from '#/base/Bloc';
import { doApp } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { LogotipoDoLicenciado } from '#/models/app';
import { LogotipoRepository } from './LogotipoRepository';

type LogotipoEvent = { readonly caso: 'CarregarLogotipoEvent' | 'SincronizarLogotipoEvent' };

interface LogotipoState {
  readonly caso:
    | 'LogotipoInicial'
    | 'LogotipoCarregando'
    | 'LogotipoCarregado'
    | 'LogotipoErroAoCarregar'
    | 'LogotipoSincronizando'
    | 'LogotipoSincronizado'
    | 'LogotipoErroAoSincronizar';
  /** The logo, or as much as has been loaded of it. */
  readonly logotipo?: LogotipoDoLicenciado | undefined;
  readonly endereco: string;
}

/** Shows the licensee's logo from the device. It is fetched anew when the network changes. */
export class LogotipoBloc extends Bloc<LogotipoEvent, LogotipoState> {
  static readonly receita = doApp((ler) => {
    const bloc = new LogotipoBloc(ler(LogotipoRepository), ler(ConnectivityService));
    bloc.enviar({ caso: 'CarregarLogotipoEvent' });
    return bloc;
  });

  constructor(
    private readonly logotipos: LogotipoRepository,
    private readonly conexao: ConnectivityService,
  ) {
    super({ caso: 'LogotipoInicial', endereco: logotipos.endereco });
    this.tratar({
      CarregarLogotipoEvent: this.carregarLogotipos,
      SincronizarLogotipoEvent: [this.sincronizarLogotipos, agrupavel],
    });
    this.aoFechar(conexao.statusStream.ouvir(() => this.enviar({ caso: 'SincronizarLogotipoEvent' })));
  }

  private async carregarLogotipos(_: LogotipoEvent, execucao: Execucao<LogotipoState>): Promise<void> {
    this.mudar(execucao, 'LogotipoCarregando');
    await this.tentar(execucao, 'LogotipoErroAoCarregar', async () => {
      this.mudar(execucao, 'LogotipoCarregado', { logotipo: await this.consultar() });
      if (await this.conexao.isConnected()) this.enviar({ caso: 'SincronizarLogotipoEvent' });
    });
  }

  private async sincronizarLogotipos(_: LogotipoEvent, { emitir, relatar }: Execucao<LogotipoState>) {
    emitir({ ...this.state, caso: 'LogotipoSincronizando' });
    try {
      await this.logotipos.sincronizar();
      const logotipo = await this.consultar();
      emitir({ ...this.state, caso: 'LogotipoSincronizado', logotipo });
    } catch (erro) {
      relatar(erro);
      // Show what came before the failure: some licensees have only one of the logos.
      const logotipo = await this.consultar().catch(() => this.state.logotipo);
      emitir({ ...this.state, caso: 'LogotipoErroAoSincronizar', logotipo });
    }
  }

  /** The stored logos. If one is missing, the logo on the screen stays, since a login empties the store. */
  private async consultar(): Promise<LogotipoDoLicenciado> {
    const guardado = await this.logotipos.consultar();
    const { logotipo: visto } = this.state;
    return guardado.copyWith({
      logoPadrao: guardado.logoPadrao ?? visto?.logoPadrao,
      logoComFundoTransparente: guardado.logoComFundoTransparente ?? visto?.logoComFundoTransparente,
      logoBranco: guardado.logoBranco ?? visto?.logoBranco,
    });
  }
}
