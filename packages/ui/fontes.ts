import { Montserrat_300Light } from '@expo-google-fonts/montserrat/300Light';
import { Montserrat_400Regular } from '@expo-google-fonts/montserrat/400Regular';
import { Montserrat_500Medium } from '@expo-google-fonts/montserrat/500Medium';
import { Montserrat_700Bold } from '@expo-google-fonts/montserrat/700Bold';
import type { TextStyle } from 'react-native';
import { fonteAwesome } from './icones/FontAwesome';
import { fonteMaterial } from './icones/MaterialIcons';

/** The fonts of texts. The app waits for them at start-up: otherwise all texts would jump when they arrive. */
export const fontesDeTexto = {
  Montserrat_300Light,
  Montserrat_400Regular,
  Montserrat_500Medium,
  Montserrat_700Bold,
};

/**
 * The fonts of icons. They are loaded at start-up, too, but nobody waits for them: an icon appears as
 * soon as its font is there.
 */
export const fontesDeIcones: Readonly<Record<string, string | number>> = {
  ...fonteMaterial,
  ...fonteAwesome,
};

const FAMILIAS = {
  300: 'Montserrat_300Light',
  400: 'Montserrat_400Regular',
  500: 'Montserrat_500Medium',
  700: 'Montserrat_700Bold',
} as const satisfies Record<number, keyof typeof fontesDeTexto>;

/** The font of a weight. Don't add a `fontWeight`: phones would make the letters bolder once more. */
export const fonte = (peso: keyof typeof FAMILIAS): { readonly fontFamily: string } => ({
  fontFamily: FAMILIAS[peso],
});

/** Styles of texts. Those without a colour take that of the text around them. */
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
  /** For all fields, whether people type in them or choose. */
  campo: { ...fonte(400), fontSize: 16 },
  rotuloDoCampo: { ...fonte(400), fontSize: 12 },
} as const satisfies Record<string, TextStyle>;
