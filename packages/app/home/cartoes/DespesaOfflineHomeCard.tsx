import { abrirFormularioDeDespesa } from '#/features/despesas/formulario/abrirFormularioDeDespesa';
import { ItemPlanoCard } from '#/features/planos/cartoes/ItemPlanoCard';
import { AcoesDoItemDoPlano } from '#/features/planos/plano/item/AcoesDoItemDoPlano';
import type { CartaoProps } from '#/features/viagens/eventos/ObjetosDosEventos';
import type { Despesa } from '#/models/despesas';
import { ItemExcluivel } from './ItemExcluivel';

/** The card of an expense that wasn't sent yet, or was refused by its plan. */
export function DespesaOfflineHomeCard({ evento, objeto: despesa }: CartaoProps<Despesa>) {
  return (
    <ItemExcluivel evento={evento} nome={despesa.nome}>
      <ItemPlanoCard
        item={despesa}
        exibirCategoria
        exibirStatus
        aoTocar={() => void abrirFormularioDeDespesa({ despesa })}
        // No buttons while the expense is being sent: people would close the plan's accounts without it.
        rodape={despesa.planoInvalido && <AcoesDoItemDoPlano idPlano={evento.idPai} item={despesa} />}
      />
    </ItemExcluivel>
  );
}
