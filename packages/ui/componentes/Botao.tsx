/*
 * Draws a pressable row with a spinner or icon followed by a label. The mode, the disabled state
 * and the colours passed in are first reduced to one text colour and one icon size, which the
 * spinner, the icon and the label then share as far as `labelStyle` doesn't override them.
 */
import type { ReactElement } from 'react';
import {
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import { fonte } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { sombra } from '#/ui/sombra';
import { IndicadorDeCarregamento } from './IndicadorDeCarregamento';
import { icone, type NomeDoIcone } from './icone';

interface BotaoProps extends Omit<PressableProps, 'children' | 'style' | 'disabled'> {
  readonly children: string;
  /** `contained` is the most prominent kind. */
  readonly mode?: 'text' | 'outlined' | 'contained';
  /**
   * Either an icon's name or a function that draws one with the size and colour the button has
   * worked out.
   */
  readonly icon?: NomeDoIcone | ((props: { readonly size: number; readonly color: string }) => ReactElement);
  /** Shows a spinner in place of the icon while the action runs. */
  readonly loading?: boolean;
  readonly disabled?: boolean;
  readonly textColor?: string;
  /**
   * Fills the button only in `contained` mode and while it is enabled.
   */
  readonly buttonColor?: string;
  readonly maxFontSizeMultiplier?: number;
  readonly style?: StyleProp<ViewStyle>;
  /**
   * Goes to the same view as `style`, which comes later and wins where both set a property.
   */
  readonly contentStyle?: StyleProp<ViewStyle>;
  /**
   * May be `false`, so that callers can write a condition in place.
   */
  readonly labelStyle?: StyleProp<TextStyle> | false;
}

/** A button. It consists of few views because each card in a list has two or three. */
export function Botao({
  children,
  mode = 'text',
  icon,
  loading = false,
  disabled = false,
  textColor,
  buttonColor,
  maxFontSizeMultiplier,
  style,
  contentStyle,
  labelStyle,
  ...props
}: BotaoProps) {
  const { primaria, sobrePrimaria, cinza, preto12, textoCinza } = usePaleta();
  const elevado = mode === 'contained';
  // Being disabled wins over `textColor`, so a caller's colour can't make the button look active.
  const cor = disabled ? textoCinza : (textColor ?? (elevado ? sobrePrimaria : primaria));
  // The icon follows the label's letters: an outlined button gets 14, but 16 if `labelStyle` sets
  // `fontSize` to 16. A `labelStyle` of `false` or nothing flattens to no style, hence the empty
  // object.
  const { fontSize: size = elevado ? 16 : 14 } = StyleSheet.flatten(labelStyle || undefined) ?? {};
  // From here on a name and a function are handled alike.
  const sinal = typeof icon === 'string' ? icone(icon) : icon;
  return (
    <Pressable
      role="button"
      {...props}
      disabled={disabled}
      style={({ pressed }) => [
        estilos.botao,
        mode === 'outlined' && [estilos.contornado, { borderColor: disabled ? cinza : primaria }],
        elevado && { backgroundColor: disabled ? preto12 : (buttonColor ?? primaria) },
        elevado && !disabled && estilos.elevado,
        contentStyle,
        style,
        pressed && estilos.tocado,
      ]}
    >
      {loading ? <IndicadorDeCarregamento cor={cor} tamanho={size} /> : sinal?.({ size, color: cor })}
      <Text
        {...(maxFontSizeMultiplier !== undefined && { maxFontSizeMultiplier })}
        style={[estilos.texto, elevado && estilos.textoElevado, { color: cor }, labelStyle]}
      >
        {children}
      </Text>
    </Pressable>
  );
}

/**
 * The letter sizes 14 and 16 are also the default icon sizes in `Botao`, so change them together.
 */
const estilos = StyleSheet.create({
  botao: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    minWidth: 64,
    // High enough to be hit with a thumb.
    minHeight: 44,
    paddingVertical: 9,
    paddingHorizontal: 16,
    borderRadius: 10,
  },
  // On white its letters can be read, whatever the colour of the card below.
  contornado: { borderWidth: 1, borderRadius: 8, backgroundColor: AppPalette.branco },
  elevado: { boxShadow: sombra(2, 2, 0.24) },
  tocado: { opacity: 0.7 },
  texto: { ...fonte(500), flexShrink: 1, fontSize: 14, letterSpacing: 0.2, textAlign: 'center' },
  textoElevado: { ...fonte(700), fontSize: 16 },
});
