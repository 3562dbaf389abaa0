import type { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { abrirRota } from '#/ui/navegacao';

interface PaginaDoPlano {
  readonly idPlano: number;
  /** The part of the address after the plan's own one, such as "edit" or "despesa/new". */
  readonly pagina: string;
  readonly titulo: string;
}

/** Opens a web page that changes the plan. The plans are fetched again when people come back. */
export async function abrirPaginaDoPlano(
  planos: PlanoRepository,
  { idPlano, pagina, titulo }: PaginaDoPlano,
): Promise<void> {
  planos.pausarSincronizacaoDosPlanos();
  await abrirRota('/webview', { url: `expense.1/#/plano/${idPlano}/${pagina}`, titulo });
  planos.retomarSincronizacaoDosPlanos();
}
