import { type ComponentProps, createContext, type ReactNode, useContext, useState } from 'react';
import {
  Animated,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  StyleSheet,
  View,
} from 'react-native';
import { fonte } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { Botao } from './Botao';
import { BotaoFlutuante } from './BotaoFlutuante';
import { icone } from './icone';

export interface AcaoDaTela {
  readonly rotulo: string;
  readonly aoTocar: () => void;
}

interface AcaoDoRodape extends AcaoDaTela {
  /** Something is still missing for it, and the screen says what. */
  readonly desabilitada?: boolean;
  readonly emCurso?: boolean;
}

interface AcoesDaTelaProps {
  /** The one thing that people most likely want here, if it can be done now. */
  readonly principal?: AcaoDoRodape | false | undefined;
  /** The other answer, where the main action is one of two; it looks as if something were refused. */
  readonly recusa?: AcaoDoRodape | undefined;
  /** A "+" for those who may add something. */
  readonly adicionar?: AcaoDaTela | false | undefined;
  readonly children: ReactNode;
}

/**
 * A screen's content with what can be done there: the main action in a row of its own under it, with the "+" at its
 * end. A "+" alone floats, and makes room while people scroll down: the lists of `ui/listas` and `PaginaQueRola` tell it.
 */
export function AcoesDaTela({ principal, recusa, adicionar, children }: AcoesDaTelaProps) {
  const { erro, cinza } = usePaleta();
  const [recuo] = useState(criarRecuo);
  const botao = adicionar && (
    <BotaoFlutuante icon={icone('add')} accessibilityLabel={adicionar.rotulo} onPress={adicionar.aoTocar} />
  );
  const flutua = Boolean(botao && !principal);
  return (
    <View style={estilos.tela}>
      <ContextoDaRolagem value={flutua ? recuo.rolagem : undefined}>
        <View style={estilos.tela}>{children}</View>
      </ContextoDaRolagem>
      {principal && (
        <View style={estilos.rodape}>
          {recusa && (
            <Botao
              mode="outlined"
              textColor={erro}
              style={[estilos.principal, { borderColor: recusa.desabilitada ? cinza : erro }]}
              labelStyle={estilos.recusa}
              disabled={recusa.desabilitada ?? false}
              loading={recusa.emCurso ?? false}
              onPress={recusa.aoTocar}
            >
              {recusa.rotulo}
            </Botao>
          )}
          <Botao
            mode="contained"
            style={estilos.principal}
            disabled={principal.desabilitada ?? false}
            loading={principal.emCurso ?? false}
            onPress={principal.aoTocar}
          >
            {principal.rotulo}
          </Botao>
          {botao}
        </View>
      )}
      {flutua && (
        <Animated.View style={[estilos.flutuante, { transform: [{ translateY: recuo.deslocamento }] }]}>
          {botao}
        </Animated.View>
      )}
    </View>
  );
}

interface Rolagem {
  readonly onScroll: (evento: NativeSyntheticEvent<NativeScrollEvent>) => void;
  readonly scrollEventThrottle: number;
}
const ContextoDaRolagem = createContext<Rolagem | undefined>(undefined);

/** For lists that scroll under a floating "+": they follow it, and leave room for it at their end. */
export function useRolagemDaTela() {
  const rolagem = useContext(ContextoDaRolagem);
  return { rolagem, paddingBottom: rolagem ? 88 : 16 };
}

/** The same for a page that scrolls as a whole. */
export function PaginaQueRola({ contentContainerStyle, ...props }: ComponentProps<typeof ScrollView>) {
  const { rolagem, paddingBottom } = useRolagemDaTela();
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      {...rolagem}
      {...props}
      contentContainerStyle={[contentContainerStyle, { paddingBottom }]}
    />
  );
}

/** Less is a hand that trembles. */
const FOLGA = 12;
const FORA_DA_TELA = 96;

/** Follows the scrolling without drawing anything anew. */
function criarRecuo() {
  const deslocamento = new Animated.Value(0);
  let anterior = 0;
  let recuado = false;
  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { y } = nativeEvent.contentOffset;
    if (Math.abs(y - anterior) < FOLGA) return;
    const desce = y > anterior && y > 0;
    anterior = y;
    if (desce === recuado) return;
    recuado = desce;
    Animated.timing(deslocamento, {
      toValue: desce ? FORA_DA_TELA : 0,
      duration: 200,
      useNativeDriver: true,
    }).start();
  };
  return { deslocamento, rolagem: { onScroll, scrollEventThrottle: 32 } };
}

/** What the main action of every screen stands on. */
export const CHAO_DAS_ACOES = {
  paddingVertical: 10,
  backgroundColor: AppPalette.branco,
  boxShadow: '0 -1px 6px rgba(0, 0, 0, 0.12)',
} as const;

const estilos = StyleSheet.create({
  tela: { flex: 1, overflow: 'hidden' },
  rodape: {
    ...CHAO_DAS_ACOES,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    // Stays as high from tab to tab, with a "+" or without.
    minHeight: 76,
    paddingHorizontal: 16,
  },
  principal: { flex: 1 },
  recusa: { ...fonte(700), fontSize: 16 },
  flutuante: { position: 'absolute', right: 16, bottom: 16 },
});
