import { contemTexto } from '#/base/contemTexto';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import type { LocalStore } from '#/core/store/LocalStore';
import type { Chave } from '#/core/store/quadros';

/**
 * What people choose from as they type. Without a network they search in what was found last. The back-end may want to
 * know more than the text.
 */
export abstract class PesquisaRepository<T extends object, R extends unknown[] = []> {
  abstract readonly falhas: NomesDasFalhas;
  /** What people see of it, and what their text is looked for in. */
  abstract readonly textoDe: (item: T) => string;

  constructor(
    private readonly api: { pesquisar(texto: string, ...resto: R): Promise<readonly T[]> },
    private readonly store: LocalStore<T, Chave>,
  ) {}

  /** Tells one from the other. */
  readonly chaveDe = (item: T): Chave => this.store.keyOf(item) ?? '';

  consultarDaApi(texto: string, ...resto: R): Promise<readonly T[]> {
    return comFalhasDe(this, 'consultarDaApi', async () => {
      const achados = await this.api.pesquisar(texto, ...resto);
      await this.store.save(achados);
      return achados;
    });
  }

  consultarDoStorage(texto: string): Promise<readonly T[]> {
    return comFalhasDe(this, 'consultarDoStorage', async () =>
      (await this.store.fetchAll()).filter((item) => contemTexto(this.textoDe(item), texto)),
    );
  }
}
