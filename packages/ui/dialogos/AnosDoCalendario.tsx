/*
 * Lays out a span of years as a grid and reports the one that is tapped. The list opens near the
 * current year, which is filled with the primary colour. Row height, column count and visible rows
 * feed both the styles and the scroll arithmetic, so they must change together.
 */
import { FlatList, Pressable, StyleSheet, Text } from 'react-native';
import { escolhidoSe } from '#/ui/escolhidoSe';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';

interface AnosDoCalendarioProps {
  readonly primeiro: number;
  readonly ultimo: number;
  readonly atual: number;
  readonly aoEscolher: (ano: number) => void;
}

const COLUNAS = 4;
const ALTURA = 48;
/** The list of years is as high as the month whose place it takes. */
const LINHAS_A_VISTA = 7;

/** The list of years in the calendar: nobody wants to go back to their birth month by month. */
export function AnosDoCalendario({ primeiro, ultimo, atual, aoEscolher }: AnosDoCalendarioProps) {
  const { primaria, sobrePrimaria } = usePaleta();
  // Both ends are included: 2000 to 2003 gives four years. If `ultimo` lies before `primeiro`, the
  // list is empty.
  const anos = Array.from({ length: ultimo - primeiro + 1 }, (_, passo) => primeiro + passo);
  const linha = Math.floor((atual - primeiro) / COLUNAS);
  // The last row that can stand at the top with the view still full. For 1920 to 2024, 105 years
  // make 27 rows, so this is 20. The year 2000 is in row 20, and the list opens at row 17, with
  // three rows above it.
  const ultimaDeCima = Math.max(0, Math.ceil(anos.length / COLUNAS) - LINHAS_A_VISTA);
  return (
    <FlatList
      style={estilos.lista}
      data={anos}
      numColumns={COLUNAS}
      initialScrollIndex={Math.min(Math.max(0, linha - 3), ultimaDeCima)}
      getItemLayout={(_, indice) => ({ length: ALTURA, offset: ALTURA * indice, index: indice })}
      keyExtractor={String}
      renderItem={({ item: ano }) => (
        <Pressable
          role="button"
          {...escolhidoSe(ano === atual)}
          onPress={() => aoEscolher(ano)}
          style={[estilos.ano, ano === atual && { backgroundColor: primaria }]}
        >
          <Text
            maxFontSizeMultiplier={1.4}
            style={[estilos.numero, ano === atual && { color: sobrePrimaria }]}
          >
            {ano}
          </Text>
        </Pressable>
      )}
    />
  );
}

const estilos = StyleSheet.create({
  lista: { height: ALTURA * LINHAS_A_VISTA, flexGrow: 0 },
  ano: { flex: 1, height: ALTURA, borderRadius: ALTURA / 2, alignItems: 'center', justifyContent: 'center' },
  numero: { ...estilosDeTexto.bodyLarge, ...fonte(500), letterSpacing: 0, color: AppPalette.preto87 },
});
