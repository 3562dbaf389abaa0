import { depurar } from '#/base/depurar';
import { VersaoDoStorage } from '#/models/app';
import type { Armazem } from './Armazem';
import { VersaoStore } from './caixas';

const VERSAO = '90';
/** The boxes that this version can't use as an earlier one wrote them. */
const resetBoxList: readonly string[] = [];

/** Run at the start. When it fails, nothing is touched and the next start checks again. */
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
