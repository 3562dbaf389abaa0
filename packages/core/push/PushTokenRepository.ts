import { doLogin } from '#/base/Escopo';
import { TokenDePushStore } from '#/core/store/caixas';
import { TokenDePush } from '#/models/app';
import { infoDoApp } from '#/platform/infoDoApp';
import { TokenDePushDataSource } from './TokenDePushDataSource';

/** Tells the back-end how push messages reach the user on this device. */
export class PushTokenRepository {
  static readonly receita = doLogin(
    (ler) => new PushTokenRepository(ler(TokenDePushStore), ler(TokenDePushDataSource)),
  );

  constructor(
    /** Holds what the back-end was told last. */
    private readonly store: TokenDePushStore,
    private readonly tokens: TokenDePushDataSource,
  ) {}

  /** Sends nothing when the back-end already knows this token as this user's. */
  async sendPushTokenIfChanged(token: string, idUsuario: number, versaoApp?: string): Promise<void> {
    const registrado = await this.store.fetch();
    if (registrado?.token === token && registrado.idUsuario === idUsuario) return;
    const registro = new TokenDePush({ idUsuario, token, plataforma: infoDoApp.sistema, versaoApp });
    await this.tokens.enviarRegistroDeToken(registro);
    // Kept only now, so that one that never arrived is sent again.
    await this.store.put(registro);
  }
}
