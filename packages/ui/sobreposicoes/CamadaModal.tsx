/*
 * Draws one modal layer: a backdrop that dims what lies below, and on it the frame for its `tipo`
 * with the content inside. Closing runs through `useFechavel`: the tap on the backdrop and the
 * pull use `dispensar`, while the accessibility escape gesture and the back button go through
 * `aoTocarEmVoltar`, which asks the content first. After `fechar` the layer stays mounted without
 * taking taps until `remover` drops its entry.
 */
import { useRef } from 'react';
import { Animated, Pressable, StyleSheet, View } from 'react-native';
import { AppPalette } from '#/ui/paleta';
import { semContorno } from '#/ui/semContorno';
import { useBotaoVoltar } from '#/ui/useBotaoVoltar';
import { ContextoDaSobreposicao, useFechavel } from './contexto';
import { Dialogo } from './Dialogo';
import { escondidoSe } from './escondidoSe';
import { Folha } from './Folha';
import { remover, type Sobreposicao } from './sobreposicoes';
import { Tela } from './Tela';
import { useCamadaModal } from './useCamadaModal';
import { useTransicao } from './useTransicao';

/**
 * A new `tipo` of modal needs its frame here; the frames are all given the same props.
 */
const MOLDURAS = { dialogo: Dialogo, folha: Folha, tela: Tela };

interface Props {
  readonly sobreposicao: Sobreposicao;
  /** Whether it is in front of all others, and so has the focus. */
  readonly naFrente: boolean;
  /** Whether a newer screen covers it. */
  readonly coberta: boolean;
}

export function CamadaModal({ sobreposicao, naFrente, coberta }: Props) {
  const { chave, conteudo, fechar, aberta, opcoes } = sobreposicao;
  const { tipo, rotulo, comEscala, dispensavel = true } = opcoes;
  const camada = useRef<View>(null);
  const { contexto, aoTocarEmVoltar } = useFechavel(fechar, chave);
  const transicao = useTransicao(aberta, () => remover(chave), comEscala);
  useCamadaModal(camada, naFrente, aoTocarEmVoltar);
  // The condition is false while the layer closes or lies covered, which leaves the back button to
  // others.
  useBotaoVoltar(aberta && !coberta, aoTocarEmVoltar);

  const Moldura = MOLDURAS[tipo];
  return (
    <View
      ref={camada}
      role="dialog"
      aria-modal
      aria-label={rotulo}
      tabIndex={-1}
      onAccessibilityEscape={aoTocarEmVoltar}
      pointerEvents={aberta ? 'auto' : 'none'}
      style={[StyleSheet.absoluteFill, estilos.camada, coberta && estilos.coberta]}
      {...escondidoSe(!naFrente)}
    >
      <Animated.View style={[StyleSheet.absoluteFill, estilos.veu, { opacity: transicao.opacidade }]}>
        <Pressable
          style={estilos.toque}
          accessible={false}
          tabIndex={-1}
          onPress={dispensavel ? () => void contexto.dispensar() : null}
        />
      </Animated.View>
      <ContextoDaSobreposicao value={contexto}>
        <Moldura
          opcoes={opcoes}
          transicao={transicao}
          aoPuxarParaFora={dispensavel ? contexto.dispensar : undefined}
        >
          {typeof conteudo === 'function' ? conteudo(fechar) : conteudo}
        </Moldura>
      </ContextoDaSobreposicao>
    </View>
  );
}

/**
 * `camada` can take the focus itself because of its `tabIndex`, hence no ring. `coberta` only
 * stops the drawing: the content stays mounted and keeps its state.
 */
const estilos = StyleSheet.create({
  camada: semContorno,
  coberta: { display: 'none' },
  veu: { backgroundColor: AppPalette.preto45 },
  toque: { flex: 1 },
});
