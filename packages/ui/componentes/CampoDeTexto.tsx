import { type ReactNode, useState, useSyncExternalStore } from 'react';
import { type StyleProp, StyleSheet, Text, type TextStyle, useWindowDimensions, View } from 'react-native';
import { DoisLugares } from '#/platform/DoisLugares';
import { Entrada } from '#/platform/Entrada';
import type { EntradaProps } from '#/platform/Entrada.tipos';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { semContorno } from '#/ui/semContorno';
import { semTirarOFoco } from '#/ui/semTirarOFoco';

interface CampoDeTextoProps extends EntradaProps {
  /** The field's name. It stands in the empty field, and moves above the text once people type there. */
  readonly label?: string;
  readonly error?: boolean;
  readonly left?: ReactNode;
  readonly right?: ReactNode;
  /** The style of the text itself. */
  readonly contentStyle?: StyleProp<TextStyle>;
}

/** A text field with its label. Typing a letter draws nothing else anew. */
export function CampoDeTexto({
  label,
  error = false,
  editable = true,
  left,
  right,
  style,
  contentStyle,
  ...entrada
}: CampoDeTextoProps) {
  const { primaria } = usePaleta();
  const [emFoco, definirEmFoco] = useState(false);
  const { escrita, multiline = false } = entrada;
  const vazio = useSyncExternalStore(escrita.ouvirNaTela, () => escrita.ler() === '');
  const emCima = emFoco || !vazio;
  const nome = entrada['aria-label'] ?? label;
  const { fontScale } = useWindowDimensions();
  const medidas = medidasPara(Math.min(fontScale, MAIOR_LETRA));
  return (
    <View style={style}>
      <View style={[estilos.campo, medidas.campo, error && estilos.comFalha]}>
        <Entrada
          cursorColor={primaria}
          selectionColor={primaria}
          maxFontSizeMultiplier={MAIOR_LETRA}
          {...entrada}
          {...(nome !== undefined && { 'aria-label': nome })}
          // Of a filled field, Android reads the text instead of the name, and then the hint, which nobody sees.
          {...(!vazio && nome !== undefined && { placeholder: nome })}
          editable={editable}
          placeholderTextColor={vazio && (emFoco || label === undefined) ? textoCinza : 'transparent'}
          onFocus={(evento) => {
            definirEmFoco(editable);
            entrada.onFocus?.(evento);
          }}
          onBlur={(evento) => {
            definirEmFoco(false);
            entrada.onBlur?.(evento);
          }}
          style={[
            estilos.texto,
            multiline ? [estilos.paragrafo, medidas.paragrafo] : estilos.linha,
            label !== undefined && (multiline ? medidas.paragrafoSobRotulo : medidas.linhaSobRotulo),
            !editable && estilos.apagado,
            Boolean(left) && estilos.depoisDoSinal,
            Boolean(right) && estilos.antesDoSinal,
            contentStyle,
          ]}
        />
        {left && <View style={[estilos.sinal, estilos.inicio]}>{left}</View>}
        {right && (
          <View style={[estilos.sinal, estilos.fim]} {...semTirarOFoco}>
            {right}
          </View>
        )}
      </View>
      {label !== undefined && (
        <DoisLugares
          aria-hidden
          noOutro={emCima}
          outro={medidas.noAlto}
          style={[
            estilos.rotulo,
            medidas.rotulo,
            emCima && estilos.rotuloMenor,
            Boolean(left) && estilos.rotuloDepoisDoSinal,
            Boolean(right) && (emCima ? estilos.rotuloAcimaDoSinal : estilos.rotuloAntesDoSinal),
          ]}
        >
          <Text
            numberOfLines={emCima ? 1 : 2}
            maxFontSizeMultiplier={MAIOR_LETRA}
            style={[estilos.textoDoRotulo, error ? estilos.errado : emFoco && { color: primaria }]}
          >
            {label}
          </Text>
        </DoisLugares>
      )}
    </View>
  );
}

const MAIOR_LETRA = 1.5;
const LINHA = 20;
const FOLGA = 10;
const BORDA = 1;

/** The measures that depend on the size of letters which people have chosen on their phone. */
function medidasPara(letra: number) {
  const linha = LINHA * letra;
  const rotulo = 18 * letra;
  return {
    campo: { minHeight: FOLGA + rotulo + linha + FOLGA + 2 * BORDA },
    linhaSobRotulo: { paddingTop: rotulo },
    paragrafo: { minHeight: linha, marginVertical: FOLGA + rotulo / 2 },
    // Text that is scrolled up disappears below the label.
    paragrafoSobRotulo: { marginTop: FOLGA + rotulo, marginBottom: FOLGA },
    rotulo: { height: FOLGA + rotulo + linha + FOLGA },
    noAlto: [{ translateY: -11 * letra }, { scale: 0.75 }],
  } as const;
}

const { neutras, preto87, textoCinza, erro } = AppPalette;
const estilos = StyleSheet.create({
  campo: {
    borderWidth: BORDA,
    borderRadius: 20,
    borderColor: neutras.quaseBranco,
    backgroundColor: neutras.quaseBranco,
  },
  comFalha: { borderColor: erro },
  texto: {
    ...estilosDeTexto.campo,
    ...semContorno,
    // Browsers would cut a long text, or a hint, in the middle of a letter.
    ...{ textOverflow: 'ellipsis' },
    paddingHorizontal: 15,
    color: preto87,
  },
  // The field's size doesn't depend on its text. Knowing that, the browser draws only the field anew after a key.
  linha: { position: 'absolute', inset: 0, ...{ contain: 'strict' } },
  paragrafo: {
    // Makes the browser enlarge the field with its text, as phones do.
    ...{ fieldSizing: 'content' },
    lineHeight: LINHA,
    paddingVertical: 0,
  },
  apagado: { color: textoCinza },
  depoisDoSinal: { paddingLeft: 44 },
  antesDoSinal: { paddingRight: 48 },
  sinal: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    width: 24,
    alignItems: 'center',
    justifyContent: 'center',
  },
  inicio: { left: 12, pointerEvents: 'none' },
  fim: { right: 16 },
  rotulo: {
    position: 'absolute',
    top: BORDA,
    left: 16,
    maxWidth: '88%',
    justifyContent: 'center',
    transformOrigin: 'left center',
    pointerEvents: 'none',
  },
  // It is drawn smaller, so more of it fits.
  rotuloMenor: { maxWidth: '110%' },
  rotuloDepoisDoSinal: { left: 45 },
  rotuloAntesDoSinal: { right: 48 },
  // Above the text, the label is smaller, so it ends before the sign.
  rotuloAcimaDoSinal: { right: 0 },
  textoDoRotulo: { ...estilosDeTexto.campo, lineHeight: LINHA, color: textoCinza },
  errado: { color: erro },
});
