/*
 * Opens the details of a ride in a bottom sheet. It uses no hook, so tap handlers can call it
 * directly, and they don't wait for a result.
 */
import { translate } from '#/core/i18n/traducoes';
import type { CorridaDeTaxi } from '#/models/corridas';
import { exibirBottomSheetGlobal } from '#/ui/dialogos/exibirBottomSheetGlobal';
import { DetalhesDaCorridaPage } from './DetalhesDaCorridaPage';

export const abrirDetalhesDaCorrida = (corrida: CorridaDeTaxi): void =>
  void exibirBottomSheetGlobal(<DetalhesDaCorridaPage corrida={corrida} />, {
    titulo: translate('detalhes_da_corrida'),
  });
