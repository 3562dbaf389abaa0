import type { ViewStyle } from 'react-native';

/**
 * Nothing to do on phones: screen readers follow the screen there. Only browsers have an order of their
 * own, also for the Tab key.
 */
export const comOrdemDeLeitura: ViewStyle = {};
export const lidoEm = (_posicao: number): ViewStyle => comOrdemDeLeitura;
