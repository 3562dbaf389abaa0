import MaterialIcons from '@expo/vector-icons/MaterialIcons';
import { type ReactNode, useRef, useState } from 'react';
import { Animated, Pressable, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { useArrasto } from '#/ui/sobreposicoes/useArrasto';

/** Else a browser takes the finger for its own once it moves, and the card stays half open. */
const SO_ROLA_A_LISTA = { touchAction: 'pan-y' } as ViewStyle;

interface ExcluirAoDeslizarProps {
  /** What the button under the card says. */
  readonly rotulo: string;
  /** What it deletes, for who hears the button and doesn't see its card. */
  readonly nome: string;
  /** False for what asks in any case. */
  readonly perguntar?: boolean;
  readonly excluindo: boolean;
  readonly aoExcluir: () => void;
  readonly children: ReactNode;
}

/** A card that people pull aside to delete what it shows. */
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
  /** Where it rests when it is open, and where it rests now. */
  const aberta = useRef(0);
  const repouso = useRef(0);
  const [movido, definirMovido] = useState(false);
  /** Who has pulled the card aside has said what they want. Others get there by key, or by a gesture of their reader. */
  const puxado = useRef(false);

  const repousar = (abrir: boolean) => {
    repouso.current = abrir ? aberta.current : 0;
    if (!abrir) puxado.current = false;
    Animated.spring(posicao, { toValue: repouso.current, bounciness: 0, useNativeDriver: true }).start();
  };
  /** People who change their minds needn't push it back. */
  const fechamento = useRef<ReturnType<typeof setTimeout>>(undefined);
  const handlers = useArrasto({
    eixo: 'x',
    aoMover(distancia) {
      clearTimeout(fechamento.current);
      definirMovido(true);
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
    // At once: a movement ends where the card goes, and it would come back half open after a failure.
    repouso.current = 0;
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
      {/* After its card, so that readers and keys come to it in that order; it lies below. */}
      <Pressable
        role="button"
        aria-label={`${rotulo}: ${nome}`}
        // Whoever comes here without a finger sees what they are about to press.
        onFocus={() => {
          definirMovido(true);
          repousar(true);
        }}
        onBlur={() => repousar(false)}
        onPress={() => void excluir()}
        style={estilos.acao}
      >
        {/* Lists have many of these, and few are ever seen. */}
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
  // It reaches under the card, whose round corners would show a gap.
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
