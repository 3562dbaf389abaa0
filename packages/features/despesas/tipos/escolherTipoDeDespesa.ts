import { translate } from '#/core/i18n/traducoes';
import type { TipoDeItemDePlano } from '#/models/politicas';
import { escolherPesquisando } from '#/ui/dialogos/escolherPesquisando';
import { formatarValorComMoeda } from '#/ui/formatadores';
import type { TipoDeItemDePlanoBloc } from './TipoDeItemDePlanoBloc';

/** "1,50 por km", for types with a price per unit. */
export const textoDoPreco = ({ valorUnitario, unidade }: TipoDeItemDePlano): string | undefined =>
  valorUnitario !== undefined && unidade
    ? `${formatarValorComMoeda(valorUnitario, '')} ${translate('por')} ${unidade}`
    : undefined;

/** Lets people choose a type of expense. Gives nothing if they close the list. */
export const escolherTipoDeDespesa = (
  { lugares }: Pick<TipoDeItemDePlanoBloc, 'lugares'>,
  atual?: TipoDeItemDePlano,
  titulo = translate('selecione_tipo_de_despesa'),
): Promise<TipoDeItemDePlano | undefined> =>
  escolherPesquisando({
    titulo,
    lugares,
    chave: ({ id }) => id,
    textoDe: ({ nome }) => nome,
    detalheDe: textoDoPreco,
    atual: atual?.id,
  });
