import type { PlanoEvent } from '#/features/planos/plano/PlanoBloc';
import { abrirRota } from '#/ui/navegacao';

interface PaginaDoPlano {
  readonly idPlano: number;
  /** Behind the plan's own address: "edit", "despesa/new". */
  readonly pagina: string;
  readonly titulo: string;
  readonly enviar: (evento: PlanoEvent) => void;
}

/** Opens a page of the web application that changes the plan, which is fetched again when people come back. */
export async function abrirPaginaDoPlano({ idPlano, pagina, titulo, enviar }: PaginaDoPlano): Promise<void> {
  enviar({ tipo: 'PausarSincronizacaoDoPlanoEvent' });
  await abrirRota('/webview', { url: `expense.1/#/plano/${idPlano}/${pagina}`, titulo });
  enviar({ tipo: 'RetomarSincronizacaoDoPlanoEvent' });
}
