import { FlashList } from '@shopify/flash-list';
import { Text } from 'react-native';
import type { AbaDoPlanoProps } from '#/features/planos/plano/abas/AbaDoPlanoProps';
import { MolduraDaAba } from '#/features/planos/plano/abas/MolduraDaAba';

/** Who did what to a plan. */
export const AbaHistoricoDoPlano = ({ estado, enviar }: AbaDoPlanoProps) => (
  <MolduraDaAba estado={estado} enviar={enviar}>
    <FlashList
      data={estado.plano.historico}
      keyExtractor={({ id }) => `${id}`}
      renderItem={({ item }) => <Text>{item.operacao}</Text>}
    />
  </MolduraDaAba>
);
