/*
 * Works out why a person can't cancel a plan by pairing each condition with a translation key and
 * keeping the keys whose condition holds. An empty result means that nothing stands in the way.
 */
import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
import type { Plano } from '#/models/planos';
import type { ServicoDoPlano } from '#/models/servicosDoPlano';
import type { UsuarioExpense } from '#/models/usuarios';

type Impedimento = readonly [impede: boolean, motivo: ChaveDeTraducao];

/**
 * Only an explicit false counts as not deleted; null or undefined makes the service inactive. The
 * ?? chain passes over null and undefined until it finds a trip or an id.
 */
const estaAtivo = ({ excluido, viagem, idViagem, idPedido }: ServicoDoPlano): boolean =>
  excluido === false && Boolean(viagem ?? idViagem ?? idPedido);

/** All reasons why this person can't cancel this plan. */
export function impedimentosDoCancelamento(
  plano: Plano,
  usuario: UsuarioExpense,
): readonly ChaveDeTraducao[] {
  const { favorecido, solicitante, despesas, planejamento, servicos } = plano;
  const participa = [favorecido.id, solicitante.id].includes(usuario.id);
  const controla = usuario.grupos.some(({ controlaPlano }) => controlaPlano);

  // Any item without a service blocks here, paid or not. People in finance skip this list, so an
  // advance stops them only once it is paid.
  const deQuemNaoEhFinanceiro: readonly Impedimento[] = [
    [!participa && !controla, 'usuario_deve_ser_favorecido_solicitante_ou_grupo_controla_plano'],
    [!plano.estaAberto, 'plano_deve_estar_aberto'],
    [
      despesas.some(({ status }) => status.toLowerCase() !== 'criado'),
      'nao_pode_possuir_despesa_diferente_de_criado',
    ],
    [planejamento.some(({ servico }) => !servico), 'nao_pode_possuir_adiantamento'],
  ];
  const deTodos: readonly Impedimento[] = [
    [despesas.some(({ conciliado }) => conciliado), 'nao_pode_possuir_despesa_conciliada'],
    [servicos.some(estaAtivo), 'nao_pode_possuir_servico_ativo'],
    [
      planejamento.some(({ pagamento }) => pagamento?.status.toLowerCase() === 'pago'),
      'nao_pode_possuir_adiantamento_pago',
    ],
    [!usuario.excluiPlano, 'usuario_deve_possuir_flag_exclui_plano'],
  ];
  // Keeps the order of the two lists, which the tests rely on.
  return [...(usuario.isFinanceiro ? [] : deQuemNaoEhFinanceiro), ...deTodos].flatMap(([impede, motivo]) =>
    impede ? [motivo] : [],
  );
}
