import type { Escopo } from '#/base/Escopo';
import { ApiClient } from '#/core/http/ApiClient';
import { Armazem } from '#/core/store/Armazem';
import { ImagemEmCacheStore } from '#/core/store/caixas';
import { FotoUsuarioRepository } from './FotoUsuarioRepository';
import { ImagemEmCacheRepository } from './ImagemEmCacheRepository';
import { ImagensDataSource } from './ImagensDataSource';

/** What the parts that show pictures from the network need. */
export const proverImagens = (escopo: Escopo): Escopo =>
  escopo
    .prover(ImagensDataSource, (ler) => new ImagensDataSource(ler(ApiClient)))
    .prover(
      ImagemEmCacheRepository,
      (ler) => new ImagemEmCacheRepository(ler(ImagensDataSource), new ImagemEmCacheStore(ler(Armazem))),
    )
    .prover(
      FotoUsuarioRepository,
      (ler) => new FotoUsuarioRepository(ler(ImagensDataSource), new ImagemEmCacheStore(ler(Armazem))),
    );
