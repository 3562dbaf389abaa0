import { isLoaded, loadAsync } from 'expo-font';
import { type ReactElement, useEffect, useState } from 'react';
import { Text, type TextProps } from 'react-native';

export interface IconeProps<N extends string> extends TextProps {
  readonly name: N;
  readonly size: number;
  readonly color?: string | undefined;
}

/** An icon font: its name and its file. */
type FonteDeIcones = Readonly<Record<string, string | number>>;

/**
 * Draws a character of an icon font. The library's own components aren't used: they bring the names of thousands of
 * icons, which every start would have to load, and draw each icon with three components.
 */
export function useIcone(
  fonte: FonteDeIcones,
  caractere: number,
  { size, color, style, ...props }: Omit<IconeProps<string>, 'name'>,
): ReactElement {
  const [fontFamily = ''] = Object.keys(fonte);
  const [pronta, definirPronta] = useState(() => isLoaded(fontFamily));
  useEffect(() => {
    if (pronta) return;
    let aqui = true;
    loadAsync(fonte).then(
      () => aqui && definirPronta(true),
      () => undefined,
    );
    return () => {
      aqui = false;
    };
  }, [pronta, fonte]);
  // Without its font, the character would be an empty box.
  if (!pronta) return <Text />;
  const daFonte = { fontFamily, fontWeight: 'normal', fontStyle: 'normal' } as const;
  return (
    <Text
      selectable={false}
      allowFontScaling={false}
      {...props}
      style={[{ fontSize: size, color }, style, daFonte]}
    >
      {String.fromCodePoint(caractere)}
    </Text>
  );
}
