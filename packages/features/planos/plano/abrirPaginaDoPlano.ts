import { abrirRota } from '#/ui/navegacao';
import type { PlanoEvent } from './PlanoBloc';

interface PaginaDoPlano {
  readonly idPlano: number;
  /** Behind the plan's own address: "edit", "despesa/new". */
  readonly pagina: string;
  readonly titulo: string;
  /** Of the plan's bloc, where one shows the plan. */
  readonly enviar?: ((evento: PlanoEvent) => void) | undefined;
}

/** Opens a page of the web application that changes the plan, which is fetched again when people come back. */
export async function abrirPaginaDoPlano({ idPlano, pagina, titulo, enviar }: PaginaDoPlano): Promise<void> {
  enviar?.({ caso: 'PausarSincronizacaoDoPlanoEvent' });
  await abrirRota('/webview', { url: `expense.1/#/plano/${idPlano}/${pagina}`, titulo });
  enviar?.({ caso: 'RetomarSincronizacaoDoPlanoEvent' });
}
