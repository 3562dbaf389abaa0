import { translate } from '#/core/i18n/traducoes';
import type { PlanoEvent } from '#/features/planos/plano/PlanoBloc';
import type { Despesa } from '#/models/despesas';
import { abrirPaginaDoPlano } from './abrirPaginaDoPlano';

/** Lets people change an expense. */
export const abrirDespesa = (
  { id }: Despesa,
  idPlano: number,
  enviar?: (evento: PlanoEvent) => void,
): Promise<void> =>
  abrirPaginaDoPlano({ idPlano, pagina: `despesa/${id}`, titulo: translate('editar_despesa'), enviar });
