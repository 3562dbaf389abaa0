import { temporarios } from './arquivos';

/** What people have shared is of no more use, and may be private. What can't be deleted now goes with the next start. */
export async function esvaziarTemporarios(): Promise<void> {
  const nomes = await temporarios.listar().catch(() => []);
  await Promise.allSettled(nomes.map((nome) => temporarios.apagar(nome)));
}
