import { Bloc, type Execucao } from '#/base/Bloc';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { LogotipoDoLicenciado } from '#/models/app';
import type { LogotipoRepository } from './LogotipoRepository';

type LogotipoEvent = { readonly tipo: 'CarregarLogotipoEvent' | 'SincronizarLogotipoEvent' };

interface LogotipoState {
  readonly tipo:
    | 'LogotipoInicial'
    | 'LogotipoCarregando'
    | 'LogotipoCarregado'
    | 'LogotipoErroAoCarregar'
    | 'LogotipoSincronizando'
    | 'LogotipoSincronizado'
    | 'LogotipoErroAoSincronizar';
  /** What is known of it so far. */
  readonly logotipo?: LogotipoDoLicenciado | undefined;
  readonly endereco: string;
}

/** Shows the licensee's logo from the device, and keeps it up to date whenever the network changes. */
export class LogotipoBloc extends Bloc<LogotipoEvent, LogotipoState> {
  constructor(
    private readonly logotipos: LogotipoRepository,
    private readonly conexao: ConnectivityService,
  ) {
    super({ tipo: 'LogotipoInicial', endereco: logotipos.endereco });
    this.on('CarregarLogotipoEvent', this.carregarLogotipos);
    this.on('SincronizarLogotipoEvent', this.sincronizarLogotipos);
    const mudancas = conexao.statusStream.subscribe(() => this.enviar({ tipo: 'SincronizarLogotipoEvent' }));
    this.aoFechar(() => mudancas.unsubscribe());
  }

  private async carregarLogotipos(_: LogotipoEvent, { emitir, relatar }: Execucao<LogotipoState>) {
    emitir({ ...this.state, tipo: 'LogotipoCarregando' });
    try {
      const logotipo = await this.logotipos.consultar();
      emitir({ ...this.state, tipo: 'LogotipoCarregado', logotipo });
      if (await this.conexao.isConnected()) this.enviar({ tipo: 'SincronizarLogotipoEvent' });
    } catch (erro) {
      emitir({ ...this.state, tipo: 'LogotipoErroAoCarregar' });
      relatar(erro);
    }
  }

  private async sincronizarLogotipos(_: LogotipoEvent, { emitir, relatar }: Execucao<LogotipoState>) {
    emitir({ ...this.state, tipo: 'LogotipoSincronizando' });
    try {
      await this.logotipos.sincronizar();
      const logotipo = await this.logotipos.consultar();
      emitir({ ...this.state, tipo: 'LogotipoSincronizado', logotipo });
    } catch (erro) {
      relatar(erro);
      // Some may have come before the failure: a licensee may have one logo only.
      const logotipo = await this.logotipos.consultar().catch(() => this.state.logotipo);
      emitir({ ...this.state, tipo: 'LogotipoErroAoSincronizar', logotipo });
    }
  }
}
