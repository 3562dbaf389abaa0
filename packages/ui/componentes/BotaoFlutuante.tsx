/*
 * Enlarges the icon button to 56, fills it with the primary colour and adds a shadow. Callers
 * can't pass `style`, so whatever surrounds it has to set its position.
 */
import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';
import { usePaleta } from '#/ui/paleta';
import { BotaoDeIcone } from './BotaoDeIcone';

/** The round button that floats over a screen. */
export function BotaoFlutuante(props: Omit<ComponentProps<typeof BotaoDeIcone>, 'iconColor' | 'style'>) {
  const { primaria, sobrePrimaria } = usePaleta();
  return (
    <BotaoDeIcone
      {...props}
      iconColor={sobrePrimaria}
      style={[estilos.botao, { backgroundColor: primaria }]}
    />
  );
}

/**
 * The radius is half the width, which keeps it a circle.
 */
const estilos = StyleSheet.create({
  botao: {
    width: 56,
    height: 56,
    margin: 0,
    borderRadius: 28,
    boxShadow: '0 5px 6px rgba(0, 0, 0, 0.24)',
  },
});
