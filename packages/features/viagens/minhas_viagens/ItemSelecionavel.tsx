import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { icone } from '#/ui/componentes/icone';
import { AppPalette, usePaleta } from '#/ui/paleta';

interface ItemSelecionavelProps {
  readonly titulo: string;
  /** Whether the entry is selected; undefined while people can't select any. */
  readonly selecionado: boolean | undefined;
  readonly aoSelecionar: () => void;
  /** The entry's card. */
  readonly children: ReactNode;
}

/** An entry in the list of trips. While people select trips for a plan, it has a checkbox. */
export function ItemSelecionavel({ titulo, selecionado, aoSelecionar, children }: ItemSelecionavelProps) {
  const { primaria } = usePaleta();
  if (selecionado === undefined) return children;
  return (
    <View style={estilos.linha}>
      <Pressable
        role="checkbox"
        aria-checked={selecionado}
        aria-label={`${translate('vincular_a_plano')}: ${titulo}`}
        onPress={aoSelecionar}
        style={estilos.caixa}
      >
        {icone(selecionado ? 'check-box' : 'check-box-outline-blank')({
          size: 24,
          color: selecionado ? primaria : AppPalette.textoCinza,
        })}
      </Pressable>
      <View style={estilos.cartao}>{children}</View>
    </View>
  );
}

const estilos = StyleSheet.create({
  linha: { flexDirection: 'row', alignItems: 'center' },
  // The box takes up the card's margin.
  caixa: { width: 44, height: 48, marginLeft: -12, alignItems: 'center', justifyContent: 'center' },
  cartao: { flex: 1 },
});
