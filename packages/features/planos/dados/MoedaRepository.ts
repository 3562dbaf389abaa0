import { contemTexto } from '#/base/contemTexto';
import { doLogin } from '#/base/Escopo';
import { emConjunto } from '#/core/sincronizacao/emConjunto';
import { MoedaStore } from '#/core/store/caixas';
import type { Moeda } from '#/models/planos';
import { MoedasDataSource } from './MoedasDataSource';

/** The currencies of plans and expenses. */
export class MoedaRepository {
  static readonly receita = doLogin((ler) => new MoedaRepository(ler(MoedasDataSource), ler(MoedaStore)));

  constructor(
    private readonly moedas: MoedasDataSource,
    private readonly store: MoedaStore,
  ) {}

  readonly sincronizarMoedas = emConjunto(async () => this.store.save(await this.moedas.consultar()));

  consultarMoedasLocais(): Promise<readonly Moeda[]> {
    return this.store.fetchAll();
  }

  /** By code or name. The first to ask on a new device waits for the back-end's list. */
  async consultarMoedasFiltradas(texto: string): Promise<readonly Moeda[]> {
    let moedas = await this.store.fetchAll();
    if (!moedas.length) {
      await this.sincronizarMoedas();
      moedas = await this.store.fetchAll();
    }
    return moedas.filter(({ codigo, nome }) => contemTexto(`${codigo} ${nome}`, texto));
  }
}
