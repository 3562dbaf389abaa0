import type { Emissor } from '#/base/Emissor';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { ListaPaginada, type ListaPublicada } from './ListaPaginada';

/**
 * The base of repositories that keep a list of the back-end on the device. A subclass says how a page is fetched.
 * `Quem` is whose list it is: mostly the id of a user.
 */
export abstract class ListaRepository<T extends { readonly id: number }, Quem = number> {
  abstract readonly falhas: NomesDasFalhas;
  protected readonly lista: ListaPaginada<T>;

  constructor(...lista: ConstructorParameters<typeof ListaPaginada<T>>) {
    this.lista = new ListaPaginada(...lista);
  }

  protected abstract consultarPagina(quem: Quem, pagina: number): Promise<readonly T[]>;

  /** The whole list in its order, whenever something in it has changed. */
  get publicacoes(): Emissor<ListaPublicada<T>> {
    return this.lista.publicacoes;
  }

  /** The list as the device has it. */
  consultar(): Promise<ListaPublicada<T>> {
    return comFalhasDe(this, 'consultarTodos', () => this.lista.consultar());
  }

  /** Fetches the list again, as far as people have gone through it. */
  sincronizar(quem: Quem): Promise<void> {
    return comFalhasDe(this, 'sincronizar', () =>
      this.lista.sincronizar((pagina) => this.consultarPagina(quem, pagina)),
    );
  }

  carregarMais(quem: Quem): Promise<void> {
    return comFalhasDe(this, 'carregarMais', () =>
      this.lista.carregarMais((pagina) => this.consultarPagina(quem, pagina)),
    );
  }

  /** Call this when people open the list. */
  abrir(): void {
    this.lista.abrir();
  }

  /** Call this when people leave the list. */
  deixar(): void {
    this.lista.deixar();
  }
}
