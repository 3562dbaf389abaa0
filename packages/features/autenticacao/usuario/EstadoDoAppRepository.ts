import type { EstadoDoAppStore } from '#/core/store/caixas';
import { EstadoDoApp } from '#/models/app';
import type { UsuarioState } from './UsuarioBloc';

/** Who used the app last, so that it can show their data before any request. */
export class EstadoDoAppRepository {
  constructor(private readonly store: EstadoDoAppStore) {}

  fetch(): Promise<EstadoDoApp | undefined> {
    return this.store.fetch();
  }

  /** Whatever happened last, the next start finds somebody who is logged in and loaded. */
  put({ licenciado, usuario, ultimoAcesso }: UsuarioState): Promise<void> {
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
