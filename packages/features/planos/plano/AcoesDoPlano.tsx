/*
 * Offers a button for editing the plan and one for a menu, whose entries depend on the user and on
 * whether the plan is open. The menu is put together on each render, so it follows the current
 * plan. Its entries send events through `enviar`; only cancelling looks for impediments and asks
 * for confirmation before that.
 */
import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { impedimentosDoCancelamento } from '#/features/planos/dados/impedimentosDoCancelamento';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { AcaoDaBarra } from '#/ui/componentes/AcaoDaBarra';
import { exibirOpcoes, type OpcaoDeMenu } from '#/ui/dialogos/exibirOpcoes';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import type { AbaDoPlanoProps } from './abas/AbaDoPlanoProps';
import { abrirPaginaDoPlano } from './abrirPaginaDoPlano';
import { exibirImpedimentos } from './exibirImpedimentos';

/** The buttons in the app bar for what people can do with the whole plan. */
export function AcoesDoPlano({ estado: { plano }, enviar, usuario }: AbaDoPlanoProps) {
  const planos = useDoEscopo(PlanoRepository);
  const cancelar = async () => {
    const impedimentos = impedimentosDoCancelamento(plano, usuario);
    // Impediments are shown in place of the question, so that nobody confirms a cancelling that
    // can't go ahead.
    if (impedimentos.length) return void exibirImpedimentos(impedimentos);
    const confirmou = await mostrarDialogoDescricao({
      titulo: translate('confirmacao_cancelar_plano'),
      descricao: translate('aviso_confirmacao_cancelar_plano'),
      sim: translate('cancelar_plano'),
      nao: translate('voltar'),
      perigosa: true,
    });
    if (confirmou) enviar({ caso: 'CancelarPlanoEvent', usuario });
  };
  const opcoes: OpcaoDeMenu[] = [
    {
      rotulo: translate('sincronizar'),
      icone: 'sync',
      acao: () => enviar({ caso: 'SincronizarPlanoEvent', aPedido: true }),
    },
  ];
  // Closing and reopening exclude each other: an open plan offers the first, any other plan the
  // second, and both need `isFinanceiro`.
  if (usuario.isFinanceiro && plano.estaAberto) {
    const fechar = () => enviar({ caso: 'FecharPlanoEvent' });
    opcoes.push({ rotulo: translate('fechar_plano'), icone: 'lock-outline', acao: fechar });
  }
  if (usuario.isFinanceiro && !plano.estaAberto) {
    const reabrir = () => enviar({ caso: 'ReabrirPlanoEvent' });
    opcoes.push({ rotulo: translate('reabrir_plano'), icone: 'lock-open', acao: reabrir });
  }
  // This entry doesn't depend on the user; whether something about the user stands in the way is
  // found out in `cancelar`, after the tap.
  if (plano.estaAberto) {
    opcoes.push({
      rotulo: translate('cancelar_plano'),
      icone: 'delete-outline',
      perigosa: true,
      acao: cancelar,
    });
  }
  const editar = translate('editar_plano');
  return (
    <>
      <AcaoDaBarra
        nome="edit"
        rotulo={editar}
        aoTocar={() => abrirPaginaDoPlano(planos, { idPlano: plano.id, pagina: 'edit', titulo: editar })}
      />
      <AcaoDaBarra nome="more-vert" rotulo={translate('opcoes')} aoTocar={() => exibirOpcoes(opcoes)} />
    </>
  );
}
