/*
 * Draws filled Font Awesome icons by handing the font file and an icon's character code to
 * `useIcone`.
 */
import arquivo from '@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/FontAwesome6_Solid.ttf';
import { type IconeProps, useIcone } from './useIcone';

export const fonteAwesome = { 'FontAwesome6Free-Solid': arquivo };

/** The characters of the icons that the app uses. */
export const caracteres = {
  'bell-concierge': 0xf562,
  bus: 0xf207,
  car: 0xf1b9,
  'car-on': 0xe4dd,
  check: 0xf00c,
  crown: 0xf521,
  'dollar-sign': 0x24,
  exclamation: 0x21,
  list: 0xf03a,
  'list-check': 0xf0ae,
  plane: 0xf072,
  qrcode: 0xf029,
  road: 0xf018,
  'shield-halved': 0xf3ed,
  taxi: 0xf1ba,
  trophy: 0xf091,
} as const;

/**
 * `name` accepts only the keys of `caracteres`, so a new icon needs its code there first. It calls
 * a hook, so render it as a component.
 */
export const FontAwesome = ({ name, ...props }: IconeProps<keyof typeof caracteres>) =>
  useIcone(fonteAwesome, caracteres[name], props);
