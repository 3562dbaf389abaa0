import { useCallback } from 'react';
import { translate } from '#/core/i18n/traducoes';
import type { AbaDoPlanoProps } from '#/features/planos/plano/abas/AbaDoPlanoProps';
import { LinhaDoItem } from '#/features/planos/plano/abas/LinhaDoItem';
import { ListaDaAba } from '#/features/planos/plano/abas/ListaDaAba';
import { MolduraDaAba } from '#/features/planos/plano/abas/MolduraDaAba';
import { abrirPaginaDoPlano } from '#/features/planos/plano/abrirPaginaDoPlano';
import { podeAdicionarAdiantamento } from '#/features/planos/plano/direitos';
import { abrirItemPlanoModal } from '#/features/planos/plano/item/abrirItemPlanoModal';
import type { ItemDePlano } from '#/models/despesas';

/** The tab with the planned items, except for travel services. */
export function AbaPlanejamentoDoPlano({ estado, enviar, usuario }: AbaDoPlanoProps) {
  const { plano, planejamentos, cancelado } = estado;
  const rotulo = translate('adicionar_adiantamento');
  const aoTocar = () =>
    abrirPaginaDoPlano({ idPlano: plano.id, pagina: 'planejamento/new', titulo: rotulo, enviar });
  const abrir = useCallback(
    (item: ItemDePlano) => abrirItemPlanoModal({ item, plano, cancelado, enviar }),
    [plano, cancelado, enviar],
  );
  return (
    <MolduraDaAba
      estado={estado}
      enviar={enviar}
      adicionar={podeAdicionarAdiantamento(usuario, plano) && { rotulo, aoTocar }}
    >
      <ListaDaAba
        itens={planejamentos}
        chave={({ id }) => String(id)}
        desenhar={(item) => (
          <LinhaDoItem
            item={item}
            icone={item.tipo?.categoria ?? ''}
            tipo={item.tipo?.nome}
            moeda={plano.moeda}
            status={item.status}
            aoTocar={abrir}
          />
        )}
        imagem="plano_planejamento_vazio"
        ausencia="ausencia_de_itens"
      />
    </MolduraDaAba>
  );
}
