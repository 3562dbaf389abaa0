import type { Lugar } from '#/models/corridas';
import { permissoes } from '#/platform/permissoes';
import { abrirRota } from '#/ui/navegacao';
import { exibirDialogoPermissao } from '#/ui/permissoes/exibirDialogoPermissao';

/**
 * Opens the comparison of prices. It asks for the user's position, but also works without: people
 * can choose where to start.
 */
export async function abrirEstimativasNoApp(destino?: Lugar): Promise<void> {
  const pode =
    (await permissoes.solicitarPermissao('localizacao')) ||
    (await exibirDialogoPermissao(['localizacao'], { podeContinuar: true }));
  if (pode) void abrirRota('/quelvar_go', destino && { destino });
}
