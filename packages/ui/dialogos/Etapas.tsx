import { createContext, type ReactElement, type ReactNode, useContext, useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { type AcaoDaTela, AcoesDaTela } from '#/ui/componentes/AcoesDaTela';
import { BotaoDeIcone } from '#/ui/componentes/BotaoDeIcone';
import { icone } from '#/ui/componentes/icone';
import { FaixaDaTela } from '#/ui/mensagens/FaixaDaTela';
import { AppPalette } from '#/ui/paleta';
import { useAoVoltar } from '#/ui/sobreposicoes/contexto';
import { EscudoDeToques } from '#/ui/sobreposicoes/EscudoDeToques';
import { escondidoSe } from '#/ui/sobreposicoes/escondidoSe';
import { type Conteudo, mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { MovimentoReduzido } from '#/ui/sobreposicoes/useTransicao';
import { HeaderModalBottomSheetAndDialog } from './HeaderModalBottomSheetAndDialog';

/** Opens a sheet with `Etapas` in it. A tap beside it doesn't throw away what people have typed. */
export const exibirEtapas = <R = never>(conteudo: Conteudo<R>, rotulo: string): Promise<R | undefined> =>
  mostrar<R>(conteudo, { tipo: 'folha', altura: 1, rotulo, dispensavel: false });

interface EtapasProps<E extends string> {
  /** In the order in which people come to them. */
  readonly etapas: Readonly<Record<E, ReactElement>>;
  readonly atual: E;
  /** Is drawn behind the current one, so that it comes in with all its pictures. */
  readonly seguinte?: E | undefined;
  /** Goes a step back. Where there is none, the back button closes the sheet. */
  readonly aoVoltar?: (() => void) | undefined;
}

/** Leads people through a task step by step. The state of its bloc says which step is on. */
export function Etapas<E extends string>({ etapas, atual, seguinte = atual, aoVoltar }: EtapasProps<E>) {
  const [vista, ver] = useState({ etapa: atual, sentido: 0 });
  if (vista.etapa !== atual) {
    const ordem = Object.keys(etapas);
    ver({ etapa: atual, sentido: Math.sign(ordem.indexOf(atual) - ordem.indexOf(vista.etapa)) });
  }
  return (
    <ContextoDoPasso value={aoVoltar}>
      {[...new Set([seguinte, atual])].map((etapa) => (
        <Passo key={etapa} sentido={vista.sentido} naFrente={etapa === atual}>
          {etapas[etapa]}
          {aoVoltar && etapa === atual && <AoVoltar aoVoltar={aoVoltar} />}
        </Passo>
      ))}
      <FaixaDaTela />
      <EscudoDeToques cena={atual} />
    </ContextoDoPasso>
  );
}

const ContextoDoPasso = createContext<(() => void) | undefined>(undefined);

function AoVoltar({ aoVoltar }: { readonly aoVoltar: () => void }) {
  useAoVoltar(() => {
    aoVoltar();
    return true;
  });
  return null;
}

const ENTRADA = {
  toValue: 0,
  duration: 220,
  easing: Easing.bezier(0.05, 0.7, 0.1, 1),
  useNativeDriver: true,
};
const DISTANCIA = 64;

interface PassoProps {
  readonly sentido: number;
  readonly naFrente: boolean;
  readonly children: ReactNode;
}

/** Comes in from the side where it lies. */
function Passo({ sentido, naFrente, children }: PassoProps) {
  const parado = useContext(MovimentoReduzido) || sentido === 0;
  const [falta] = useState(() => new Animated.Value(naFrente && parado ? 0 : 1));
  useEffect(() => {
    if (!naFrente) return falta.setValue(1);
    const animacao = Animated.timing(falta, parado ? { ...ENTRADA, duration: 0 } : ENTRADA);
    animacao.start();
    return () => animacao.stop();
  }, [falta, naFrente, parado]);
  const translateX = falta.interpolate({ inputRange: [0, 1], outputRange: [0, sentido * DISTANCIA] });
  const opacity = falta.interpolate({ inputRange: [0, 1], outputRange: [1, 0] });
  return (
    <Animated.View
      pointerEvents={naFrente ? 'auto' : 'none'}
      style={[
        { opacity, transform: [{ translateX }] },
        naFrente ? estilos.passo : [StyleSheet.absoluteFill, estilos.preparado],
      ]}
      {...escondidoSe(!naFrente)}
    >
      {children}
    </Animated.View>
  );
}

interface EtapaProps {
  readonly titulo: string;
  /** What leads on to the next step, where a choice doesn't. */
  readonly acao?: AcaoDaTela | false | undefined;
  readonly children: ReactNode;
}

/** The frame of a step: the way back, its question, and what leads on. */
export function Etapa({ titulo, acao, children }: EtapaProps) {
  const temVolta = useContext(ContextoDoPasso) !== undefined;
  return (
    <>
      {/* With nothing beside it, the title stands in the bar. */}
      <HeaderModalBottomSheetAndDialog titulo={titulo} inicio={temVolta && <VoltarUmaEtapa />} />
      <AcoesDaTela principal={acao}>{children}</AcoesDaTela>
    </>
  );
}

/** For steps with a frame of their own, too. */
export function VoltarUmaEtapa() {
  const aoVoltar = useContext(ContextoDoPasso);
  return (
    aoVoltar && (
      <BotaoDeIcone
        icon={icone('arrow-back')}
        iconColor={AppPalette.preto54}
        accessibilityLabel={translate('voltar')}
        onPress={aoVoltar}
      />
    )
  );
}

const estilos = StyleSheet.create({
  passo: { flex: 1 },
  preparado: { opacity: 0 },
});
