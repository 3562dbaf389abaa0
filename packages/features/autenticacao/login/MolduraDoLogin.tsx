import { StatusBar } from 'expo-status-bar';
import type { ReactNode, Ref } from 'react';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import Svg, { Circle, Path } from 'react-native-svg';
import { translate } from '#/core/i18n/traducoes';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';

interface MolduraDoLoginProps {
  readonly rolagem?: Ref<ScrollView>;
  /** Content in a column. Each part sets its own width. */
  readonly children: ReactNode;
}

/**
 * The frame of the login screen, with a greeting in the licensee's colour. It stays in place while the content changes.
 */
export const MolduraDoLogin = ({ rolagem, children }: MolduraDoLoginProps) => (
  <ScrollView
    {...(rolagem && { ref: rolagem })}
    bounces={false}
    keyboardShouldPersistTaps="handled"
    style={estilos.pagina}
    contentContainerStyle={estilos.conteudo}
  >
    <StatusBar style="light" />
    <Saudacao />
    {children}
  </ScrollView>
);

function Saudacao() {
  const { primaria, sobrePrimaria } = usePaleta();
  const { top } = useSafeAreaInsets();
  const { height } = useWindowDimensions();
  const ehAlta = height >= 640;
  const folga = ehAlta ? 32 : 12;
  return (
    <View style={{ backgroundColor: primaria, paddingTop: top + folga }}>
      <Text role="heading" style={[estilos.titulo, { color: sobrePrimaria }]}>
        {translate('boas_vindas_titulo')}
      </Text>
      {ehAlta && <Trajeto cor={sobrePrimaria} />}
      <View style={[estilos.borda, { marginTop: folga }]} />
    </View>
  );
}

/** Draws the dashed way of a plane between two places. */
const Trajeto = ({ cor }: { readonly cor: string }) => (
  <Svg width={200} height={36} viewBox="0 0 200 36" style={estilos.trajeto} aria-hidden>
    <Path
      d="M10 28 Q100 -12 190 28"
      stroke={cor}
      strokeWidth={2}
      strokeDasharray="0.1 7"
      strokeLinecap="round"
      fill="none"
    />
    <Circle cx={10} cy={28} r={4} fill={cor} />
    <Circle cx={190} cy={28} r={4} fill={cor} />
  </Svg>
);

const RAIO = 28;
const estilos = StyleSheet.create({
  pagina: { flex: 1, backgroundColor: AppPalette.branco },
  conteudo: { flexGrow: 1 },
  titulo: {
    ...estilosDeTexto.headlineSmall,
    ...fonte(700),
    lineHeight: 28,
    paddingHorizontal: 24,
    textAlign: 'center',
  },
  trajeto: { alignSelf: 'center', marginTop: 12, opacity: 0.8 },
  // The round corners with which the white part of the page begins.
  borda: {
    height: RAIO,
    // Covers the edge of the coloured part: on some screens, a thin line of it would show.
    marginBottom: -1,
    borderTopLeftRadius: RAIO,
    borderTopRightRadius: RAIO,
    backgroundColor: AppPalette.branco,
  },
});
