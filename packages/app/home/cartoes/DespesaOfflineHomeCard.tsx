import { useHomeEventos } from '#/app/home/contexto';
import { useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { abrirFormularioDeDespesa } from '#/features/despesas/formulario/abrirFormularioDeDespesa';
import { ItemPlanoCard } from '#/features/planos/cartoes/ItemPlanoCard';
import { AcoesDoItemDoPlano } from '#/features/planos/plano/item/AcoesDoItemDoPlano';
import type { CartaoProps } from '#/features/viagens/eventos/ObjetosDosEventos';
import type { Despesa } from '#/models/despesas';
import { ExcluirAoDeslizar } from '#/ui/cartoes/ExcluirAoDeslizar';

/** An expense that its plan doesn't have yet, or doesn't take. */
export function DespesaOfflineHomeCard({ evento, objeto: despesa }: CartaoProps<Despesa>) {
  const [{ emExclusao }, enviar] = useEstado(useHomeEventos());
  return (
    <ExcluirAoDeslizar
      key={evento.id}
      rotulo={translate('excluir_despesa')}
      excluindo={emExclusao.some((outro) => outro.igualA(evento))}
      aoExcluir={() => enviar({ caso: 'ExcluirDaLinhaDoTempoEvent', evento })}
    >
      <ItemPlanoCard
        item={despesa}
        exibirCategoria
        exibirStatus
        aoTocar={() => void abrirFormularioDeDespesa({ despesa })}
        // As long as it is on its way, nobody should close the accounts without it.
        rodape={despesa.planoInvalido && <AcoesDoItemDoPlano idPlano={evento.idPai} despesa={despesa} />}
      />
    </ExcluirAoDeslizar>
  );
}
