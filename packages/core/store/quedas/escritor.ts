import { writeSync } from 'node:fs';
import { abrir, operacoes } from './operacoes';

/** Writes to a box again and again, and reports each write, until the process is killed. */
async function escrever([pasta = '', semente, cifrada]: readonly string[]): Promise<void> {
  const { store } = abrir(pasta, cifrada === 'true');
  for (const { tipo, itens } of operacoes(Number(semente))) {
    const [item] = itens;
    if (tipo === 'add' || tipo === 'save') await store[tipo](itens);
    else if (item) await (tipo === 'put' ? store.put(item) : store.deleteItem(item));
    writeSync(1, '.');
  }
}

void escrever(process.argv.slice(2));
