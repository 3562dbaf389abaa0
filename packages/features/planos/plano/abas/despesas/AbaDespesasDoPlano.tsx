import { FlashList } from '@shopify/flash-list';
import { Text } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import type { AbaDoPlanoProps } from '#/features/planos/plano/abas/AbaDoPlanoProps';
import { MolduraDaAba } from '#/features/planos/plano/abas/MolduraDaAba';
import { podeAdicionarDespesa } from '#/features/planos/plano/direitos';
import { abrirPaginaDoPlano } from '#/features/planos/plano/portas/abrirPaginaDoPlano';

/** The expenses that belong to no travel service. */
export function AbaDespesasDoPlano({ estado, enviar, usuario }: AbaDoPlanoProps) {
  const idPlano = estado.plano.id;
  const rotulo = translate('adicionar_despesa');
  const aoTocar = () => abrirPaginaDoPlano({ idPlano, pagina: 'despesa/new', titulo: rotulo, enviar });
  return (
    <MolduraDaAba
      estado={estado}
      enviar={enviar}
      adicionar={podeAdicionarDespesa(usuario) && { rotulo, aoTocar }}
    >
      <FlashList
        data={estado.despesas}
        keyExtractor={({ id, idOffline }) => `${id} ${idOffline}`}
        renderItem={({ item }) => <Text>{item.nome}</Text>}
      />
    </MolduraDaAba>
  );
}
