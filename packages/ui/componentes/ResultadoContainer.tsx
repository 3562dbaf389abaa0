import { type ReactNode, useEffect, useRef } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { translate } from '#/core/i18n/traducoes';
import { VersaoAppLabel } from '#/core/i18n/VersaoAppLabel';
import { infoDoApp } from '#/platform/infoDoApp';
import { BotaoFechar } from '#/ui/cartoes/BotaoFechar';
import { exibirAvisoDeAppDesatualizado } from '#/ui/dialogos/VerificarAtualizacaoModal';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { MaterialIcons } from '#/ui/icones/MaterialIcons';
import { ocultarSnackBarAtual } from '#/ui/mensagens/mensagens';
import { AppPalette, corDeLetras } from '#/ui/paleta';
import { useAoVoltar, useCorDaFolha, useDispensar } from '#/ui/sobreposicoes/contexto';
import { useAnuncio } from '#/ui/useAnuncio';
import type { AcaoDaTela } from './AcoesDaTela';
import { Botao } from './Botao';
import { IndicadorDeCarregamento } from './IndicadorDeCarregamento';
import type { NomeDoIcone } from './icone';

export type SnackBarType = 'Progresso' | 'Sucesso' | 'Falha' | 'Alerta';

interface ResultadoContainerProps {
  readonly tipo: SnackBarType;
  readonly titulo: string;
  readonly subtitulo?: string | undefined;
  /**
   * The main next step. It stands out at the lower edge, and stays in sight however long the texts are. If there is no
   * other action, the close button takes its place.
   */
  readonly principal?: AcaoDaTela | false | undefined;
  readonly outras?: readonly (AcaoDaTela | false | undefined)[];
  /** Content between the texts and the buttons. */
  readonly children?: ReactNode;
  /** Called before the panel closes, be it by its button or the back button. */
  readonly aoFechar?: (() => void) | undefined;
  readonly cor?: string;
  readonly icone?: ReactNode;
  /** A line under a failure; the app's version when not given. */
  readonly rodape?: string;
  /** Whether to say after a failure that the app may be out of date. Only a refusal may mean that. */
  readonly avisoDeAtualizacao?: boolean;
}

/** A panel that says how an action has ended. */
export function ResultadoContainer({
  tipo,
  titulo,
  subtitulo,
  principal,
  outras = [],
  children,
  aoFechar,
  cor = CORES[tipo],
  icone,
  rodape = VersaoAppLabel(infoDoApp),
  avisoDeAtualizacao = false,
}: ResultadoContainerProps) {
  const dispensar = useDispensar();
  useAnuncio([titulo, subtitulo].filter(Boolean).join('. '));
  // Dark enough for white letters on it, and for its own colour on white.
  const fundo = corDeLetras(cor);
  const margens = useSafeAreaInsets();
  const emFolha = useCorDaFolha(fundo);
  useAoVoltar(() => {
    aoFechar?.();
    return false;
  });
  useAvisoUmaVez(tipo === 'Falha' && avisoDeAtualizacao);
  const fechar = () => {
    aoFechar?.();
    void dispensar();
  };
  const acoes = [...outras, principal].filter((acao) => acao !== undefined && acao !== false);
  const seguir = { rotulo: translate(tipo === 'Sucesso' ? 'continuar' : 'fechar'), aoTocar: fechar };
  // Without other buttons, a failure has one below that closes the panel. Beside such a button there is no cross: both
  // would have the same name, and people would wonder which one to take.
  const fechaEmbaixo =
    acoes.length === 0
      ? tipo === 'Falha' || tipo === 'Alerta'
      : acoes.some(({ rotulo }) => rotulo === translate('fechar'));
  const destacada = acoes.at(-1) ?? (tipo !== 'Progresso' && seguir);
  // Remove messages of an earlier attempt: they aren't true any more.
  useEffect(ocultarSnackBarAtual, []);
  return (
    <View
      role={tipo === 'Falha' ? 'alert' : 'status'}
      style={[
        estilos.painel,
        {
          backgroundColor: fundo,
          // Only for whole screens: a sheet already keeps away from the edges.
          paddingTop: emFolha ? 0 : margens.top + 16,
          paddingBottom: (emFolha ? 0 : margens.bottom) + 16,
        },
      ]}
    >
      <View style={[estilos.area, estilos.topo, !fechaEmbaixo && estilos.comBotao]}>
        {!fechaEmbaixo && <BotaoFechar tamanho={24} cor={BRANCO} aoTocar={fechar} />}
      </View>
      <View style={[estilos.area, estilos.icone]}>{icone ?? <IconeDoResultado tipo={tipo} />}</View>
      <View style={estilos.fim}>
        <ScrollView style={estilos.rolagem} contentContainerStyle={estilos.textos}>
          <Text role="heading" maxFontSizeMultiplier={MAIOR_LETRA} style={estilos.titulo}>
            {titulo}
          </Text>
          {subtitulo !== undefined && (
            <Text maxFontSizeMultiplier={MAIOR_LETRA} style={estilos.subtitulo}>
              {subtitulo}
            </Text>
          )}
        </ScrollView>
        {children}
        <View style={estilos.acoes}>
          {acoes.slice(0, -1).map(({ rotulo, aoTocar }) => (
            <Botao key={rotulo} textColor={BRANCO} onPress={aoTocar}>
              {rotulo}
            </Botao>
          ))}
        </View>
        {destacada && (
          <Botao
            mode="contained"
            buttonColor={BRANCO}
            textColor={fundo}
            style={estilos.destacada}
            onPress={destacada.aoTocar}
          >
            {destacada.rotulo}
          </Botao>
        )}
      </View>
      {tipo === 'Falha' && <Text style={estilos.rodape}>{rodape}</Text>}
    </View>
  );
}

