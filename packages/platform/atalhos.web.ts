import type { Atalhos } from './atalhos.tipos';

/** Browsers have no shortcuts. Instead, an address that ends in "?atalho=chats" opens the app as the shortcut would. */
let doLancamento = new URLSearchParams(globalThis.location?.search).get('atalho');

export const atalhos: Atalhos = {
  async instalar() {},

  ouvir(ouvinte) {
    const lancamento = doLancamento;
    doLancamento = null;
    if (lancamento) ouvinte(lancamento);
    return () => {};
  },
};
