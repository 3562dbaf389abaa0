import type { Plano } from '#/models/planos';
import type { Usuario, UsuarioExpense } from '#/models/usuarios';

export const podeCriarPlanos = ({ expense, criaPlano }: Usuario): boolean =>
  Boolean(expense?.financeiro || (expense?.solicitante && criaPlano));

export const podeAdicionarDespesa = (usuario: UsuarioExpense): boolean =>
  usuario.isFinanceiro || (usuario.isSolicitante && usuario.registraDespesa);

export const podeAdicionarAdiantamento = (usuario: UsuarioExpense, plano: Plano): boolean =>
  plano.estaAberto && (usuario.isFinanceiro || (usuario.isSolicitante && usuario.solicitaAdiantamentos));
