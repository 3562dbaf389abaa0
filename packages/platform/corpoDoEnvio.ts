import { randomUUID } from 'expo-crypto';
import { temporarios } from './arquivos';
import type { ComCorpo } from './corpoDoEnvio.tipos';

/**
 * Sends bytes from a temporary file, which the system reads by itself. React Native would turn bytes into a text, and
 * the app would stand still meanwhile.
 */
export const comCorpo: ComCorpo = async (corpo, enviar) => {
  if (typeof corpo === 'string') return enviar(corpo);
  const nome = randomUUID();
  try {
    await temporarios.gravar(nome, corpo);
  } catch {
    // On a full disk send the bytes themselves: once a photo is sent, it may be deleted and make room.
    return enviar(corpo);
  }
  try {
    const arquivo: unknown = { uri: await temporarios.uri(nome) };
    return await enviar(arquivo as XMLHttpRequestBodyInit);
  } finally {
    // The next start deletes what is left. It is no reason to call an upload failed.
    await temporarios.apagar(nome).catch(() => undefined);
  }
};
