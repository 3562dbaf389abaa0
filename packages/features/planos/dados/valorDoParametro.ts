import type { Empresa } from '#/models/empresas';

/** The value of a company's setting. Upper and lower case in its name don't matter. It may have any type. */
export function valorDoParametro({ parametros }: Empresa, chave: string): unknown {
  const procurada = chave.toLowerCase();
  return Object.entries(parametros).find(([nome]) => nome.toLowerCase() === procurada)?.[1];
}

/** Whether a company has turned a setting on. Companies write that in different ways. */
export function parametroDaEmpresaAtivo(empresa: Empresa, chave: string): boolean {
  const valor = valorDoParametro(empresa, chave);
  return valor === 1 || String(valor).toLowerCase() === 'true';
}
