import { AFTER_FIRST_UNLOCK, deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store';
import type { ArmazenamentoSeguro } from './armazenamentoSeguro.tipos';
import { naBorda } from './borda';

/**
 * The same for every operation, so that all of them see the same entries. Messages can wake the app while
 * the phone is locked: it needs its secrets then too.
 */
const OPCOES = { keychainAccessible: AFTER_FIRST_UNLOCK };

export const armazenamentoSeguro: ArmazenamentoSeguro = {
  ler: (nome) => naBorda(async () => (await getItemAsync(nome, OPCOES)) ?? undefined),
  gravar: (nome, valor) => naBorda(() => setItemAsync(nome, valor, OPCOES)),
  apagar: (nome) => naBorda(() => deleteItemAsync(nome, OPCOES)),
};
