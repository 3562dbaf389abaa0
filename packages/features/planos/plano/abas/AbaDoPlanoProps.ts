import type { PlanoEvent } from '#/features/planos/plano/PlanoBloc';
import type { PlanoAberto } from '#/features/planos/plano/PlanoState';
import type { UsuarioExpense } from '#/models/usuarios';

/** The properties of all tabs of a plan. */
export interface AbaDoPlanoProps {
  readonly estado: PlanoAberto;
  readonly enviar: (evento: PlanoEvent) => void;
  /** The logged-in user. */
  readonly usuario: UsuarioExpense;
}
