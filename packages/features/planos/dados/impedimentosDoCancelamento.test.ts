/*
 * Checks which reasons impedimentosDoCancelamento gives for a plan and a person, and in which
 * order. Each row changes a plan that nothing blocks, or a user who may delete plans, just enough
 * to bring out certain reasons. The last two rows break many rules at once, to show the full order
 * and which reasons the finance department is spared.
 */
import { expect, test } from 'vitest';
import { despesa, itemDePlanejamento, plano as json, servico } from '#/models/exemplos';
import { Plano } from '#/models/planos';
import { UsuarioExpense } from '#/models/usuarios';
import { impedimentosDoCancelamento } from './impedimentosDoCancelamento';

const USUARIO = 70;
const pessoa = (id: number) => ({ id, nome: 'Ana', primeiroNome: 'Ana', sobrenome: 'Duarte' });
/**
 * The starting point without any reason: open, nothing in its lists, and user 70 is its
 * favorecido. Rows override single fields of it.
 */
const vazio = {
  ...json,
  status: 'Aberto',
  favorecido: pessoa(USUARIO),
  solicitante: pessoa(8),
  despesas: [],
  itensDePlanejamento: [],
  servicos: [],
};
/**
 * Blocks nothing by itself, because its status is the one allowed and it isn't conciliado.
 */
const criada = { ...despesa, status: 'criado', conciliado: false };
/**
 * Without a servico the item counts as an advance, and without a pagamento as an unpaid one.
 */
const adiantamento = { ...itemDePlanejamento, servico: null, pagamento: null };
/**
 * The status is in capitals on purpose: the code compares it in lower case, so "PAGO" must count
 * as "pago".
 */
const pago = {
  ...adiantamento,
  pagamento: { id: 1, tipo: 'Adiantamento', valor: 10, moeda: 'BRL', status: 'PAGO' },
};
const ativo = { ...servico, excluido: false };

const NAO_PARTICIPA = 'usuario_deve_ser_favorecido_solicitante_ou_grupo_controla_plano';
const SEM_DIREITO = 'usuario_deve_possuir_flag_exclui_plano';
/**
 * Neither 9 nor 8, who asked for the plan, is user 70.
 */
const deOutros = { ...vazio, favorecido: pessoa(9) };
/**
 * Breaks each rule about the plan itself. The second expense brings both expense reasons, and the
 * one paid item brings two more: it is an advance, and it is paid.
 */
const cheio = {
  ...deOutros,
  status: 'Fechado',
  despesas: [criada, { ...criada, status: 'Autorizacao', conciliado: true }],
  itensDePlanejamento: [pago],
  servicos: [ativo],
};
const financeiro = { expense: { financeiro: true } };
const controla = { grupos: [{ id: 1, nome: 'Controladoria', controlaPlano: true }] };

// A row holds its title, the plan's JSON, what differs in the user, and the expected reasons.
test.each<[string, object, object, string[]]>([
  ['their own empty plan', vazio, {}, []],
  ['a plan that they asked for', { ...deOutros, solicitante: pessoa(USUARIO) }, {}, []],
  ['somebody else’s plan', deOutros, {}, [NAO_PARTICIPA]],
  ['somebody else’s plan, in a group that controls plans', deOutros, controla, []],
  ['no right to delete plans', vazio, { excluiPlano: null }, [SEM_DIREITO]],
  ['new expenses', { ...vazio, despesas: [criada] }, {}, []],
  [
    'a paid advance',
    { ...vazio, itensDePlanejamento: [pago] },
    financeiro,
    ['nao_pode_possuir_adiantamento_pago'],
  ],
  ['an unpaid advance', { ...vazio, itensDePlanejamento: [adiantamento] }, financeiro, []],
  ['an active service', { ...vazio, servicos: [ativo] }, {}, ['nao_pode_possuir_servico_ativo']],
  ['a service that may have been deleted', { ...vazio, servicos: [{ ...ativo, excluido: null }] }, {}, []],
  [
    'a service without a trip',
    { ...vazio, servicos: [{ ...ativo, viagem: null, idViagem: null, idPedido: null }] },
    {},
    [],
  ],
  [
    'everything at once',
    cheio,
    { excluiPlano: false },
    [
      NAO_PARTICIPA,
      'plano_deve_estar_aberto',
      'nao_pode_possuir_despesa_diferente_de_criado',
      'nao_pode_possuir_adiantamento',
      'nao_pode_possuir_despesa_conciliada',
      'nao_pode_possuir_servico_ativo',
      'nao_pode_possuir_adiantamento_pago',
      SEM_DIREITO,
    ],
  ],
  [
    'everything at once, in the finance department',
    cheio,
    { ...financeiro, excluiPlano: false },
    [
      'nao_pode_possuir_despesa_conciliada',
      'nao_pode_possuir_servico_ativo',
      'nao_pode_possuir_adiantamento_pago',
      SEM_DIREITO,
    ],
  ],
])('reasons why a plan can’t be cancelled: %s', (_, plano, usuario, motivos) => {
  // The row's fields are spread last, so that excluiPlano: null or false replaces the true given
  // here.
  const quem = UsuarioExpense.fromJson({ ...pessoa(USUARIO), excluiPlano: true, ...usuario });
  // toEqual compares arrays by position, so reasons in another order fail as well.
  expect(impedimentosDoCancelamento(Plano.fromJson(plano), quem)).toEqual(motivos);
});
