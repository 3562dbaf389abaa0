import { depurar } from '#/base/depurar';
import { VersaoDoStorage } from '#/models/app';
import type { Armazem } from './Armazem';
import { VersaoStore } from './caixas';

const VERSAO = '90';
/** Boxes of earlier versions that this version can't read. They are deleted at its first start. */
const resetBoxList: readonly string[] = [];

/** Call this at the start. If it fails, nothing is deleted, and the next start tries again. */
export async function checkStorageVersion(armazem: Armazem): Promise<void> {
  const store = new VersaoStore(armazem);
  try {
    if ((await store.fetch())?.versao === VERSAO) return;
    await armazem.deleteBoxes(resetBoxList);
    await store.put(new VersaoDoStorage({ versao: VERSAO }));
  } catch (erro) {
    depurar(`A versão do armazenamento não pôde ser conferida: ${erro}`);
  }
}
