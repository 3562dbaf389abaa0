import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { BotaoFechar } from '#/ui/cartoes/BotaoFechar';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { useDispensar } from '#/ui/sobreposicoes/contexto';

interface HeaderProps {
  /** Stands in the bar, or under it if the bar holds something else. */
  readonly titulo?: string | undefined;
  /** Colours the bar and rounds its ends. Give it white content then. */
  readonly cor?: string | undefined;
  readonly inicio?: ReactNode;
  readonly meio?: ReactNode;
  /** Replaces the button that closes the sheet or dialog. */
  readonly fim?: ReactNode;
}

/** The bar at the top of sheets and dialogs. */
export function HeaderModalBottomSheetAndDialog({ titulo, cor, inicio, meio, fim }: HeaderProps) {
  const dispensar = useDispensar();
  const texto = titulo !== undefined && (
    <Text role="heading" style={estilos.titulo}>
      {titulo}
    </Text>
  );
  const ocupada = Boolean(inicio || meio);
  return (
    <View>
      <View style={[estilos.barra, cor !== undefined && [estilos.colorida, { backgroundColor: cor }]]}>
        {/* As wide as the button at the other end, so that the content between them is centred. */}
        {ocupada && (inicio ?? <View style={estilos.contrapeso} />)}
        <View style={estilos.meio}>{ocupada ? meio : texto}</View>
        {fim ?? (
          <BotaoFechar
            tamanho={24}
            cor={cor === undefined ? AppPalette.preto54 : AppPalette.branco}
            aoTocar={() => void dispensar()}
          />
        )}
      </View>
      {ocupada && <View style={estilos.abaixo}>{texto}</View>}
    </View>
  );
}

const estilos = StyleSheet.create({
  barra: { flexDirection: 'row', alignItems: 'flex-start', minHeight: 48, padding: 4 },
  colorida: { borderRadius: 50 },
  contrapeso: { width: 40 },
  meio: { flex: 1, alignSelf: 'center' },
  abaixo: { paddingHorizontal: 4 },
  titulo: { ...estilosDeTexto.headlineMedium, fontSize: 24, lineHeight: 31, padding: 12, paddingTop: 4 },
});
