/*
 * Wraps an icon in a round pressable area and fades it while pressed or disabled. Other press and
 * accessibility props go straight to `Pressable`.
 */
import { Pressable, type PressableProps, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { AppPalette } from '#/ui/paleta';
import type { icone } from './icone';

interface BotaoDeIconeProps extends Omit<PressableProps, 'children' | 'style'> {
  readonly icon: ReturnType<typeof icone>;
  /**
   * Changes only the icon. The touch area stays 44 wide unless `style` changes it.
   */
  readonly size?: number;
  readonly iconColor?: string;
  readonly style?: StyleProp<ViewStyle>;
}

/** A button with only an icon, large enough for a thumb. Its `accessibilityLabel` says what it does. */
export const BotaoDeIcone = ({
  icon,
  size = 24,
  iconColor = AppPalette.preto87,
  style,
  ...props
}: BotaoDeIconeProps) => (
  <Pressable
    role="button"
    {...props}
    style={({ pressed }) => [
      estilos.botao,
      style,
      pressed && estilos.tocado,
      props.disabled && estilos.desabilitado,
    ]}
  >
    {icon({ size, color: iconColor })}
  </Pressable>
);

/**
 * With its margin the button takes up 44 + 2 * 2 = 48. A negative margin from `style` shrinks that
 * space but not the touch area.
 */
const estilos = StyleSheet.create({
  botao: {
    width: 44,
    height: 44,
    margin: 2,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
  },
  tocado: { opacity: 0.5 },
  desabilitado: { opacity: 0.32 },
});
