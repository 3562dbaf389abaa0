import { type ReactNode, useRef, useState } from 'react';
import { Animated, Pressable, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { MaterialIcons } from '#/ui/icones/MaterialIcons';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { useArrasto } from '#/ui/sobreposicoes/useArrasto';

/**
 * Lets the browser scroll only up and down here. Otherwise it would take over the finger, and the
 * card would stay half open.
 */
const SO_ROLA_A_LISTA = { touchAction: 'pan-y' } as ViewStyle;

/**
 * Closes the card that was pulled aside last. With two of them open, the second half of a double tap would delete the
 * one that moves up to the first one's place.
 */
let fecharAnterior = () => {};

interface ExcluirAoDeslizarProps {
  /** The label of the button under the card. */
  readonly rotulo: string;
  /** What the button deletes, for people who don't see the card. */
  readonly nome: string;
  /** Set to false if `aoExcluir` itself asks people to confirm. */
  readonly perguntar?: boolean;
  readonly excluindo: boolean;
  readonly aoExcluir: () => void;
  readonly children: ReactNode;
}

/** A card that people pull to the left to delete what it shows. */
export function ExcluirAoDeslizar({
  rotulo,
  nome,
  perguntar = true,
  excluindo,
  aoExcluir,
  children,
}: ExcluirAoDeslizarProps) {
  const { primaria } = usePaleta();
  const [posicao] = useState(() => new Animated.Value(0));
  /** Where the card rests when it is open, and where it rests now. */
  const aberta = useRef(0);
  const repouso = useRef(0);
  const [movido, definirMovido] = useState(false);
  /**
   * Pulling the card aside counts as the confirmation. People who reach the button by keyboard
   * or screen reader are asked.
   */
  const puxado = useRef(false);

  const repousar = (abrir: boolean) => {
    repouso.current = abrir ? aberta.current : 0;
    if (!abrir) puxado.current = false;
    Animated.spring(posicao, { toValue: repouso.current, bounciness: 0, useNativeDriver: true }).start();
  };
  /** Closes a card that people have left open for a while. */
  const fechamento = useRef<ReturnType<typeof setTimeout>>(undefined);
  const handlers = useArrasto({
    eixo: 'x',
    aoMover(distancia) {
      clearTimeout(fechamento.current);
      definirMovido(true);
      if (!puxado.current) {
        fecharAnterior();
        fecharAnterior = () => repousar(false);
      }
      puxado.current = true;
      posicao.setValue(Math.min(0, Math.max(repouso.current + distancia, aberta.current)));
    },
    aoSoltar(destino) {
      repousar(repouso.current + destino < aberta.current / 2);
      fechamento.current = setTimeout(() => repousar(false), 5000);
    },
  });

  const excluir = async () => {
    const pergunta = { titulo: `${rotulo}?`, descricao: nome, perigosa: true };
    if (perguntar && !puxado.current && !(await mostrarDialogoDescricao(pergunta))) return;
    // Close the card without an animation: the card may be gone before that ends, and after a failure it
    // would come back half open.
    repouso.current = 0;
    puxado.current = false;
    posicao.setValue(0);
    aoExcluir();
  };

  if (excluindo) {
    return (
      <View style={estilos.excluindo}>
        <IndicadorDeCarregamento cor={primaria} tamanho={28} />
      </View>
    );
  }
  return (
    <View
      onLayout={({ nativeEvent }) => {
        aberta.current = -nativeEvent.layout.width / 2;
      }}
    >
      <Animated.View {...handlers} style={[SO_ROLA_A_LISTA, { transform: [{ translateX: posicao }] }]}>
        {children}
      </Animated.View>
      {/* It lies below the card but comes after it here, so that screen readers and the
          keyboard reach the card first. */}
      <Pressable
        role="button"
        aria-label={`${rotulo}: ${nome}`}
        // Open the card for people who use the keyboard, so that they see what they are about to press.
        onFocus={() => {
          definirMovido(true);
          repousar(true);
        }}
        onBlur={() => repousar(false)}
        onPress={() => void excluir()}
        style={estilos.acao}
      >
        {/* Drawn only when the card is moved: lists have many cards. */}
        {movido && (
          <>
            <MaterialIcons aria-hidden name="delete-outline" size={22} color={AppPalette.branco} />
            <Text style={estilos.rotulo}>{rotulo}</Text>
          </>
        )}
      </Pressable>
    </View>
  );
}

const estilos = StyleSheet.create({
  excluindo: { minHeight: 72, justifyContent: 'center' },
  // The button reaches under the card: otherwise a gap would show at the card's round corners.
  acao: {
    position: 'absolute',
    zIndex: -1,
    top: 1,
    bottom: 1,
    right: 1,
    width: '60%',
    paddingLeft: '10%',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderRadius: 12,
    backgroundColor: AppPalette.erro,
  },
  rotulo: { ...estilosDeTexto.labelLarge, ...fonte(700), letterSpacing: 0, color: AppPalette.branco },
});
