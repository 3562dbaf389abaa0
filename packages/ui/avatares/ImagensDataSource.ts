import { RemoteDataSource } from '#/core/http/RemoteDataSource';

/** Pictures by their whole addresses. The client shows the session to the back-end alone. */
export class ImagensDataSource extends RemoteDataSource {
  protected readonly recurso = '';

  /** Nothing when the answer is no picture. */
  async baixar(url: string): Promise<Uint8Array | undefined> {
    const { status, bytes } = await this.executarGet({ uri: url, headers: {} });
    return status === 200 ? bytes : undefined;
  }
}
