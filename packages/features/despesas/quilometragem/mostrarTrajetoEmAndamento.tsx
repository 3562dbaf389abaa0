import { translate } from '#/core/i18n/traducoes';
import { exibirEtapas } from '#/ui/dialogos/Etapas';
import { DespesaPorKmSheet, type DespesaPorKmSheetProps } from './DespesaPorKmSheet';

/** Lets people record a trip, or follow the one that is under way. Closing the sheet doesn't end it. */
export const mostrarTrajetoEmAndamento = (opcoes: DespesaPorKmSheetProps = {}): Promise<void> =>
  exibirEtapas(<DespesaPorKmSheet {...opcoes} />, translate('nova_despesa_por_km_rodado'));
