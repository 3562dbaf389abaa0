/*
 * Shows a cross in the colour for content on the app bar and goes back one screen when pressed.
 */
import { useNavigation } from '@react-navigation/native';
import { Pressable, StyleSheet } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { icone } from '#/ui/componentes/icone';
import { usePaleta } from '#/ui/paleta';

/** The cross at the right end of an app bar. It closes the screen. */
export function BotaoFecharTela() {
  const { goBack } = useNavigation();
  const { sobrePrimaria } = usePaleta();
  return (
    <Pressable role="button" aria-label={translate('fechar')} onPress={goBack} style={estilos.area}>
      {icone('close')({ size: 24, color: sobrePrimaria })}
    </Pressable>
  );
}

/**
 * Of the 60 points, 16 are padding and 24 the cross; the 20 left of it take taps too.
 */
const estilos = StyleSheet.create({
  area: { width: 60, minHeight: 44, paddingRight: 16, alignItems: 'flex-end', justifyContent: 'center' },
});
