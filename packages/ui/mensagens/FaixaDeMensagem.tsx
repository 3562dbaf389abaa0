/*
 * Draws one message as a row with an icon or spinner, its text and a button to close it; the kind
 * of message decides colour, icon and role. It keeps no state of its own about the message. The
 * button clears the message shared in `mensagens`, and whoever renders this row then drops it.
 */
import { Animated, KeyboardAvoidingView, StyleSheet, Text } from 'react-native';
import { BotaoFechar } from '#/ui/cartoes/BotaoFechar';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import type { NomeDoIcone } from '#/ui/componentes/icone';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { MaterialIcons } from '#/ui/icones/MaterialIcons';
import { AppPalette, corDeLetras, usePaleta } from '#/ui/paleta';
import { useTransicao } from '#/ui/sobreposicoes/useTransicao';
import { useAnuncio } from '#/ui/useAnuncio';
import { type Mensagem, ocultarSnackBarAtual } from './mensagens';

interface FaixaDeMensagemProps {
  readonly mensagem: Mensagem;
  /** The height of what may cover the end of the screen. */
  readonly margem?: number;
}

/** A message in a row of its own, so that it covers nothing that people tap. Each kind of message has its own look. */
export function FaixaDeMensagem({ mensagem: { tipo, texto }, margem = 0 }: FaixaDeMensagemProps) {
  // The ground for kinds without an entry in `CORES`, which are `informacao` and `progresso`.
  const { primaria } = usePaleta();
  // The arguments never change, so nothing here plays when the message ends: the row goes as soon
  // as its parent stops rendering it.
  const { opacidade } = useTransicao(true, () => undefined);
  useAnuncio(texto);
  // Screen readers announce an `alert` at once, while a `status` waits its turn, so just failures
  // interrupt.
  return (
    <KeyboardAvoidingView behavior="padding">
      <Animated.View
        role={tipo === 'falha' ? 'alert' : 'status'}
        testID="mensagem"
        style={[
          estilos.faixa,
          { paddingBottom: margem, backgroundColor: CORES[tipo] ?? primaria, opacity: opacidade },
        ]}
      >
        {tipo === 'progresso' ? (
          <IndicadorDeCarregamento cor={branco} tamanho={22} />
        ) : (
          <MaterialIcons aria-hidden name={ICONES[tipo]} size={22} color={branco} />
        )}
        <Text style={estilos.texto}>{texto}</Text>
        <BotaoFechar tamanho={20} cor={branco} aoTocar={ocultarSnackBarAtual} />
      </Animated.View>
    </KeyboardAvoidingView>
  );
}

/**
 * Must stand above `CORES` and `estilos`, which read these values while the module loads. The
 * component reads them later, when it renders.
 */
const { branco, erro, material } = AppPalette;
const CORES: Partial<Record<Mensagem['tipo'], string>> = {
  sucesso: corDeLetras(material.verde),
  aviso: corDeLetras(material.laranja),
  falha: erro,
};
/**
 * `progresso` is left out because a spinner takes its place. `satisfies` keeps the exact keys, so
 * a new kind of message doesn't compile in the component until it has an icon here.
 */
const ICONES = {
  informacao: 'info-outline',
  sucesso: 'check-circle-outline',
  aviso: 'warning-amber',
  falha: 'error-outline',
} as const satisfies Partial<Record<Mensagem['tipo'], NomeDoIcone>>;

const estilos = StyleSheet.create({
  faixa: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 44, paddingLeft: 16 },
  texto: {
    ...estilosDeTexto.bodyLarge,
    ...fonte(500),
    flex: 1,
    paddingVertical: 8,
    letterSpacing: 0.2,
    lineHeight: 19,
    color: branco,
  },
});
