/*
 * Shows a short list of values as radio buttons in a bottom sheet and resolves with the option
 * that is tapped. The sheet's closing function is passed down as `aoEscolher`, so one tap both
 * chooses and closes, with no step to confirm.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { icone } from '#/ui/componentes/icone';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { exibirBottomSheetGlobal } from './exibirBottomSheetGlobal';

/**
 * The whole option is the answer, not just `valor`, so a choice whose value is `undefined` still
 * differs from a closed sheet.
 */
export interface Opcao<T> {
  readonly valor: T;
  /**
   * Also the React key of its row, so labels must be unique within one list.
   */
  readonly rotulo: string;
  readonly detalhe?: string | undefined;
}

interface Escolha<T> {
  readonly titulo: string;
  readonly opcoes: readonly Opcao<T>[];
  /** The present choice. */
  readonly escolhida?: T | undefined;
}

/**
 * Opens a sheet in which people choose one of a few values; the present one is marked. Gives nothing if they close it.
 */
export const exibirEscolha = <T,>({ titulo, ...escolha }: Escolha<T>): Promise<Opcao<T> | undefined> =>
  exibirBottomSheetGlobal<Opcao<T>>(
    (escolher) => (
      <View role="radiogroup" aria-label={titulo}>
        <Opcoes {...escolha} aoEscolher={escolher} />
      </View>
    ),
    { titulo },
  );

interface OpcoesProps<T> extends Omit<Escolha<T>, 'titulo'> {
  readonly aoEscolher: (opcao: Opcao<T>) => void;
}

/**
 * Returns bare rows without a wrapper; the `radiogroup` around them comes from `exibirEscolha`.
 */
function Opcoes<T>({ opcoes, escolhida, aoEscolher }: OpcoesProps<T>) {
  const { primaria } = usePaleta();
  return opcoes.map((opcao) => {
    // Compared by identity: an object equal in content but not the same instance leaves its row
    // unmarked.
    const marcada = opcao.valor === escolhida;
    return (
      <Pressable
        key={opcao.rotulo}
        role="radio"
        aria-checked={marcada}
        onPress={() => aoEscolher(opcao)}
        style={({ pressed }) => [estilos.opcao, pressed && estilos.tocada]}
      >
        {icone(marcada ? 'radio-button-checked' : 'radio-button-unchecked')({
          size: 24,
          color: marcada ? primaria : textoCinza,
        })}
        <View style={estilos.textos}>
          <Text style={estilos.rotulo}>{opcao.rotulo}</Text>
          {opcao.detalhe !== undefined && <Text style={estilos.detalhe}>{opcao.detalhe}</Text>}
        </View>
      </Pressable>
    );
  });
}

/**
 * `Opcoes` uses these above their declaration, which works because it runs only on rendering,
 * after the module has loaded.
 */
const { preto12, preto87, textoCinza } = AppPalette;
const estilos = StyleSheet.create({
  opcao: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    minHeight: 52,
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
  tocada: { backgroundColor: preto12 },
  textos: { flex: 1, gap: 2 },
  rotulo: { ...estilosDeTexto.bodyLarge, lineHeight: 20, color: preto87 },
  detalhe: { ...estilosDeTexto.bodyMedium, lineHeight: 17, color: textoCinza },
});
