import { abrirRota } from '#/ui/navegacao';
import type { PlanoEvent } from './PlanoBloc';

interface PaginaDoPlano {
  readonly idPlano: number;
  /** The part of the address after the plan's own one, such as "edit" or "despesa/new". */
  readonly pagina: string;
  readonly titulo: string;
  /** Sends events to the plan's bloc, if the plan is on the screen. */
  readonly enviar?: ((evento: PlanoEvent) => void) | undefined;
}

/** Opens a web page that changes the plan. The plan is fetched again when people come back. */
export async function abrirPaginaDoPlano({ idPlano, pagina, titulo, enviar }: PaginaDoPlano): Promise<void> {
  enviar?.({ caso: 'PausarSincronizacaoDoPlanoEvent' });
  await abrirRota('/webview', { url: `expense.1/#/plano/${idPlano}/${pagina}`, titulo });
  enviar?.({ caso: 'RetomarSincronizacaoDoPlanoEvent' });
}
