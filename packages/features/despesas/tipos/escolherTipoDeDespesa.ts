import { translate } from '#/core/i18n/traducoes';
import type { TipoDeItemDePlano } from '#/models/politicas';
import { escolherPesquisando } from '#/ui/dialogos/escolherPesquisando';
import { formatarValorComMoeda } from '#/ui/formatadores';
import type { TipoDeItemDePlanoBloc } from './TipoDeItemDePlanoBloc';

/** Lets people choose a type of expense. Gives nothing if they close the list. */
export const escolherTipoDeDespesa = (
  { lugares }: TipoDeItemDePlanoBloc,
  atual?: TipoDeItemDePlano,
): Promise<TipoDeItemDePlano | undefined> =>
  escolherPesquisando({
    titulo: translate('selecione_tipo_de_despesa'),
    lugares,
    chave: ({ id }) => id,
    textoDe: ({ nome }) => nome,
    detalheDe: ({ valorUnitario, unidade }) =>
      valorUnitario !== undefined && unidade
        ? `${formatarValorComMoeda(valorUnitario, '')} ${translate('por')} ${unidade}`
        : undefined,
    atual: atual?.id,
  });
