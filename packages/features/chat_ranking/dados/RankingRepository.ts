import { DataHora } from '#/base/DataHora';
import { doLogin } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { CategoriasDoRankingStore, RankingItemStore } from '#/core/store/caixas';
import { CategoriasDoRanking, NomeInternacionalizado, type RankingItem } from '#/models/ranking';
import { RankingApi } from './RankingApi';

export interface Ranking {
  readonly itens: readonly RankingItem[];
  readonly categorias: CategoriasDoRanking;
}

/** Used until the back-end has sent the real categories. */
export const CATEGORIAS_INICIAIS = new CategoriasDoRanking({
  categorias: { geral: new NomeInternacionalizado({ ptBR: 'Geral', enGB: 'General', esES: 'General' }) },
});

/** The first places in each category, and those of the logged-in user. */
export class RankingRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'core',
    texto: 'Erro no tratamento de erros em Ranking Repository',
  };

  static readonly receita = doLogin(
    (ler) => new RankingRepository(ler(RankingApi), ler(RankingItemStore), ler(CategoriasDoRankingStore)),
  );

  constructor(
    private readonly api: RankingApi,
    private readonly store: RankingItemStore,
    private readonly categoriasStore: CategoriasDoRankingStore,
  ) {}

  consultar(): Promise<Ranking> {
    return comFalhasDe(this, 'consultarTodos', async () => ({
      itens: await this.store.fetchAll(),
      categorias: (await this.categoriasStore.fetch()) ?? CATEGORIAS_INICIAIS,
    }));
  }

  /** Fetches the ranking and replaces the stored one: places change, and people leave the lists. */
  sincronizar(): Promise<Ranking> {
    return comFalhasDe(this, 'sincronizar', async () => {
      const [categorias, daSessao] = await Promise.all([
        this.api.obterCategorias(),
        this.api.obterRankingDoUsuarioDaSessao(),
      ]);
      const listas = await Promise.all(
        Object.keys(categorias.categorias).map((categoria) => this.api.obterRankingPorCategoria(categoria)),
      );
      const itens = juntar([...daSessao.slice(0, 1), ...listas.flat()]);
      await this.store.save(itens);
      await this.categoriasStore.save([categorias]);
      return { itens, categorias };
    });
  }

  /**
   * The places of somebody, at least in these categories. The lists only have them where they are among the first; the
   * other places are fetched now.
   */
  consultarPorUsuarioId(idUsuario: number, categorias: readonly string[]): Promise<RankingItem | undefined> {
    return comFalhasDe(this, 'consultarPorUsuarioId', async () => {
      const guardado = (await this.store.fetchAll()).find(({ usuario }) => usuario.id === idUsuario);
      if (guardado && categorias.every((categoria) => categoria in guardado.categorias)) return guardado;
      const [inteiro] = await this.api.obterRankingPorUsuarios([idUsuario]);
      if (inteiro) await this.store.put(inteiro);
      return inteiro;
    });
  }
}

/** Joins the lists of all categories: each one only knows people's places in its own. */
function juntar(itens: readonly RankingItem[]): readonly RankingItem[] {
  const dataUltimaSincronizacao = DataHora.agora();
  const porId = new Map<number, RankingItem>();
  for (const item of itens) {
    const categorias = { ...porId.get(item.id)?.categorias, ...item.categorias };
    porId.set(item.id, item.copyWith({ categorias, dataUltimaSincronizacao }));
  }
  return [...porId.values()];
}
