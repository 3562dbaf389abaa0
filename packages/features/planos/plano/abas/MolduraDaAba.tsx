import type { ReactNode } from 'react';
import { useDoEscopo } from '#/base/react';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { solicitacaoDoPlano } from '#/features/planos/plano/SolicitarAutorizacaoOuPrestacaoDeContasButton';
import { type AcaoDaTela, AcoesDaTela } from '#/ui/componentes/AcoesDaTela';
import type { AbaDoPlanoProps } from './AbaDoPlanoProps';

interface MolduraDaAbaProps extends Pick<AbaDoPlanoProps, 'estado'> {
  /** The button to add something, for people who may. */
  readonly adicionar?: AcaoDaTela | false;
  readonly children: ReactNode;
}

/**
 * The frame of a tab: its content, and buttons for the plan's next step and to add something. A
 * cancelled plan has no buttons.
 */
export function MolduraDaAba({ estado: { plano, cancelado }, adicionar, children }: MolduraDaAbaProps) {
  const planos = useDoEscopo(PlanoRepository);
  if (cancelado) return children;
  const solicitacao = solicitacaoDoPlano({
    plano,
    planos,
    permitePrestacaoDeContas: true,
    permiteSolicitacaoDeAutorizacao: true,
  });
  return (
    <AcoesDaTela principal={solicitacao} adicionar={adicionar}>
      {children}
    </AcoesDaTela>
  );
}
