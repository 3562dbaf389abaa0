import { doLogin } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { ImagemEmCacheStore } from '#/core/store/caixas';
import type { LocalStore } from '#/core/store/LocalStore';
import { ImagemEmCache } from '#/models/app';
import { ImagensDataSource } from './ImagensDataSource';

/** Pictures from the network, kept on the device by their addresses. */
export class ImagemEmCacheRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'core',
    texto: 'Erro no tratamento de erros em Imagem Em Cache Repository',
  };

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
}
