import { ScrollView, StyleSheet, Text } from 'react-native';
import type { AbaDoPlanoProps } from '#/features/planos/plano/abas/AbaDoPlanoProps';
import { ESPACO_DOS_BOTOES, MolduraDaAba } from '#/features/planos/plano/abas/MolduraDaAba';
import { estilosDeTexto } from '#/ui/fontes';

/** What a plan is about, and what it comes to. */
export const AbaSumarioDoPlano = ({ estado, enviar }: AbaDoPlanoProps) => (
  <MolduraDaAba estado={estado} enviar={enviar}>
    <ScrollView contentContainerStyle={estilos.conteudo}>
      <Text style={estilosDeTexto.titleMedium}>{estado.plano.titulo}</Text>
    </ScrollView>
  </MolduraDaAba>
);

const estilos = StyleSheet.create({ conteudo: { padding: 16, paddingBottom: ESPACO_DOS_BOTOES } });
