/*
 * Shows the chosen option's label in a field that looks like a text field, and opens a sheet with
 * the options when pressed. It holds no value of its own: the choice goes out through
 * `aoEscolher`, and the field changes once the caller passes it back as `escolhida`.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { icone } from '#/ui/componentes/icone';
import { exibirEscolha, type Opcao } from '#/ui/dialogos/exibirEscolha';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';

interface CampoDeEscolhaProps<T> {
  /** What is to be chosen. It is the title of the sheet, and stands in the empty field. */
  readonly rotulo: string;
  readonly opcoes: readonly Opcao<T>[];
  readonly escolhida: T | undefined;
  readonly aoEscolher: (valor: T) => void;
  readonly habilitado?: boolean;
}

/** A field to choose one of a few values, which are shown in a sheet. */
export function CampoDeEscolha<T>({
  rotulo,
  opcoes,
  escolhida,
  aoEscolher,
  habilitado = true,
}: CampoDeEscolhaProps<T>) {
  const { primaria } = usePaleta();
  // Compared by identity, so objects must be the same instances as in the options. Without a match
  // the field counts as empty and shows `rotulo`.
  const texto = opcoes.find(({ valor }) => valor === escolhida)?.rotulo;
  const abrir = async () => {
    const opcao = await exibirEscolha({ titulo: rotulo, opcoes, escolhida });
    // Tests the option, not its value, so that choices such as 0 or false get through as well.
    if (opcao) aoEscolher(opcao.valor);
  };
  return (
    <Pressable
      role="combobox"
      aria-haspopup="dialog"
      aria-expanded={false}
      aria-label={texto === undefined || texto === rotulo ? rotulo : `${rotulo}: ${texto}`}
      disabled={!habilitado}
      onPress={abrir}
      style={estilos.campo}
    >
      <Text style={[estilos.texto, !habilitado && estilos.apagado]}>{texto ?? rotulo}</Text>
      <View style={!habilitado && estilos.semSinal}>
        {icone('arrow-drop-down')({ size: 24, color: primaria })}
      </View>
    </Pressable>
  );
}

const { neutras, preto87 } = AppPalette;
/**
 * A disabled field makes its arrow transparent instead of removing it, so the text keeps the same
 * width.
 */
const estilos = StyleSheet.create({
  campo: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 60,
    paddingLeft: 16,
    paddingRight: 12,
    paddingVertical: 10,
    borderRadius: 20,
    backgroundColor: neutras.quaseBranco,
  },
  texto: { ...estilosDeTexto.campo, flex: 1, lineHeight: 20, color: preto87 },
  apagado: { color: neutras.cinzaMedio },
  semSinal: { opacity: 0 },
});
