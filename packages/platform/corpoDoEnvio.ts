import { randomUUID } from 'expo-crypto';
import { temporarios } from './arquivos';
import type { ComCorpo } from './corpoDoEnvio.tipos';

/** The library would make a text of the bytes, and the app stand still meanwhile. A file it leaves to the system. */
export const comCorpo: ComCorpo = async (corpo, enviar) => {
  if (typeof corpo === 'string') return enviar(corpo);
  const nome = randomUUID();
  try {
    await temporarios.gravar(nome, corpo);
  } catch {
    // On a full disk it leaves all the same, and may make room.
    return enviar(corpo);
  }
  try {
    const arquivo: unknown = { uri: await temporarios.uri(nome) };
    return await enviar(arquivo as XMLHttpRequestBodyInit);
  } finally {
    await temporarios.apagar(nome);
  }
};
