/*
 * Draws an icon and a label side by side as one pressable row, with a thin line on top that sets
 * it off from what is above. Icon and label share the palette's main colour, which comes from a
 * hook and so is added while rendering.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { icone, type NomeDoIcone } from '#/ui/componentes/icone';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';

interface AcaoDoCartaoProps {
  readonly nome: NomeDoIcone;
  /**
   * The visible text. It is also what screen readers say when `descricao` is left out.
   */
  readonly rotulo: string;
  /** Tells it from the same action under other cards, for screen readers. */
  readonly descricao?: string | undefined;
  readonly aoTocar: () => void;
}

/** What can be done with a card, right under it: its `rodape`. */
export function AcaoDoCartao({ nome, rotulo, descricao = rotulo, aoTocar }: AcaoDoCartaoProps) {
  const { primaria } = usePaleta();
  return (
    <Pressable
      role="button"
      aria-label={descricao}
      onPress={aoTocar}
      style={({ pressed }) => [estilos.botao, pressed && estilos.tocado]}
    >
      {icone(nome)({ size: 20, color: primaria })}
      <Text style={[estilos.texto, { color: primaria }]}>{rotulo}</Text>
    </Pressable>
  );
}

/**
 * The height is a minimum, so larger letters make the row grow.
 */
const estilos = StyleSheet.create({
  botao: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    minHeight: 44,
    borderTopWidth: 1,
    borderColor: AppPalette.preto12,
  },
  tocado: { backgroundColor: AppPalette.preto12 },
  texto: { ...estilosDeTexto.titleMedium, ...fonte(500) },
});
