import { FlashList } from '@shopify/flash-list';
import { Text } from 'react-native';
import type { AbaDoPlanoProps } from '#/features/planos/plano/abas/AbaDoPlanoProps';
import { MolduraDaAba } from '#/features/planos/plano/abas/MolduraDaAba';

/** What travel services brought along. */
export const AbaServicosDoPlano = ({ estado, enviar }: AbaDoPlanoProps) => (
  <MolduraDaAba estado={estado} enviar={enviar}>
    <FlashList
      data={estado.itensDeServico}
      keyExtractor={({ id, servico }) => `${id} ${servico?.id}`}
      renderItem={({ item }) => <Text>{item.nome}</Text>}
    />
  </MolduraDaAba>
);
