import { umMomento } from '#/base/aosPoucos';
import { depurar } from '#/base/depurar';
import { doLogin } from '#/base/Escopo';
import { comFalhasDe, GeneralException, type NomesDasFalhas } from '#/base/falhas';
import { iguais } from '#/base/igualdade';
import { ImagemEmCacheStore } from '#/core/store/caixas';
import type { LocalStore } from '#/core/store/LocalStore';
import { ImagemEmCache } from '#/models/app';
import { imagens } from '#/platform/imagens';
import { ImagensDataSource } from './ImagensDataSource';
import { chaveDeCacheDaFoto } from './pessoa';

/**
 * Photos are made smaller before they are stored: phones take photos of many megabytes, and this is enough for the
 * largest avatar, on the profile.
 */
const TRATAMENTO = { ladoMaximo: 640, qualidade: 0.85 };

/** Pictures from the network, stored on the device by their addresses. */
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

  /** The stored picture, if there is one. If it can't be read, the network still has it. */
  async consultarImagem(url: string): Promise<Uint8Array | undefined> {
    try {
      return (await this.caixa.fetchByKey(url))?.imagem;
    } catch (erro) {
      depurar(`A imagem guardada não pôde ser lida: ${erro}`);
      return undefined;
    }
  }

  /** Fetches the picture and stores it. If the answer isn't a picture, the stored one stays. */
  baixarImagem(url: string): Promise<Uint8Array | undefined> {
    return comFalhasDe(this, 'baixarImagem', async () => {
      const imagem = await this.rede.baixar(url);
      const guardada = await this.consultarImagem(url);
      if (!imagem || iguais(imagem, guardada)) return guardada;
      await this.guardar(url, imagem);
      return imagem;
    });
  }

  private async guardar(url: string, imagem: Uint8Array): Promise<void> {
    try {
      await this.caixa.put(new ImagemEmCache({ url, imagem }));
    } catch (erro) {
      depurar(`A imagem não pôde ser guardada: ${erro}`);
    }
  }

  /** A person's photo, at once, if it was already shown in this run of the app. */
  fotoPronta(url: string): Uint8Array | undefined {
    return this.#fotosProntas.get(chaveDaFoto(url));
  }

  /** A person's photo, made small. It is fetched only once, however many avatars show it. */
  consultarFoto(url: string): Promise<Uint8Array> {
    const chave = chaveDaFoto(url);
    const emCurso = this.#buscasDeFotos.get(chave);
    if (emCurso) return emCurso;
    const busca = comFalhasDe(this, 'consultarFoto', async () => {
      const foto = (await this.consultarImagem(chave)) ?? (await this.baixarFoto(url, chave));
      this.#fotosProntas.set(chave, foto);
      return foto;
    }).finally(() => this.#buscasDeFotos.delete(chave));
    this.#buscasDeFotos.set(chave, busca);
    return busca;
  }

  private async baixarFoto(url: string, chave: string): Promise<Uint8Array> {
    // People see the list before its photos are asked for.
    await umMomento();
    const original = await this.rede.baixar(url);
    const foto = original && (await imagens.tratar(original, TRATAMENTO));
    if (!foto) throw new GeneralException('A resposta não é uma foto');
    await this.guardar(chave, foto);
    return foto;
  }
}

/** The key of the small photo: the whole picture may be stored under the plain address. */
const chaveDaFoto = (url: string): string => `foto/${chaveDeCacheDaFoto(url) ?? url}`;
