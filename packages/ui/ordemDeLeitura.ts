import type { ViewStyle } from 'react-native';

/** Phones go by what people see. Only browsers have an order of their own, for the Tab key and for screen readers. */
export const comOrdemDeLeitura: ViewStyle = {};
export const lidoEm = (_posicao: number): ViewStyle => comOrdemDeLeitura;
