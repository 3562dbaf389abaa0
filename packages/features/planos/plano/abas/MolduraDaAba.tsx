import type { ReactNode } from 'react';
import { solicitacaoDoPlano } from '#/features/planos/plano/SolicitarAutorizacaoOuPrestacaoDeContasButton';
import { type AcaoDaTela, AcoesDaTela } from '#/ui/componentes/AcoesDaTela';
import type { AbaDoPlanoProps } from './AbaDoPlanoProps';

interface MolduraDaAbaProps extends Pick<AbaDoPlanoProps, 'estado' | 'enviar'> {
  /** What can be added here, for those who may. */
  readonly adicionar?: AcaoDaTela | false;
  readonly children: ReactNode;
}

/** A tab's content with what can be done: send the plan on, and add something. A cancelled plan stays as it is. */
export function MolduraDaAba({
  estado: { plano, cancelado },
  enviar,
  adicionar,
  children,
}: MolduraDaAbaProps) {
  if (cancelado) return children;
  const solicitacao = solicitacaoDoPlano({
    plano,
    enviar,
    permitePrestacaoDeContas: true,
    permiteSolicitacaoDeAutorizacao: true,
  });
  return (
    <AcoesDaTela principal={solicitacao} adicionar={adicionar}>
      {children}
    </AcoesDaTela>
  );
}
