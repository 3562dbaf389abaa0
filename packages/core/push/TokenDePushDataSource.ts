/*
 * Posts a token's record to the push route and has the answer checked before `PushTokenRepository`
 * stores that record.
 */
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import type { TokenDePush } from '#/models/app';

export class TokenDePushDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/pushNotification/0/registrarToken';

  async enviarRegistroDeToken(body: TokenDePush): Promise<void> {
    this.validarResposta(await this.executarPost({ body }));
  }
}
