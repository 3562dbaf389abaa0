import {
  createContext,
  type ReactElement,
  type ReactNode,
  useContext,
  useEffect,
  useRef,
  useState,
} from 'react';
import { Animated, Easing, StyleSheet, type View } from 'react-native';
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
import { useAnuncio } from '#/ui/useAnuncio';
import { focarTitulo } from './focarTitulo';
import { HeaderModalBottomSheetAndDialog } from './HeaderModalBottomSheetAndDialog';

/**
 * Opens a sheet with `Etapas` in it. A tap beside the sheet doesn't close it, or people would
 * lose what they have typed.
 */
export const exibirEtapas = <R = never>(conteudo: Conteudo<R>, rotulo: string): Promise<R | undefined> =>
  mostrar<R>(conteudo, { tipo: 'folha', altura: 1, rotulo, dispensavel: false });

interface EtapasProps<E extends string> {
  /** The steps in their order. */
  readonly etapas: Readonly<Record<E, ReactElement>>;
  readonly atual: E;
  /** The step to prepare out of sight, so that its pictures are there when people come to it. */
  readonly seguinte?: E | undefined;
  /** Goes back one step. Without it, the back button closes the sheet. */
  readonly aoVoltar?: (() => void) | undefined;
}

/** Leads people through a task in steps. The state of the task's bloc decides which step is shown. */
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
/** Whether people see this step, and saw another one in its place before. */
const TomouOLugar = createContext(false);

/**
 * Says what a step is about as soon as it replaces another one. `Etapa` does this with its title; steps with another
 * frame do it themselves.
 */
export const useAnuncioDoPasso = (texto: string | undefined): void =>
  useAnuncio(useContext(TomouOLugar) ? texto : undefined);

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

/** Moves a step in from the right when people go on, and from the left when they go back. */
function Passo({ sentido, naFrente, children }: PassoProps) {
  const parado = useContext(MovimentoReduzido) || sentido === 0;
  const [falta] = useState(() => new Animated.Value(naFrente && parado ? 0 : 1));
  useEffect(() => {
    if (!naFrente) return falta.setValue(1);
    const animacao = Animated.timing(falta, parado ? { ...ENTRADA, duration: 0 } : ENTRADA);
    animacao.start();
    return () => animacao.stop();
  }, [falta, naFrente, parado]);
  const passo = useRef<View>(null);
  const tomouOLugar = naFrente && sentido !== 0;
  useEffect(() => {
    if (tomouOLugar) focarTitulo(passo.current);
  }, [tomouOLugar]);
  const translateX = falta.interpolate({ inputRange: [0, 1], outputRange: [0, sentido * DISTANCIA] });
  const opacity = falta.interpolate({ inputRange: [0, 1], outputRange: [1, 0] });
  return (
    <Animated.View
      ref={passo}
      pointerEvents={naFrente ? 'auto' : 'none'}
      style={[
        { opacity, transform: [{ translateX }] },
        naFrente ? estilos.passo : [StyleSheet.absoluteFill, estilos.preparado],
      ]}
      {...escondidoSe(!naFrente)}
    >
      <TomouOLugar value={tomouOLugar}>{children}</TomouOLugar>
    </Animated.View>
  );
}

interface EtapaProps {
  readonly titulo: string;
  /** The button that leads to the next step, unless a choice already does. */
  readonly acao?: AcaoDaTela | false | undefined;
  readonly children: ReactNode;
}

/** The frame of a step: the back button, its title and the main action. */
export function Etapa({ titulo, acao, children }: EtapaProps) {
  const temVolta = useContext(ContextoDoPasso) !== undefined;
  useAnuncioDoPasso(titulo);
  return (
    <>
      {/* Without a back button, the bar has room for the title. */}
      <HeaderModalBottomSheetAndDialog titulo={titulo} inicio={temVolta && <VoltarUmaEtapa />} />
      <AcoesDaTela principal={acao}>{children}</AcoesDaTela>
    </>
  );
}

/** The button that goes back one step. `Etapa` has it; steps with another frame add it themselves. */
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
