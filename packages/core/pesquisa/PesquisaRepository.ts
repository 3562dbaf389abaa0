import { contemTexto } from '#/base/contemTexto';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import type { LocalStore } from '#/core/store/LocalStore';
import type { Chave } from '#/core/store/quadros';

/** What people choose from as they type. Without a network they search in what was found last. */
export abstract class PesquisaRepository<T extends object, Busca extends unknown[] = [texto: string]> {
  abstract readonly falhas: NomesDasFalhas;
  /** What the typed text is looked for in. */
  protected abstract textoDe(item: T): string;

  constructor(
    private readonly api: { pesquisar(...busca: Busca): Promise<readonly T[]> },
    private readonly store: LocalStore<T, Chave>,
  ) {}

  consultarDaApi(...busca: Busca): Promise<readonly T[]> {
    return comFalhasDe(this, 'consultarDaApi', async () => {
      const achados = await this.api.pesquisar(...busca);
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
