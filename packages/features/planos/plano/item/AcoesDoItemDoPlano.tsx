import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { modoDaSolicitacao } from '#/features/autorizacoes/solicitacao/modoDaSolicitacao';
import { abrirFormularioDeDespesa } from '#/features/despesas/formulario/abrirFormularioDeDespesa';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { solicitacaoDoPlano } from '#/features/planos/plano/SolicitarAutorizacaoOuPrestacaoDeContasButton';
import { Despesa, type ItemDePlano } from '#/models/despesas';
import { BotaoComIcone } from '#/ui/cartoes/BotaoComIcone';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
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
        permitePrestacaoDeContas: true,
        permiteSolicitacaoDeAutorizacao: true,
      });
    // Open the plan, which shows why there is no next step: it was closed, or can't be fetched.
    if (!solicitacao) return void abrirRota('/plano', { idPlano });
    // People who want to send a lunch don't expect that a flight must be approved first, so explain that.
    const antesDasContas = ehDespesa && !modoDaSolicitacao(plano)?.ehPrestacaoDeContas;
    const descricao = translate('autorizacao_antes_da_prestacao_de_contas');
    if (!antesDasContas || (await mostrarDialogoDescricao({ descricao }))) solicitacao.aoTocar();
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
