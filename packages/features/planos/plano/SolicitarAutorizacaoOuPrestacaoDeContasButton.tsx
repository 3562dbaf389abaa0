import { StyleSheet } from 'react-native';
import { useDoEscopo } from '#/base/react';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import { modoDaSolicitacao } from '#/features/autorizacoes/solicitacao/modoDaSolicitacao';
import { verificarPendenciasESolicitar } from '#/features/autorizacoes/solicitacao/verificarPendenciasESolicitar';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import type { ItemDePlano } from '#/models/despesas';
import type { Plano } from '#/models/planos';
import type { AcaoDaTela } from '#/ui/componentes/AcoesDaTela';
import { Botao } from '#/ui/componentes/Botao';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';

interface SolicitarProps {
  readonly plano: Plano;
  /** The item on which the button stands. If others must be sent before it, people are told so. */
  readonly item?: ItemDePlano;
  /** Whether this button may send the expenses, and not only planned items. */
  readonly permitePrestacaoDeContas?: boolean;
  readonly permiteSolicitacaoDeAutorizacao?: boolean;
  /** Called before the next screen opens. */
  readonly aoAbrir?: () => void;
}

/**
 * The button that requests the plan's next step: the approval of its planned items, or of its expenses. Undefined
 * if nothing waits for that.
 */
export function solicitacaoDoPlano({
  planos,
  plano,
  item,
  permiteSolicitacaoDeAutorizacao,
  permitePrestacaoDeContas = false,
  aoAbrir,
}: SolicitarProps & { readonly planos: PlanoRepository }): AcaoDaTela | undefined {
  const modo = modoDaSolicitacao(plano);
  if (!modo || !(modo.ehPrestacaoDeContas ? permitePrestacaoDeContas : permiteSolicitacaoDeAutorizacao))
    return undefined;
  const aoTocar = async () => {
    aoAbrir?.();
    const motivo = item && porQueEspera(item, plano);
    if (motivo && !(await mostrarDialogoDescricao({ descricao: translate(motivo) }))) return;
    void verificarPendenciasESolicitar(planos, { plano, modo, completarDespesas: permitePrestacaoDeContas });
  };
  return { rotulo: translate(modo.titulo), aoTocar };
}

/** Why a new item isn't among those that are sent now. */
function porQueEspera({ id, status }: ItemDePlano, plano: Plano): ChaveDeTraducao | undefined {
  if (status !== 'Criado' || plano.itensPendentes.some((pendente) => pendente.id === id)) return undefined;
  return plano.ehReenvio ? 'outros_itens_esperam_autorizacao' : 'autorizacao_antes_da_prestacao_de_contas';
}

export function SolicitarAutorizacaoOuPrestacaoDeContasButton(props: SolicitarProps) {
  const planos = useDoEscopo(PlanoRepository);
  const solicitacao = solicitacaoDoPlano({ ...props, planos });
  if (!solicitacao) return null;
  return (
    <Botao mode="contained" onPress={solicitacao.aoTocar} style={estilos.botao}>
      {solicitacao.rotulo}
    </Botao>
  );
}

const estilos = StyleSheet.create({
  // Some languages need many words here, and there is another button beside it.
  botao: { maxWidth: '100%' },
});
