import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { abrirFormularioDeDespesa } from '#/features/despesas/formulario/abrirFormularioDeDespesa';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { solicitacaoDoPlano } from '#/features/planos/plano/SolicitarAutorizacaoOuPrestacaoDeContasButton';
import { Despesa, type ItemDePlano } from '#/models/despesas';
import { BotaoComIcone } from '#/ui/cartoes/BotaoComIcone';
import { abrirRota } from '#/ui/navegacao';

interface AcoesDoItemDoPlanoProps {
  readonly idPlano: number;
  readonly item: ItemDePlano;
}

/**
 * The button under the card of an item: for the plan's next step, or to choose another plan if this one has refused the
 * item. The plan is only read when people press it, so that many cards don't slow down the screen.
 */
export function AcoesDoItemDoPlano({ idPlano, item }: AcoesDoItemDoPlanoProps) {
  const planos = useDoEscopo(PlanoRepository);
  const ehDespesa = item instanceof Despesa;
  if (ehDespesa && item.planoInvalido) {
    const trocar = () => abrirFormularioDeDespesa({ despesa: item, somenteTrocarPlano: true });
    return <BotaoComIcone icone="swap-horiz" rotulo={translate('trocar_plano')} aoTocar={trocar} />;
  }
  if (item.status !== 'Criado') return null;
  const solicitar = async () => {
    const plano = await planos.consultarPlanoPorId(idPlano).catch(() => undefined);
    const solicitacao =
      plano &&
      solicitacaoDoPlano({
        planos,
        plano,
        item,
        permitePrestacaoDeContas: true,
        permiteSolicitacaoDeAutorizacao: true,
      });
    // Open the plan, which shows why there is no next step: it was closed, or can't be fetched.
    if (solicitacao) solicitacao.aoTocar();
    else void abrirRota('/plano', { idPlano });
  };
  const rotulo = translate(ehDespesa ? 'prestar_contas' : 'solicitar_autorizacao');
  return (
    <BotaoComIcone
      icone="assignment-turned-in"
      rotulo={rotulo}
      descricao={`${rotulo}: ${item.nome}`}
      aoTocar={() => void solicitar()}
    />
  );
}
