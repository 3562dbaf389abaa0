/*
 * Opens the system's sheet with expo-sharing; failures come out as exceptions of the app.
 */
import { shareAsync } from 'expo-sharing';
import { naBorda } from './borda';
import type { Compartilhamento } from './compartilhamento.tipos';

export const compartilhamento: Compartilhamento = {
  compartilhar: ({ uri, tipo }) => naBorda(() => shareAsync(uri, { mimeType: tipo })),
};
