import type { PlanoEvent } from '#/features/planos/plano/PlanoBloc';
import type { PlanoAberto } from '#/features/planos/plano/PlanoState';
import type { UsuarioExpense } from '#/models/usuarios';

/** What every tab of a plan is given. */
export interface AbaDoPlanoProps {
  readonly estado: PlanoAberto;
  readonly enviar: (evento: PlanoEvent) => void;
  /** Who is logged in. */
  readonly usuario: UsuarioExpense;
}
