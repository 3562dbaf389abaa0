import type { Plano } from '#/models/planos';
import { formatarData, formatarNumero } from '#/ui/formatadores';

/** All that people may remember of a plan, for searches. */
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
