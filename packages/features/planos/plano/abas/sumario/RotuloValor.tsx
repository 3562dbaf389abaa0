import { StyleSheet, Text, View } from 'react-native';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';

interface RotuloValorProps {
  readonly rotulo: ChaveDeTraducao;
  readonly valor: string | undefined;
}

/** A value with its label. Shows nothing if the value isn't known. */
export const RotuloValor = ({ rotulo, valor }: RotuloValorProps) =>
  valor ? (
    <Text style={estilos.texto}>
      <Text style={estilos.rotulo}>{translate(rotulo)}: </Text>
      {valor}
    </Text>
  ) : null;

/** Two values side by side. If the first is missing, the second takes its place. */
export function ParDeRotulos({ dados }: { readonly dados: readonly RotuloValorProps[] }) {
  const conhecidos = dados.filter(({ valor }) => valor);
  if (conhecidos.length === 0) return null;
  return (
    <View style={estilos.par}>
      {dados.map(({ rotulo }, lugar) => (
        <View key={rotulo} style={estilos.coluna}>
          {conhecidos[lugar] && <RotuloValor {...conhecidos[lugar]} />}
        </View>
      ))}
    </View>
  );
}

const estilos = StyleSheet.create({
  texto: { ...estilosDeTexto.bodyMedium, lineHeight: 17, color: AppPalette.textoCinza },
  rotulo: { ...fonte(700), color: AppPalette.preto87 },
  par: { flexDirection: 'row', gap: 12 },
  coluna: { flex: 1 },
});
