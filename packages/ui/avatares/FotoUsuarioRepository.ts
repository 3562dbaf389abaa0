import { doLogin } from '#/base/Escopo';
import { comFalhasDe, GeneralException, type NomesDasFalhas } from '#/base/falhas';
import { ImagemEmCacheStore } from '#/core/store/caixas';
import type { LocalStore } from '#/core/store/LocalStore';
import { ImagemEmCache } from '#/models/app';
import { imagens } from '#/platform/imagens';
import { ImagensDataSource } from './ImagensDataSource';
import { chaveDeCacheDaFoto } from './pessoa';

/** Sharp on the largest avatar, that of the profile, and no more: phones take photos of many megabytes. */
const TRATAMENTO = { ladoMaximo: 640, qualidade: 0.85 };

/** People's photos. Each is fetched once, however many avatars show it, and then at hand without a wait. */
export class FotoUsuarioRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'core',
    texto: 'Erro no tratamento de erros em Foto Usuario Repository',
  };
  readonly #prontas = new Map<string, Uint8Array>();
  readonly #buscas = new Map<string, Promise<Uint8Array>>();

  static readonly receita = doLogin(
    (ler) => new FotoUsuarioRepository(ler(ImagensDataSource), ler(ImagemEmCacheStore)),
  );

  constructor(
    private readonly rede: ImagensDataSource,
    private readonly caixa: LocalStore<ImagemEmCache, string>,
  ) {}

  fotoPronta(url: string): Uint8Array | undefined {
    return this.#prontas.get(chaveDaFoto(url));
  }

  consultarFoto(url: string): Promise<Uint8Array> {
    const chave = chaveDaFoto(url);
    const emCurso = this.#buscas.get(chave);
    if (emCurso) return emCurso;
    const busca = comFalhasDe(this, 'consultarFoto', async () => {
      const foto = (await this.caixa.fetchByKey(chave))?.imagem ?? (await this.#baixar(url, chave));
      this.#prontas.set(chave, foto);
      return foto;
    }).finally(() => this.#buscas.delete(chave));
    this.#buscas.set(chave, busca);
    return busca;
  }

  async #baixar(url: string, chave: string): Promise<Uint8Array> {
    const original = await this.rede.baixar(url);
    const foto = original && (await imagens.tratar(original, TRATAMENTO));
    if (!foto) throw new GeneralException('A resposta não é uma foto');
    await this.caixa.put(new ImagemEmCache({ url: chave, imagem: foto }));
    return foto;
  }
}

/** Its own, beside that of the whole picture, which others may keep under the plain address. */
const chaveDaFoto = (url: string): string => `foto/${chaveDeCacheDaFoto(url) ?? url}`;
