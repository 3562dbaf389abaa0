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

/** Pictures from the network, kept on the device by their addresses. */
export class ImagemEmCacheRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'core',
    texto: 'Erro no tratamento de erros em Imagem Em Cache Repository',
  };
  readonly #fotosProntas = new Map<string, Uint8Array>();
  readonly #buscasDeFotos = new Map<string, Promise<Uint8Array>>();

  static readonly receita = doLogin(
    (ler) => new ImagemEmCacheRepository(ler(ImagensDataSource), ler(ImagemEmCacheStore)),
  );

  constructor(
    private readonly rede: ImagensDataSource,
    private readonly caixa: LocalStore<ImagemEmCache, string>,
  ) {}

  consultarImagem(url: string): Promise<ImagemEmCache | undefined> {
    return comFalhasDe(this, 'consultarImagem', () => this.caixa.fetchByKey(url));
  }

  /** What is kept stays when the answer is no picture. */
  baixarImagem(url: string): Promise<void> {
    return comFalhasDe(this, 'baixarImagem', async () => {
      const imagem = await this.rede.baixar(url);
      if (imagem) await this.caixa.put(new ImagemEmCache({ url, imagem }));
    });
  }

  /** A person's photo that was shown before: it is at hand without a wait. */
  fotoPronta(url: string): Uint8Array | undefined {
    return this.#fotosProntas.get(chaveDaFoto(url));
  }

  /** A person's photo is small, and fetched once, however many avatars show it. */
  consultarFoto(url: string): Promise<Uint8Array> {
    const chave = chaveDaFoto(url);
    const emCurso = this.#buscasDeFotos.get(chave);
    if (emCurso) return emCurso;
    const busca = comFalhasDe(this, 'consultarFoto', async () => {
      const foto = (await this.caixa.fetchByKey(chave))?.imagem ?? (await this.#baixarFoto(url, chave));
      this.#fotosProntas.set(chave, foto);
      return foto;
    }).finally(() => this.#buscasDeFotos.delete(chave));
    this.#buscasDeFotos.set(chave, busca);
    return busca;
  }

  async #baixarFoto(url: string, chave: string): Promise<Uint8Array> {
    const original = await this.rede.baixar(url);
    const foto = original && (await imagens.tratar(original, TRATAMENTO));
    if (!foto) throw new GeneralException('A resposta não é uma foto');
    await this.caixa.put(new ImagemEmCache({ url: chave, imagem: foto }));
    return foto;
  }
}

/** Its own, beside that of the whole picture, which others may keep under the plain address. */
const chaveDaFoto = (url: string): string => `foto/${chaveDeCacheDaFoto(url) ?? url}`;
