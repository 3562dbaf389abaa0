import type { Plano } from '#/models/planos';
import type { UsuarioExpense } from '#/models/usuarios';

export const podeAdicionarDespesa = (usuario: UsuarioExpense): boolean =>
  usuario.isFinanceiro || (usuario.isSolicitante && usuario.registraDespesa);

export const podeAdicionarAdiantamento = (usuario: UsuarioExpense, plano: Plano): boolean =>
  plano.estaAberto && (usuario.isFinanceiro || (usuario.isSolicitante && usuario.solicitaAdiantamentos));
