/*
 * Answers the app's calls for secrets, random numbers and ciphers with a map and Node's own
 * crypto. `start` puts the cipher factory on the engine's globals and returns the Expo modules.
 * The secrets belong to the instance, which `Phone` hands to each engine it makes, so they outlast
 * the app's end.
 */
import { createCipheriv, createDecipheriv, randomFillSync, randomUUID } from 'node:crypto';
import { createRequire } from 'node:module';
import type { Engine, Part } from './Engine';

const { version } = createRequire(import.meta.url)('nitro-core/package.json') as { readonly version: string };

interface Key {
  readonly isCipher: boolean;
  readonly cipherType: string;
  readonly cipherKey: ArrayBuffer;
  readonly iv: ArrayBuffer;
}

/** The phone's store for secrets, its random numbers, and OpenSSL. */
export class Safe implements Part {
  readonly #secrets = new Map<string, string>();

  start(engine: Engine) {
    const createCipher = ({ isCipher, cipherType, cipherKey, iv }: Key) => {
      const create = isCipher ? createCipheriv : createDecipheriv;
      const cipher = create(cipherType, Buffer.from(cipherKey), Buffer.from(iv));
      return {
        setAutoPadding: (is: boolean) => cipher.setAutoPadding(is),
        // The copy has exactly the bytes of this step, whereas a Node Buffer may be a window on a
        // larger block.
        update: (bytes: ArrayBuffer) =>
          new engine.globals.Uint8Array(cipher.update(Buffer.from(bytes))).buffer,
      };
    };
    Object.assign(engine.globals, {
      NitroModulesProxy: { version, createHybridObject: () => ({ createCipher }) },
    });
    return {
      expo: {
        ExpoSecureStore: engine.native({
          getValueWithKeyAsync: (name: string) => this.#secrets.get(name) ?? null,
          // The value comes before the name, the reverse of `Map.set`.
          setValueWithKeyAsync: (value: string, name: string) => void this.#secrets.set(name, value),
          deleteValueWithKeyAsync: (name: string) => void this.#secrets.delete(name),
        }),
        ExpoCrypto: { getRandomValues: randomFillSync, randomUUID },
      },
    };
  }
}
