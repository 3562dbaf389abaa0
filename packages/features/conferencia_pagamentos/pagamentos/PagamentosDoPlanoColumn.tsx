/*
 * Stacks one plan's entries as cards, handing each card its entry together with the plan. The
 * component is memoised and compares the plan by reference, so a plan changed in place would leave
 * the old cards standing; pass a new object instead.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { chaveDoAcerto } from '#/features/conferencia_pagamentos/dados/PlanoPagamentosRepository';
import type { PlanoPendenteParaPagamento } from '#/models/pagamentos';
import { ESPACO_ENTRE_CARTOES } from '#/ui/componentes/Cartao';
import { PagamentoCard } from './PagamentoCard';

interface PagamentosDoPlanoProps {
  readonly plano: PlanoPendenteParaPagamento;
}

/** The cards of a plan's unsettled payments and repayments. */
export const PagamentosDoPlanoColumn = memo(function PagamentosDoPlanoColumn({
  plano,
}: PagamentosDoPlanoProps) {
  return (
    <View style={estilos.cartoes}>
      {plano.pendentes.map((acerto) => (
        <PagamentoCard key={chaveDoAcerto(acerto)} plano={plano} acerto={acerto} />
      ))}
    </View>
  );
});

const estilos = StyleSheet.create({ cartoes: { gap: ESPACO_ENTRE_CARTOES } });
