import { AFTER_FIRST_UNLOCK, deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store';
import type { ArmazenamentoSeguro } from './armazenamentoSeguro.tipos';
import { naBorda } from './borda';

/**
 * All operations take the same options, or they would see different entries. The secrets can be read while the phone is
 * locked: a push message may start the app then.
 */
const OPCOES = { keychainAccessible: AFTER_FIRST_UNLOCK };

export const armazenamentoSeguro: ArmazenamentoSeguro = {
  ler: (nome) => naBorda(async () => (await getItemAsync(nome, OPCOES)) ?? undefined),
  gravar: (nome, valor) => naBorda(() => setItemAsync(nome, valor, OPCOES)),
  apagar: (nome) => naBorda(() => deleteItemAsync(nome, OPCOES)),
};
