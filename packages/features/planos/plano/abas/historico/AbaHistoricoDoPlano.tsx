/*
 * Shows the history entries of a plan in the frame and list that the tabs share. It only reads the
 * state and sends no events.
 */
import { useMemo } from 'react';
import type { AbaDoPlanoProps } from '#/features/planos/plano/abas/AbaDoPlanoProps';
import { ListaDaAba } from '#/features/planos/plano/abas/ListaDaAba';
import { MolduraDaAba } from '#/features/planos/plano/abas/MolduraDaAba';
import { ItemDeHistoricoDoPlano } from './ItemDeHistoricoDoPlano';

/** The tab with the history: who has changed what in the plan, the newest entry first. */
export function AbaHistoricoDoPlano({ estado }: AbaDoPlanoProps) {
  const { historico } = estado.plano;
  // `sort` works in place, so it gets a copy; otherwise it would reorder the array that belongs to
  // the state. Sorting runs again when `historico` is another array.
  const recentes = useMemo(() => [...historico].sort((a, b) => b.data.comparar(a.data)), [historico]);
  return (
    <MolduraDaAba estado={estado}>
      <ListaDaAba
        itens={recentes}
        chave={({ id }) => String(id)}
        desenhar={(registro) => <ItemDeHistoricoDoPlano key={registro.id} registro={registro} />}
        imagem="plano_historico_vazio"
        ausencia="ausencia_de_historico"
      />
    </MolduraDaAba>
  );
}
