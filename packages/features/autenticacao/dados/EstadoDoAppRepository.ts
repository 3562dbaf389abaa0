import { doApp } from '#/base/Escopo';
import { EstadoDoAppStore } from '#/core/store/caixas';
import { EstadoDoApp } from '#/models/app';

/** Who used the app last, so that it can show their data before any request. */
export class EstadoDoAppRepository {
  static readonly receita = doApp((ler) => new EstadoDoAppRepository(ler(EstadoDoAppStore)));

  constructor(private readonly store: EstadoDoAppStore) {}

  fetch(): Promise<EstadoDoApp | undefined> {
    return this.store.fetch();
  }

  /** Whatever happened last, the next start finds somebody who is logged in and loaded. */
  put({ licenciado, usuario, ultimoAcesso }: Partial<EstadoDoApp>): Promise<void> {
    return this.store.put(
      new EstadoDoApp({
        status: 'carregado',
        statusAutenticacao: 'autenticado',
        licenciado,
        usuario,
        ultimoAcesso,
      }),
    );
  }
}
