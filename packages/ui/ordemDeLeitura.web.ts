import type { ViewStyle } from 'react-native';

/**
 * The Tab key and screen readers go through the content of an element with this style by its `lidoEm`, from the lowest
 * number to the highest, wherever it stands on the screen. Content without a number has a 0.
 */
export const comOrdemDeLeitura = { readingFlow: 'source-order' } as ViewStyle;
// This is a text because React Native Web would turn a number into pixels.
export const lidoEm = (posicao: number) => ({ readingOrder: String(posicao) }) as ViewStyle;
