import { temporarios } from './arquivos';

/**
 * Deletes temporary files, such as copies that people have shared: nobody needs them any more, and they may be private.
 * A file that can't be deleted now is deleted at the next start.
 */
export async function esvaziarTemporarios(): Promise<void> {
  const nomes = await temporarios.listar().catch(() => []);
  await Promise.allSettled(nomes.map((nome) => temporarios.apagar(nome)));
}
