import type { Linha } from '#/features/autorizacoes/andamento/diferencas';
import { itensQueEsperam, totalDosItens } from '#/features/autorizacoes/dados/itensQueEsperam';
import type { Plano } from '#/models/planos';
import { formatarData, formatarNumero, formatarValorComMoeda } from '#/ui/formatadores';

/** What people approve with a plan: the items that wait. */
export const linhasDoPlano = (plano: Plano): readonly Linha[] =>
  itensQueEsperam(plano).map((item) => ({
    id: item.id,
    partes: [item.nome, formatarValorComMoeda(totalDosItens([item]), plano.moeda), formatarData(item.data)],
  }));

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
