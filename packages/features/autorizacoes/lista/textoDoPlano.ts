import type { Plano } from '#/models/planos';
import { formatarData, formatarNumero } from '#/ui/formatadores';

/** The text in which a search looks for plans: everything that people may remember of one. */
export const textoDoPlano = (plano: Plano): string =>
  [
    plano.id,
    plano.titulo,
    plano.favorecido.nome,
    plano.solicitante.nome,
    plano.status,
    plano.moeda,
    ...[plano.totalDespesas, plano.totalPlanejamento].map(formatarNumero),
    ...[plano.inicio, plano.fim].map(formatarData),
    plano.empresa.nome,
    plano.tipoPlano.nome,
    ...[...plano.despesas, ...plano.planejamento].map(({ nome }) => nome),
  ].join(' ');
