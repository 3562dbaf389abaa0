import { FlashList } from '@shopify/flash-list';
import { Text } from 'react-native';
import type { AbaDoPlanoProps } from '#/features/planos/plano/abas/AbaDoPlanoProps';
import { MolduraDaAba } from '#/features/planos/plano/abas/MolduraDaAba';
import { politicasDasReservas, tipoDaPolitica } from '#/features/planos/plano/politicasDasReservas';

/** The rules that hold for a plan and its bookings, and whether they are kept. */
export const AbaPoliticasDoPlano = ({ estado, enviar }: AbaDoPlanoProps) => (
  <MolduraDaAba estado={estado} enviar={enviar}>
    <FlashList
      data={[...estado.plano.politicas, ...politicasDasReservas(estado.plano)]}
      keyExtractor={(_, indice) => `${indice}`}
      renderItem={({ item }) => <Text>{tipoDaPolitica(item)}</Text>}
    />
  </MolduraDaAba>
);
