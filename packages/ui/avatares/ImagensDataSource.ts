import { RemoteDataSource } from '#/core/http/RemoteDataSource';

/** Fetches pictures by their full addresses. The session goes only to the back-end, not to other hosts. */
export class ImagensDataSource extends RemoteDataSource {
  protected readonly recurso = '';

  /** The picture's bytes; nothing if the answer isn't a picture. */
  async baixar(url: string): Promise<Uint8Array | undefined> {
    const { status, bytes, ehPagina } = await this.executarGet({ uri: url, headers: {} });
    return status === 200 && !ehPagina ? bytes : undefined;
  }
}
