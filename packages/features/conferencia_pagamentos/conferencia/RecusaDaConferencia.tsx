import { useEstado } from '#/base/react';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { FalhaDoFormulario } from '#/ui/formularios/FalhaDoFormulario';
import type { ConferenciaItensBloc } from './ConferenciaItensBloc';

const TEXTOS = {
  conferir: 'falha_conferir_item',
  devolver: 'falha_devolver_item',
  conferirTodos: 'falha_conferir_todos_itens',
} as const;

/** Says why the last decision wasn't accepted, until there is another one. */
export function RecusaDaConferencia({ bloc }: { readonly bloc: ConferenciaItensBloc }) {
  const [{ recusa }] = useEstado(bloc);
  if (!recusa) return null;
  if (recusa.semResposta) return <FalhaDoFormulario texto={translate('sem_resposta')} />;
  const texto = preencherParametros(translate(TEXTOS[recusa.decisao]), [recusa.nome]);
  return <FalhaDoFormulario texto={recusa.motivo ? `${texto}: ${recusa.motivo}` : texto} />;
}
