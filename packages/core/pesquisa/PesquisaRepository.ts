import { contemTexto } from '#/base/contemTexto';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import type { LocalStore } from '#/core/store/LocalStore';
import type { Chave } from '#/core/store/quadros';

/**
 * Finds what people choose from as they type. Offline it searches in what was found last. `R` is what the back-end
 * must know besides the text.
 */
export abstract class PesquisaRepository<T extends object, R extends unknown[] = []> {
  abstract readonly falhas: NomesDasFalhas;
  /** The text that people see of a result, and that is searched offline. */
  abstract readonly textoDe: (item: T) => string;

  constructor(
    private readonly api: { pesquisar(texto: string, ...resto: R): Promise<readonly T[]> },
    private readonly store: LocalStore<T, Chave>,
  ) {}

  /** The key by which results are told apart. */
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
