import type { StyleProp, ViewStyle } from 'react-native';
import { EtiquetaColorida } from './EtiquetaColorida';
import { corDoStatus, textoDoStatus } from './status';

interface StatusChipProps {
  /** The back-end's word. */
  readonly status: string;
  readonly estilo?: StyleProp<ViewStyle>;
}

export const StatusChip = ({ status, estilo }: StatusChipProps) => (
  <EtiquetaColorida texto={textoDoStatus(status)} cor={corDoStatus(status)} estilo={estilo} />
);
