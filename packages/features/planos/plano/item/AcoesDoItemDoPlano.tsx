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
 * Under the card of something that belongs to a plan: its next step, or the way to another plan when this one refused
 * it. The plan is read when people ask for it, so that a screen full of cards costs nothing more.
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
      solicitacaoDoPlano({ plano, permitePrestacaoDeContas: true, permiteSolicitacaoDeAutorizacao: true });
    // People see there why nothing is to be asked for: the plan was closed, or can't be fetched.
    if (!solicitacao) return void abrirRota('/plano', { idPlano });
    // Whoever wants to account for a lunch doesn't expect to be asked who approves a flight.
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
