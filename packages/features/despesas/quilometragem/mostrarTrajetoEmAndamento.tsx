import { translate } from '#/core/i18n/traducoes';
import { exibirEtapas } from '#/ui/dialogos/Etapas';
import { DespesaPorKmSheet, type DespesaPorKmSheetProps } from './DespesaPorKmSheet';

/** Opens the sheet to record a drive, or the one that is being recorded. Closing the sheet doesn't end the drive. */
export const mostrarTrajetoEmAndamento = (opcoes: DespesaPorKmSheetProps = {}): Promise<void> =>
  exibirEtapas(<DespesaPorKmSheet {...opcoes} />, translate('nova_despesa_por_km_rodado'));
