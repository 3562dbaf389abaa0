import { useEffect, useState } from 'react';
import { Image, type ImageResizeMode, StyleSheet } from 'react-native';

export interface FiguraProps {
  readonly uri: string;
  /** What the picture shows, for screen readers. Without it they pass the picture over. */
  readonly rotulo?: string | undefined;
  readonly largura?: number | undefined;
  readonly altura?: number | undefined;
  readonly ajuste?: ImageResizeMode | undefined;
  readonly aoFalhar?: (() => void) | undefined;
}

/**
 * A picture of any shape. The missing one of width and height follows from the other; without both, the
 * picture is as wide as its place.
 */
export function Figura({ uri, rotulo, largura, altura, ajuste = 'contain', aoFalhar }: FiguraProps) {
  const proporcao = useProporcao(uri);
  return (
    <Image
      source={{ uri }}
      resizeMode={ajuste}
      onError={aoFalhar}
      style={[
        { width: largura ?? (altura ? undefined : '100%'), height: altura },
        estilos.figura,
        !(largura && altura) && { aspectRatio: proporcao },
      ]}
      {...(rotulo ? { role: 'img', 'aria-label': rotulo } : { 'aria-hidden': true })}
    />
  );
}

/** The picture's width divided by its height; nothing until that is known. */
function useProporcao(uri: string): number | undefined {
  const [medida, medir] = useState<{ readonly uri: string; readonly proporcao: number }>();
  useEffect(() => {
    let aberto = true;
    const guardar = (largura: number, altura: number) =>
      aberto && medir({ uri, proporcao: largura / altura });
    Image.getSize(uri, guardar, () => undefined);
    return () => {
      aberto = false;
    };
  }, [uri]);
  return medida?.proporcao;
}

const estilos = StyleSheet.create({ figura: { maxWidth: '100%', alignSelf: 'center' } });
