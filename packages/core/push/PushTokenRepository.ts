import { doLogin } from '#/base/Escopo';
import { VersaoAppLabel } from '#/core/i18n/VersaoAppLabel';
import { TokenDePushStore } from '#/core/store/caixas';
import { TokenDePush } from '#/models/app';
import { infoDoApp } from '#/platform/infoDoApp';
import type { Push } from '#/platform/push.tipos';
import { TokenDePushDataSource } from './TokenDePushDataSource';

/** Tells the back-end how push messages reach the user on this device. */
export class PushTokenRepository {
  static readonly receita = doLogin(
    (ler) => new PushTokenRepository(ler(TokenDePushStore), ler(TokenDePushDataSource)),
  );

  constructor(
    /** Holds the token that the back-end was told last. */
    private readonly store: TokenDePushStore,
    private readonly tokens: TokenDePushDataSource,
  ) {}

  /** Makes the back-end send this user's messages to this device. */
  async registrar(push: Push, idUsuario: number): Promise<void> {
    if (!(await this.store.fetch())) {
      // Another user: messages to the former one must not reach them, so the device gets a new token. If that fails,
      // the old one is registered all the same.
      await push.trocarToken().catch(() => undefined);
      // `CaixaDeEntrada` drops messages as long as nobody is registered, so this doesn't wait for the back-end.
      await this.store.put(new TokenDePush({ idUsuario, token: '', plataforma: infoDoApp.sistema }));
    }
    const token = await push.token();
    if (token) await this.sendPushTokenIfChanged(token, idUsuario, VersaoAppLabel(infoDoApp));
    await push.iniciar();
  }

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
