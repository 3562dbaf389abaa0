import { Pressable, StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import type { NomeDoIcone } from '#/ui/componentes/icone';
import { estilosDeTexto } from '#/ui/fontes';
import { MaterialIcons } from '#/ui/icones/MaterialIcons';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';

export interface OpcaoDeMenu<R = void> {
  readonly rotulo: string;
  readonly icone?: NomeDoIcone;
  /** Shows the option in red, if it can't be undone. */
  readonly perigosa?: boolean;
  // biome-ignore lint/suspicious/noConfusingVoidType: most options do something and answer nothing.
  readonly acao: () => void | Promise<R | undefined>;
}

/**
 * Opens a sheet with several things to do. It closes, and then runs the chosen one and gives its result. `rotulo` is
 * the sheet's name for screen readers.
 */
export async function exibirOpcoes<R = void>(
  opcoes: readonly OpcaoDeMenu<R>[],
  rotulo = translate('opcoes'),
): Promise<R | undefined> {
  const escolhida = await mostrar<OpcaoDeMenu<R>>(
    (fechar) => <Opcoes opcoes={opcoes} aoEscolher={fechar} />,
    { tipo: 'folha', rotulo },
  );
  return (await escolhida?.acao()) ?? undefined;
}

interface OpcoesProps<R> {
  readonly opcoes: readonly OpcaoDeMenu<R>[];
  readonly aoEscolher: (opcao: OpcaoDeMenu<R>) => void;
}

function Opcoes<R>({ opcoes, aoEscolher }: OpcoesProps<R>) {
  const { primaria, erro } = usePaleta();
  return (
    <View role="menu">
      {opcoes.map((opcao, indice) => (
        <Pressable
          key={opcao.rotulo}
          role="menuitem"
          onPress={() => aoEscolher(opcao)}
          style={({ pressed }) => [estilos.opcao, indice > 0 && estilos.seguinte, pressed && estilos.tocada]}
        >
          {opcao.icone && (
            <MaterialIcons
              aria-hidden
              name={opcao.icone}
              size={24}
              color={opcao.perigosa ? erro : primaria}
            />
          )}
          <Text style={[estilos.rotulo, opcao.perigosa && { color: erro }]}>{opcao.rotulo}</Text>
        </Pressable>
      ))}
    </View>
  );
}

const estilos = StyleSheet.create({
  opcao: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    minHeight: 56,
    paddingHorizontal: 16,
    paddingVertical: 12,
  },
  seguinte: { borderTopWidth: StyleSheet.hairlineWidth, borderColor: AppPalette.preto12 },
  tocada: { backgroundColor: AppPalette.preto12 },
  rotulo: { ...estilosDeTexto.bodyLarge, flex: 1, lineHeight: 20, color: AppPalette.preto87 },
});
