/*
 * Bundled by openPhone.ts and added to a page, where it fills the storage through fillBoxes, which
 * also closes the Armazem.
 */
import { Armazem } from '#/core/store/Armazem';
import { criarAes } from '#/platform/aes';
import { aleatorio } from '#/platform/aleatorio';
import { armazenamentoSeguro } from '#/platform/armazenamentoSeguro';
import { documentos } from '#/platform/arquivos';
import { fillBoxes, type Seed } from './seed';

/** Runs in the browser instead of the app, and fills its storage. */
const seed = (what: Seed): Promise<void> =>
  fillBoxes(
    new Armazem({
      arquivos: documentos,
      segredos: armazenamentoSeguro,
      aleatorio,
      criarAes,
      cifradas: [],
      relatar: (_, erro) => {
        throw erro;
      },
    }),
    what,
  );

// The page calls seed from evaluated text, which finds only globals, not names inside the bundle.
Object.assign(globalThis, { seed });
