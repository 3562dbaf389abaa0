import { View } from 'react-native';

/** Only browsers need rows of our own, for the order of reading. */
export const CelulaDaLista = View;
