/*
 * Draws the agenda's cards for what belongs to a plan: its items, payments, approvals and audits.
 * Each card takes the event and the object behind it, and leaves the layout to a shared card. The
 * cards of items and payments learn the plan's number from the event's idPai, while those of
 * approvals and audits have the plan itself as their object. An item's card fetches its plan only
 * once it is tapped.
 */
import { useDoEscopo } from '#/base/react';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { AutorizacaoPlanoCard } from '#/features/autorizacoes/lista/AutorizacaoPlanoCard';
import { abrirConferenciaDoPlano } from '#/features/conferencia_pagamentos/conferencia/abrirConferenciaDoPlano';
import { itensEmConferencia } from '#/features/conferencia_pagamentos/dados/itensEmConferencia';
import { abrirPagamentoModal } from '#/features/conferencia_pagamentos/detalhes/abrirPagamentoModal';
import { nomeDoAcerto } from '#/features/conferencia_pagamentos/detalhes/nomeDoAcerto';
import { ItemPlanoCard } from '#/features/planos/cartoes/ItemPlanoCard';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { AcoesDoItemDoPlano } from '#/features/planos/plano/item/AcoesDoItemDoPlano';
import { abrirItemPlanoModal } from '#/features/planos/plano/item/abrirItemPlanoModal';
import type { CartaoProps } from '#/features/viagens/eventos/ObjetosDosEventos';
import { Despesa, type ItemDePlano } from '#/models/despesas';
import type { Acerto } from '#/models/pagamentos';
import type { Plano } from '#/models/planos';
import { AvatarUsuarioExpense } from '#/ui/avatares/AvatarUsuarioExpense';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { formatarValorComMoeda } from '#/ui/formatadores';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';
import { ItemExcluivel } from './ItemExcluivel';

export function DespesaHomeCard({ evento, objeto: item }: CartaoProps<ItemDePlano>) {
  const planos = useDoEscopo(PlanoRepository);
  const abrir = async () => {
    // A failed fetch becomes undefined, so that a rejection and a missing plan take the same way
    // out below. Without the catch, a tap while the fetch fails would do nothing but leave an
    // unhandled rejection, since aoTocar drops the promise.
    const plano = await planos.consultarPlanoPorId(evento.idPai).catch(() => undefined);
    if (plano) abrirItemPlanoModal({ item, plano, atalho: 'plano' });
    // Opens the plan's screen, which says why the plan can't be fetched.
    else void abrirRota('/plano', { idPlano: evento.idPai });
  };
  const cartao = (
    <ItemPlanoCard
      item={item}
      exibirCategoria
      exibirStatus
      aoTocar={() => void abrir()}
      rodape={<AcoesDoItemDoPlano idPlano={evento.idPai} item={item} />}
    />
  );
  // Only expenses can be deleted from the agenda; other kinds of item keep the bare card. The
  // check goes by class, so a plain object with an expense's fields would not count as one.
  if (!(item instanceof Despesa)) return cartao;
  return (
    <ItemExcluivel evento={evento} nome={item.nome}>
      {cartao}
    </ItemExcluivel>
  );
}

/** The card of a payment or a repayment. */
export const AcertoTile = ({ evento, objeto: acerto }: CartaoProps<Acerto>) => (
  <CardArredondado
    inicio={<IconeTipoItem tipo="pagamento" tamanho={24} corDoFundo={AppPalette.fundoClaro} />}
    titulo={nomeDoAcerto(acerto)}
    subtitulo={`${translate('plano')} #${evento.idPai}`}
    fim={formatarValorComMoeda(acerto.valor, acerto.moeda)}
    status={acerto.status}
    aoTocar={() => abrirPagamentoModal(acerto)}
  />
);

/** The card of a plan to approve, as in the list of approvals, with the same buttons. */
export const AutorizacaoHomeCard = ({ objeto }: CartaoProps<Plano>) => (
  <AutorizacaoPlanoCard plano={objeto} />
);

/** The card of a plan that waits for its audit. */
export function SolicitacoesDeConferenciaHomeCard({ objeto: plano }: CartaoProps<Plano>) {
  const { id, titulo, favorecido } = plano;
  // Counts only what itensEmConferencia picks from the plan, which need not be all of its items.
  const numero = itensEmConferencia(plano).length;
  // Only a count of exactly 1 takes the singular key: 1 uses 'item', while 0 and 3 both use
  // 'itens'. The word is put in lower case because it becomes part of the subtitle's sentence.
  const itens = `${numero} ${translate(numero === 1 ? 'item' : 'itens').toLowerCase()}`;
  // The status is fixed for this card and isn't read from the plan.
  return (
    <CardArredondado
      inicio={<AvatarUsuarioExpense usuario={favorecido} raio={20} />}
      titulo={titulo}
      subtitulo={preencherParametros(translate('solicitacao_de_conferencia'), [favorecido.nome, itens])}
      fim={`#${id}`}
      status="Conferencia"
      aoTocar={() => void abrirConferenciaDoPlano(id)}
    />
  );
}
