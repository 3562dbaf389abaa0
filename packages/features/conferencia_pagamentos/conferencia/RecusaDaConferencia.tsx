import { useEstado } from '#/base/react';
import { FalhaDoFormulario } from '#/ui/formularios/FalhaDoFormulario';
import { type ConferenciaItensBloc, textoDaRecusa } from './ConferenciaItensBloc';

/** Says why the last decision wasn't accepted, until there is another one. */
export function RecusaDaConferencia({ bloc }: { readonly bloc: ConferenciaItensBloc }) {
  const [{ recusa }] = useEstado(bloc);
  return recusa ? <FalhaDoFormulario texto={textoDaRecusa(recusa)} /> : null;
}
