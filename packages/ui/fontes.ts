import MaterialIcons from '@expo/vector-icons/MaterialIcons';
import { Montserrat_300Light } from '@expo-google-fonts/montserrat/300Light';
import { Montserrat_400Regular } from '@expo-google-fonts/montserrat/400Regular';
import { Montserrat_500Medium } from '@expo-google-fonts/montserrat/500Medium';
import { Montserrat_700Bold } from '@expo-google-fonts/montserrat/700Bold';
import type { TextStyle } from 'react-native';
import { FontAwesome } from './icones/FontAwesome';

/** The start-up waits for these: without them every text would jump once they arrive. */
export const fontesDeTexto = {
  Montserrat_300Light,
  Montserrat_400Regular,
  Montserrat_500Medium,
  Montserrat_700Bold,
};

/** Worth loading early, but nobody needs to wait: an icon appears by itself when its font is there. */
export const fontesDeIcones: Readonly<Record<string, string | number>> = {
  ...MaterialIcons.font,
  ...FontAwesome.font,
};

const FAMILIAS = {
  300: 'Montserrat_300Light',
  400: 'Montserrat_400Regular',
  500: 'Montserrat_500Medium',
  700: 'Montserrat_700Bold',
} as const satisfies Record<number, keyof typeof fontesDeTexto>;

/**
 * Each weight is a family of its own. A style that also gave a `fontWeight` would make phones thicken
 * the letters a second time.
 */
export const fonte = (peso: keyof typeof FAMILIAS): { readonly fontFamily: string } => ({
  fontFamily: FAMILIAS[peso],
});

/** Where no colour is given, a text takes that of its surroundings. */
export const estilosDeTexto = {
  displayLarge: { ...fonte(300), fontSize: 82, letterSpacing: -1.5, color: '#000000' },
  displayMedium: { ...fonte(300), fontSize: 51, letterSpacing: -0.5 },
  displaySmall: { ...fonte(400), fontSize: 41 },
  headlineMedium: { ...fonte(400), fontSize: 29, letterSpacing: 0.25, color: '#2B2B2B' },
  headlineSmall: { ...fonte(400), fontSize: 21 },
  titleLarge: { ...fonte(500), fontSize: 17, letterSpacing: 0.15 },
  titleMedium: { ...fonte(400), fontSize: 14, letterSpacing: 0.15 },
  titleSmall: { ...fonte(500), fontSize: 12, letterSpacing: 0.1 },
  bodyLarge: { ...fonte(400), fontSize: 14, letterSpacing: 0.5 },
  bodyMedium: { ...fonte(400), fontSize: 12, letterSpacing: 0.25 },
  bodySmall: { ...fonte(400), fontSize: 10, letterSpacing: 0.4 },
  labelLarge: { ...fonte(500), fontSize: 12, letterSpacing: 1.25 },
  labelSmall: { ...fonte(400), fontSize: 9, letterSpacing: 1.5 },
  /** Of every field, whether people type in it or choose. */
  campo: { ...fonte(400), fontSize: 16 },
  rotuloDoCampo: { ...fonte(400), fontSize: 12 },
} as const satisfies Record<string, TextStyle>;
