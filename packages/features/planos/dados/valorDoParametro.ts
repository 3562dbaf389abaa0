import type { Empresa } from '#/models/empresas';

/** What a company has set under a name, in any letter case. It may be of any kind. */
export function valorDoParametro({ parametros }: Empresa, chave: string): unknown {
  const procurada = chave.toLowerCase();
  return Object.entries(parametros).find(([nome]) => nome.toLowerCase() === procurada)?.[1];
}

/** Whether a company has switched something on, however it wrote that down. */
export function parametroDaEmpresaAtivo(empresa: Empresa, chave: string): boolean {
  const valor = valorDoParametro(empresa, chave);
  return valor === 1 || String(valor).toLowerCase() === 'true';
}
