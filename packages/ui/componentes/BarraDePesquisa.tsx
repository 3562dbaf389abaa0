import { type ReactNode, useRef } from 'react';
import { StyleSheet, Text, type TextInput, View } from 'react-native';
import type { Escrita } from '#/base/Escrita';
import { useAoEscrever, useTexto } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { Entrada } from '#/platform/Entrada';
import { BotaoFechar } from '#/ui/cartoes/BotaoFechar';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { semContorno } from '#/ui/semContorno';
import { useAoReconectar } from '#/ui/useAoReconectar';
import { useBotaoVoltar } from '#/ui/useBotaoVoltar';
import { AcaoVoltar } from './AcaoDaBarra';
import { BarraDoApp } from './BarraDoApp';

/**
 * Whether a text is long enough to search for. Shorter ones would find nearly everything, apart from three digits,
 * which may be a plan's number.
 */
export const bastaParaPesquisar = (texto: string): boolean => /^(.{4,}|\d{3})$/s.test(texto.trim());

interface BarraDePesquisaProps {
  /** Says in the empty field what people can search for. */
  readonly dica: string;
  readonly escrita: Escrita;
  /** Called with each text to search for: an empty one while people have typed too little. */
  readonly aoPesquisar?: (texto: string) => void;
  readonly aoFechar: () => void;
  /** The text comes from a QR code: it may be shorter, and the keyboard stays closed. */
  readonly lido?: boolean;
  /** More buttons at the end of the bar. */
  readonly children?: ReactNode;
}

/** The field that replaces the app bar while people search. */
export function BarraDePesquisa({
  dica,
  escrita,
  aoPesquisar,
  aoFechar,
  lido = false,
  children,
}: BarraDePesquisaProps) {
  const { primaria } = usePaleta();
  useBotaoVoltar(true, aoFechar);
  const campo = useRef<TextInput>(null);
  const texto = useTexto(escrita);
  const pesquisar = () => {
    const novo = escrita.ler();
    // Keyboards add a space after a completed word.
    aoPesquisar?.(bastaParaPesquisar(novo) ? novo.trim() : '');
  };
  useAoEscrever(escrita, pesquisar);
  useAoReconectar(pesquisar);
  return (
    <View style={{ backgroundColor: primaria }}>
      <BarraDoApp style={estilos.barra}>
        <AcaoVoltar aoTocar={aoFechar} />
        <View style={estilos.campo}>
          <Entrada
            ref={campo}
            autoFocus={!lido}
            escrita={escrita}
            placeholder={dica}
            placeholderTextColor={branco}
            cursorColor={branco}
            selectionColor={branco}
            returnKeyType="search"
            autoCorrect={false}
            aria-label={dica}
            style={estilos.texto}
          />
          {texto !== '' && (
            <BotaoFechar
              tamanho={20}
              cor={branco}
              rotulo={translate('limpar')}
              aoTocar={() => {
                escrita.escrever('');
                campo.current?.focus();
              }}
            />
          )}
        </View>
        {children}
      </BarraDoApp>
      {texto !== '' && !lido && !bastaParaPesquisar(texto) && (
        <Text role="status" style={estilos.minimo}>
          {translate('minimo_de_letras_da_pesquisa')}
        </Text>
      )}
    </View>
  );
}

const { branco } = AppPalette;
const estilos = StyleSheet.create({
  // No shadow: what follows, such as tabs, looks like a part of the bar.
  barra: { boxShadow: 'none' },
  campo: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    height: 44,
    marginRight: 8,
    borderWidth: 1,
    borderRadius: 12,
    borderColor: branco,
  },
  texto: {
    ...estilosDeTexto.bodyLarge,
    ...semContorno,
    // Browsers take the cursor's colour from this property.
    ...{ caretColor: branco },
    flex: 1,
    minWidth: 0,
    height: '100%',
    paddingHorizontal: 12,
    color: branco,
  },
  minimo: { ...estilosDeTexto.bodyMedium, paddingLeft: 68, paddingBottom: 8, color: branco },
});
