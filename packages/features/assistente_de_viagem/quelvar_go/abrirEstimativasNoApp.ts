import type { Lugar } from '#/models/corridas';
import { permissoes } from '#/platform/permissoes';
import { abrirRota } from '#/ui/navegacao';
import { exibirDialogoPermissao } from '#/ui/permissoes/exibirDialogoPermissao';

/** Rides can be compared from another place than people's own, so they may go on without it. */
export async function abrirEstimativasNoApp(destino?: Lugar): Promise<void> {
  const pode =
    (await permissoes.solicitarPermissao('localizacao')) ||
    (await exibirDialogoPermissao(['localizacao'], { podeContinuar: true }));
  if (pode) void abrirRota('/quelvar_go', destino && { destino });
}