const IconeDoResultado = ({ tipo }: { readonly tipo: SnackBarType }) =>
  tipo === 'Progresso' ? (
    <IndicadorDeCarregamento cor={BRANCO} tamanho={60} />
  ) : (
    <MaterialIcons aria-hidden name={ICONES[tipo]} size={80} color={BRANCO} />
  );

/** Says after a failure that the app may be out of date: once for each failure, however often it is drawn. */
function useAvisoUmaVez(falhou: boolean): void {
  const avisado = useRef(false);
  useEffect(() => {
    if (falhou && !avisado.current) exibirAvisoDeAppDesatualizado();
    avisado.current = falhou;
  }, [falhou]);
}

/** These texts are large already. Enlarged any further, they wouldn't fit on small phones. */
const MAIOR_LETRA = 1.2;

const BRANCO = AppPalette.branco;
const { azul, verde, vermelho, laranja } = AppPalette.material;
const CORES = { Progresso: azul, Sucesso: verde, Falha: vermelho, Alerta: laranja };
const ICONES = {
  Sucesso: 'task-alt',
  Falha: 'error-outline',
  Alerta: 'warning-amber',
} as const satisfies Record<string, NomeDoIcone>;

const estilos = StyleSheet.create({
  painel: { flex: 1, paddingHorizontal: 16 },
  // Long texts take the room of these two first, and only then have to be scrolled.
  area: { flexBasis: '25%', flexShrink: 1000 },
  topo: { alignItems: 'flex-end' },
  comBotao: { minHeight: 48 },
  icone: { minHeight: 88, justifyContent: 'center', alignItems: 'center' },
  fim: { flexGrow: 1, flexShrink: 1, alignItems: 'center', gap: 8 },
  rolagem: { alignSelf: 'stretch', flexGrow: 0, flexShrink: 1 },
  // No side margins: a long word may use the panel's whole width before it breaks.
  textos: { gap: 8 },
  titulo: { ...estilosDeTexto.headlineMedium, lineHeight: 37, color: BRANCO, textAlign: 'center' },
  subtitulo: { ...estilosDeTexto.headlineSmall, lineHeight: 28, color: BRANCO, textAlign: 'center' },
  acoes: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    gap: 8,
    marginTop: 'auto',
    paddingTop: 8,
  },
  destacada: { width: '100%', maxWidth: 440 },
  rodape: { ...estilosDeTexto.bodySmall, ...fonte(500), paddingTop: 8, color: BRANCO },
});
