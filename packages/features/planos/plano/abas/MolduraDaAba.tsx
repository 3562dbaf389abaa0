import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SolicitarAutorizacaoOuPrestacaoDeContasButton } from '#/features/planos/plano/portas/SolicitarAutorizacaoOuPrestacaoDeContasButton';
import { BotaoFlutuante } from '#/ui/componentes/BotaoFlutuante';
import { icone } from '#/ui/componentes/icone';
import type { AbaDoPlanoProps } from './AbaDoPlanoProps';

interface MolduraDaAbaProps extends Pick<AbaDoPlanoProps, 'estado' | 'enviar'> {
  /** What can be added here, for those who may. */
  readonly adicionar?: { readonly rotulo: string; readonly aoTocar: () => void } | false;
  readonly children: ReactNode;
}

/** Lists leave this room at their end, so that the buttons over them hide nothing. */
export const ESPACO_DOS_BOTOES = 88;

/** A tab's content, and over its end the buttons: to send the plan on, and to add something. */
export const MolduraDaAba = ({ estado, enviar, adicionar, children }: MolduraDaAbaProps) => (
  <View style={estilos.aba}>
    {children}
    <View pointerEvents="box-none" style={estilos.botoes}>
      <View pointerEvents="box-none" style={estilos.solicitar}>
        <SolicitarAutorizacaoOuPrestacaoDeContasButton
          plano={estado.plano}
          enviar={enviar}
          prestacaoDeContas
          autorizacao
        />
      </View>
      {adicionar && (
        <BotaoFlutuante
          icon={icone('add')}
          accessibilityLabel={adicionar.rotulo}
          onPress={adicionar.aoTocar}
          style={estilos.adicionar}
        />
      )}
    </View>
  </View>
);

const estilos = StyleSheet.create({
  aba: { flex: 1 },
  botoes: {
    position: 'absolute',
    left: 16,
    right: 16,
    bottom: 16,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 8,
    minHeight: 56,
  },
  solicitar: { flex: 1, alignItems: 'center' },
  adicionar: { borderRadius: 28 },
});
