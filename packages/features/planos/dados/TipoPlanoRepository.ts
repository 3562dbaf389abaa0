/*
 * Copies the types of plans from the back-end into a local store and answers each read from that
 * store alone. A search reads the whole sorted list and then filters it by name, so neither shows
 * new types before sincronizarTiposPlano has saved them.
 */
import { contemTexto } from '#/base/contemTexto';
import { doLogin } from '#/base/Escopo';
import { emConjunto } from '#/core/sincronizacao/emConjunto';
import { TipoDePlanoStore } from '#/core/store/caixas';
import type { TipoDePlano } from '#/models/planos';
import { TiposPlanoDataSource } from './TiposPlanoDataSource';

/** The types of plans. */
export class TipoPlanoRepository {
  static readonly receita = doLogin(
    (ler) => new TipoPlanoRepository(ler(TiposPlanoDataSource), ler(TipoDePlanoStore)),
  );

  constructor(
    private readonly tipos: TiposPlanoDataSource,
    private readonly store: TipoDePlanoStore,
  ) {}

  /**
   * Saves only once the request has succeeded, so a failed one leaves the store untouched.
   */
  readonly sincronizarTiposPlano = emConjunto(async () => this.store.save(await this.tipos.consultar()));

  /** The stored types, sorted by name. */
  async consultarTiposPlanoLocais(): Promise<readonly TipoDePlano[]> {
    const tipos = await this.store.fetchAll();
    // Compares UTF-16 code units: "Zona" comes before "abril", and "Água" after both.
    return tipos.sort((a, b) => (a.nome < b.nome ? -1 : a.nome > b.nome ? 1 : 0));
  }

  async pesquisarTiposPlano(texto: string): Promise<readonly TipoDePlano[]> {
    return (await this.consultarTiposPlanoLocais()).filter(({ nome }) => contemTexto(nome, texto));
  }
}
