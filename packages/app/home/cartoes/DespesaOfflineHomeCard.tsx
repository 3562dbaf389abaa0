import { abrirFormularioDeDespesa } from '#/features/despesas/formulario/abrirFormularioDeDespesa';
import { ItemPlanoCard } from '#/features/planos/cartoes/ItemPlanoCard';
import { AcoesDoItemDoPlano } from '#/features/planos/plano/item/AcoesDoItemDoPlano';
import type { CartaoProps } from '#/features/viagens/eventos/ObjetosDosEventos';
import type { Despesa } from '#/models/despesas';
import { ItemExcluivel } from './ItemExcluivel';

/** An expense that its plan doesn't have yet, or doesn't take. */
export function DespesaOfflineHomeCard({ evento, objeto: despesa }: CartaoProps<Despesa>) {
  return (
    <ItemExcluivel evento={evento} nome={despesa.nome}>
      <ItemPlanoCard
        item={despesa}
        exibirCategoria
        exibirStatus
        aoTocar={() => void abrirFormularioDeDespesa({ despesa })}
        // As long as it is on its way, nobody should close the accounts without it.
        rodape={despesa.planoInvalido && <AcoesDoItemDoPlano idPlano={evento.idPai} item={despesa} />}
      />
    </ItemExcluivel>
  );
}
