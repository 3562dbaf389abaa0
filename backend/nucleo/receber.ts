/*
 * Turns a request into the plain record that routes read and tests inspect, with the body parsed
 * according to its content type.
 */
import type { HonoRequest } from 'hono';
import type { RequisicaoRecebida } from './interruptores';

function lerTexto(texto: string, tipo: string): unknown {
  if (!tipo.includes('json')) return texto;
  try {
    return JSON.parse(texto);
  } catch {
    // Broken or empty JSON doesn't fail here; `corpo` later refuses the undefined body with a 400.
    return undefined;
  }
}

/** Reads the whole request before it is carried out. */
export async function receber(req: HonoRequest): Promise<RequisicaoRecebida> {
  const headers = req.header();
  const tipo = headers['content-type'] ?? '';
  const { method, path } = req;
  // If a key is repeated, its last value wins.
  const query = Object.fromEntries(new URL(req.url).searchParams);
  const requisicao = { method, path, query, headers };

  if (tipo.startsWith('multipart/')) {
    const campos = Object.entries(await req.parseBody()).map(([nome, valor]) => [
      nome,
      valor instanceof File ? { name: valor.name, type: valor.type, size: valor.size } : valor,
    ]);
    return { ...requisicao, body: Object.fromEntries(campos), text: '' };
  }
  const text = await req.text();
  return { ...requisicao, body: lerTexto(text, tipo), text };
}
