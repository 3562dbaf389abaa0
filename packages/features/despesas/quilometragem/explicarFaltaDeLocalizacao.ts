import { permissoes } from '#/platform/permissoes';
import { exibirDialogoPermissao } from '#/ui/permissoes/exibirDialogoPermissao';

/** Explains why no drive can begin: the app may not know the position, or only roughly. */
export async function explicarFaltaDeLocalizacao(): Promise<void> {
  const aproximada = await permissoes.concedida('localizacao');
  await exibirDialogoPermissao([aproximada ? 'localizacaoPrecisa' : 'localizacao']);
}
