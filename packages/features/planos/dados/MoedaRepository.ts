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

  /** Searches by code and name. If the text is a whole code, that currency comes first. */
  async consultarMoedasFiltradas(texto: string): Promise<readonly Moeda[]> {
    const achadas = (await this.consultarMoedas()).filter(({ codigo, nome }) =>
      contemTexto(`${codigo} ${nome}`, texto),
    );
    const temEsteCodigo = ({ codigo }: Moeda) => Number(codigo === texto.toUpperCase());
    return achadas.sort((a, b) => temEsteCodigo(b) - temEsteCodigo(a));
  }

  /** The stored currencies. On a new device, the first call waits for the back-end's list. */
  private async consultarMoedas(): Promise<readonly Moeda[]> {
    const moedas = await this.consultarMoedasLocais();
    if (moedas.length) return moedas;
    await this.sincronizarMoedas();
    return this.consultarMoedasLocais();
  }
}
