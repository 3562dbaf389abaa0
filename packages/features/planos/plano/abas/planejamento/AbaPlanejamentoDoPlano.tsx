import { FlashList } from '@shopify/flash-list';
import { Text } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import type { AbaDoPlanoProps } from '#/features/planos/plano/abas/AbaDoPlanoProps';
import { MolduraDaAba } from '#/features/planos/plano/abas/MolduraDaAba';
import { podeAdicionarAdiantamento } from '#/features/planos/plano/direitos';
import { abrirPaginaDoPlano } from '#/features/planos/plano/portas/abrirPaginaDoPlano';

/** What was foreseen, apart from travel services. */
export function AbaPlanejamentoDoPlano({ estado, enviar, usuario }: AbaDoPlanoProps) {
  const { plano, planejamentos } = estado;
  const rotulo = translate('adiantamento');
  const aoTocar = () =>
    abrirPaginaDoPlano({ idPlano: plano.id, pagina: 'planejamento/new', titulo: rotulo, enviar });
  return (
    <MolduraDaAba
      estado={estado}
      enviar={enviar}
      adicionar={podeAdicionarAdiantamento(usuario, plano) && { rotulo, aoTocar }}
    >
      <FlashList
        data={planejamentos}
        keyExtractor={({ id }) => `${id}`}
        renderItem={({ item }) => <Text>{item.nome}</Text>}
      />
    </MolduraDaAba>
  );
}
