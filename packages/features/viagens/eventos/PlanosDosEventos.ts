import type { LocalStore } from '#/core/store/LocalStore';
import type { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import type { Plano } from '#/models/planos';
import type { FonteDeObjetos } from './ObjetosDosEventos';

/** Plans that events are about, in the box of the list they belong to: to approve, to audit. */
export class PlanosDosEventos implements FonteDeObjetos<Plano> {
  constructor(
    private readonly planos: PlanosDataSource,
    private readonly store: LocalStore<Plano, number>,
  ) {}

  consultarTodos(): Promise<readonly Plano[]> {
    return this.store.fetchAll();
  }

  async buscar(ids: readonly number[]): Promise<void> {
    await this.store.add(await this.planos.consultarPorIds(ids));
  }
}
