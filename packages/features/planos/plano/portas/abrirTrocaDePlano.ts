import { translate } from '#/core/i18n/traducoes';
import type { Despesa } from '#/models/despesas';
import { abrirRota } from '#/ui/navegacao';

/** Lets people put an expense into another plan. One that its plan refused is not on the web pages yet. */
export const abrirTrocaDePlano = async ({ id, idPlano }: Despesa): Promise<void> => {
  const pagina = id && idPlano ? `plano/${idPlano}/despesa/${id}` : 'despesa/new';
  await abrirRota('/webview', { url: `expense.1/#/${pagina}`, titulo: translate('trocar_plano') });
};
