import type { ComponentProps, ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { fonte } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { Botao } from './Botao';
import { BotaoDeIcone } from './BotaoDeIcone';
import { icone } from './icone';

export interface AcaoDaTela {
  readonly rotulo: string;
  readonly aoTocar: () => void;
}

interface AcaoDoRodape extends AcaoDaTela {
  /** Something is still missing for it, and the screen says what. */
  readonly desabilitada?: boolean;
  readonly emCurso?: boolean;
}

interface AcoesDaTelaProps {
  /** The one thing that people most likely want here, if it can be done now. */
  readonly principal?: AcaoDoRodape | false | undefined;
  /** The other answer, where the main action is one of two; it looks as if something were refused. */
  readonly recusa?: AcaoDoRodape | undefined;
  /** For those who may add something. */
  readonly adicionar?: AcaoDaTela | false | undefined;
  readonly children: ReactNode;
}

/**
 * A screen's content with what can be done there, in a row of its own under it: nothing floats over what people read and
 * tap. Beside the main action, adding is a "+" at the end of the row.
 */
export function AcoesDaTela({ principal, recusa, adicionar, children }: AcoesDaTelaProps) {
  const { erro, cinza, primaria, sobrePrimaria } = usePaleta();
  return (
    <View style={estilos.tela}>
      <View style={estilos.tela}>{children}</View>
      {(principal || adicionar) && (
        <View style={estilos.rodape}>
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

/** A page that scrolls as a whole. */
export const PaginaQueRola = ({ contentContainerStyle, ...props }: ComponentProps<typeof ScrollView>) => (
  <ScrollView
    keyboardShouldPersistTaps="handled"
    {...props}
    contentContainerStyle={[contentContainerStyle, estilos.pagina]}
  />
);

/** What the main action of every screen stands on. */
export const CHAO_DAS_ACOES = {
  paddingVertical: 10,
  backgroundColor: AppPalette.branco,
  boxShadow: '0 -1px 6px rgba(0, 0, 0, 0.12)',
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
