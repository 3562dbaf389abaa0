/*
 * Draws a plan's expenses as cards in the frame and list that the tabs share, and lets people add,
 * open and delete them. The expenses, the deletions in progress and the cancelled flag come from
 * `estado`, and this component keeps no state of its own. A deletion goes out through `enviar` as
 * an event, and its progress comes back as the expense's id in `despesasEmExclusao`. Adding and
 * opening call helper functions instead of sending events.
 */
import { useCallback } from 'react';
import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { ItemPlanoCard } from '#/features/planos/cartoes/ItemPlanoCard';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import type { AbaDoPlanoProps } from '#/features/planos/plano/abas/AbaDoPlanoProps';
import { ListaDaAba } from '#/features/planos/plano/abas/ListaDaAba';
import { MolduraDaAba } from '#/features/planos/plano/abas/MolduraDaAba';
import { abrirPaginaDoPlano } from '#/features/planos/plano/abrirPaginaDoPlano';
import { podeAdicionarDespesa } from '#/features/planos/plano/direitos';
import { abrirItemPlanoModal } from '#/features/planos/plano/item/abrirItemPlanoModal';
import type { Despesa, ItemDePlano } from '#/models/despesas';
import { ExcluirAoDeslizar } from '#/ui/cartoes/ExcluirAoDeslizar';

/** The tab with the expenses that don't belong to a travel service. */
export function AbaDespesasDoPlano({ estado, enviar, usuario }: AbaDoPlanoProps) {
  const { plano, despesas, despesasEmExclusao, cancelado } = estado;
  const planos = useDoEscopo(PlanoRepository);
  // A cancelled plan gets no add button, whatever the rights of the user. The same flag picks the
  // text for an empty list, so that it doesn't invite people to add something they can't.
  const podeAdicionar = !cancelado && podeAdicionarDespesa(usuario);
  const rotulo = translate('adicionar_despesa');
  const aoTocar = () =>
    abrirPaginaDoPlano(planos, { idPlano: plano.id, pagina: 'despesa/new', titulo: rotulo });
  // Stays the same function until the plan or its cancelled flag changes, so that the cards don't
  // get a new `aoTocar` on each render.
  const abrir = useCallback(
    (item: ItemDePlano) => abrirItemPlanoModal({ item, plano, cancelado }),
    [plano, cancelado],
  );

  const desenhar = (despesa: Despesa) => {
    const cartao = <ItemPlanoCard item={despesa} exibirStatus aoTocar={abrir} />;
    // An expense can be deleted as long as nobody was asked to approve it.
    if (cancelado || despesa.status !== 'Criado') return cartao;
    return (
      <ExcluirAoDeslizar
        key={despesa.id}
        rotulo={translate('excluir_despesa')}
        nome={despesa.nome}
        excluindo={despesasEmExclusao.includes(despesa.id)}
        aoExcluir={() => enviar({ caso: 'ExcluirDespesaDoPlanoEvent', despesa })}
      >
        {cartao}
      </ExcluirAoDeslizar>
    );
  };

  // The key joins `id` and `idOffline`: two expenses that share an id still get different keys if
  // their `idOffline` differs.
  return (
    <MolduraDaAba estado={estado} adicionar={podeAdicionar && { rotulo, aoTocar }}>
      <ListaDaAba
        itens={despesas}
        chave={({ id, idOffline }) => `${id} ${idOffline}`}
        desenhar={desenhar}
        imagem="plano_despesas_vazio"
        ausencia={podeAdicionar ? 'ausencia_despesas' : 'ausencia_despesas_sem_adicionar'}
      />
    </MolduraDaAba>
  );
}
