import { translate } from '#/core/i18n/traducoes';
import type { CorridaDeTaxi } from '#/models/corridas';
import { exibirBottomSheet } from '#/ui/dialogos/exibirBottomSheet';
import { DetalhesDaCorrida } from './DetalhesDaCorrida';

export const abrirDetalhesDaCorrida = (corrida: CorridaDeTaxi): void =>
  void exibirBottomSheet(<DetalhesDaCorrida corrida={corrida} />, {
    titulo: translate('detalhes_da_corrida'),
  });
