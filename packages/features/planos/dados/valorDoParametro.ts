import type { Empresa } from '#/models/empresas';

/** What a company has set under a name, in any letter case. It may be of any kind. */
export function valorDoParametro({ parametros }: Empresa, chave: string): unknown {
  const procurada = chave.toLowerCase();
  return Object.entries(parametros).find(([nome]) => nome.toLowerCase() === procurada)?.[1];
}
