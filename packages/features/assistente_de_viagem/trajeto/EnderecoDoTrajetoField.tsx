/*
 * Shows one address with a help button, which opens an explanation below it. The flag `comAjuda`
 * drives everything: the text and its announcement are derived from it, and an effect starts the
 * timer that clears it. A second tap closes the help sooner.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { BotaoDeIcone } from '#/ui/componentes/BotaoDeIcone';
import { Dado } from '#/ui/componentes/Dado';
import { icone } from '#/ui/componentes/icone';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { useAnuncio } from '#/ui/useAnuncio';

/** Milliseconds that the explanation stays: long enough to read it. */
const DURACAO_DA_AJUDA = 12_000;

interface EnderecoDoTrajetoFieldProps {
  readonly ponta: 'origem' | 'destino';
  readonly endereco: string | undefined;
}

/**
 * The start or the end of the way between home and airport. A tap on its icon explains where the address comes from.
 */
export function EnderecoDoTrajetoField({ ponta, endereco }: EnderecoDoTrajetoFieldProps) {
  const [comAjuda, mostrar] = useState(false);
  // The end is part of the key, as in `tooltip_endereco_origem`. While the help is closed this is
  // undefined, and so is what `useAnuncio` gets.
  const ajuda = comAjuda ? translate(`tooltip_endereco_${ponta}`) : undefined;
  useAnuncio(ajuda);
  useEffect(() => {
    if (!comAjuda) return;
    const relogio = setTimeout(() => mostrar(false), DURACAO_DA_AJUDA);
    // Stops the timer when the help closes or the field goes. Otherwise, help opened at 0 s,
    // closed at 5 s and opened again at 6 s would vanish at 12 s instead of 18 s.
    return () => clearTimeout(relogio);
  }, [comAjuda]);
  // Must come after the hooks: the address can arrive in a later render, and React needs the same
  // hooks in both.
  if (!endereco) return null;
  return (
    <View>
      <View style={estilos.linha}>
        <View style={estilos.endereco}>
          <Dado icone={ponta === 'origem' ? 'trip-origin' : 'place'} rotulo={ponta} valor={endereco} />
        </View>
        <BotaoDeIcone
          icon={icone('help-outline')}
          size={20}
          iconColor={AppPalette.textoCinza}
          accessibilityLabel={`${translate('ajuda')}: ${translate(ponta)}`}
          onPress={() => mostrar(!comAjuda)}
        />
      </View>
      {ajuda && (
        <Text role="status" style={estilos.ajuda}>
          {ajuda}
        </Text>
      )}
    </View>
  );
}

const estilos = StyleSheet.create({
  linha: { flexDirection: 'row', alignItems: 'center' },
  endereco: { flex: 1 },
  ajuda: { ...estilosDeTexto.bodyMedium, lineHeight: 18, marginLeft: 40, color: AppPalette.textoCinza },
});
