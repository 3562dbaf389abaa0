import type { ComponentProps, ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { fonte } from '#/ui/fontes';
import { comOrdemDeLeitura, lidoEm } from '#/ui/ordemDeLeitura';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { sombra } from '#/ui/sombra';
import { Botao } from './Botao';
import { BotaoDeIcone } from './BotaoDeIcone';
import { icone } from './icone';

export interface AcaoDaTela {
  readonly rotulo: string;
  readonly aoTocar: () => void;
}

interface AcaoDoRodape extends AcaoDaTela {
  /** For an action that still lacks something. The screen must say what. */
  readonly desabilitada?: boolean;
  readonly emCurso?: boolean;
}

interface AcoesDaTelaProps {
  /** What people most likely want to do on this screen, if it is possible now. */
  readonly principal?: AcaoDoRodape | false | undefined;
  /** The opposite of the main action, such as to refuse instead of to approve. */
  readonly recusa?: AcaoDoRodape | undefined;
  /** The button to add something, for people who may. */
  readonly adicionar?: AcaoDaTela | false | undefined;
  readonly children: ReactNode;
}

/**
 * A screen's content with its main actions in a row below, so that they never cover what people read or tap. Next to a
 * main action, the button to add something is only a "+".
 */
export function AcoesDaTela({ principal, recusa, adicionar, children }: AcoesDaTelaProps) {
  const { erro, cinza, primaria, sobrePrimaria } = usePaleta();
  return (
    <View style={[estilos.tela, comOrdemDeLeitura]}>
      <View style={estilos.tela}>{children}</View>
      {(principal || adicionar) && (
        // A screen with a button to add something has a list, which may be too long to go through with the Tab key. So
        // this key reaches the button first.
        <View style={[estilos.rodape, adicionar && lidoEm(-1)]}>
          {principal && recusa && (
            <Botao
              mode="outlined"
              textColor={erro}
              style={[estilos.principal, { borderColor: recusa.desabilitada ? cinza : erro }]}
              labelStyle={estilos.recusa}
              disabled={recusa.desabilitada ?? false}
              loading={recusa.emCurso ?? false}
              onPress={recusa.aoTocar}
            >
              {recusa.rotulo}
            </Botao>
          )}
          {principal && (
            <Botao
              mode="contained"
              style={estilos.principal}
              disabled={principal.desabilitada ?? false}
              loading={principal.emCurso ?? false}
              onPress={principal.aoTocar}
            >
              {principal.rotulo}
            </Botao>
          )}
          {adicionar &&
            (principal ? (
              <BotaoDeIcone
                icon={icone('add')}
                iconColor={sobrePrimaria}
                accessibilityLabel={adicionar.rotulo}
                onPress={adicionar.aoTocar}
                style={[estilos.adicionar, { backgroundColor: primaria }]}
              />
            ) : (
              <Botao mode="contained" icon="add" style={estilos.principal} onPress={adicionar.aoTocar}>
                {adicionar.rotulo}
              </Botao>
            ))}
        </View>
      )}
    </View>
  );
}

/** Content that scrolls as a whole. */
export const PaginaQueRola = ({ contentContainerStyle, ...props }: ComponentProps<typeof ScrollView>) => (
  <ScrollView
    keyboardShouldPersistTaps="handled"
    {...props}
    contentContainerStyle={[contentContainerStyle, estilos.pagina]}
  />
);

/** The style of the row in which a screen's main action stands. */
export const CHAO_DAS_ACOES = {
  paddingVertical: 10,
  backgroundColor: AppPalette.branco,
  boxShadow: sombra(-1, 6, 0.12),
} as const;

const estilos = StyleSheet.create({
  tela: { flex: 1, overflow: 'hidden' },
  rodape: {
    ...CHAO_DAS_ACOES,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
  },
  principal: { flex: 1 },
  recusa: { ...fonte(700), fontSize: 16 },
  adicionar: { margin: 0 },
  pagina: { paddingBottom: 16 },
});
