import { translate } from '#/core/i18n/traducoes';
import { abrirRota } from '#/ui/navegacao';

/** Lets people create a plan on the product's web page; ends when they have left it. */
export async function abrirAdicionarPlano(): Promise<void> {
  await abrirRota('/webview', { url: 'expense.1/#/plano/new', titulo: translate('criar_plano') });
}
