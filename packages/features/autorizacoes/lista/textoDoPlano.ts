import { translate } from '#/core/i18n/traducoes';
import type { Linha } from '#/features/autorizacoes/andamento/diferencas';
import { itensQueEsperam, totalDosItens } from '#/features/autorizacoes/dados/itensQueEsperam';
import { rotuloDaFormaDePagamento } from '#/features/despesas/formasDePagamento';
import { oQueSeVe } from '#/features/planos/dados/comoVisto';
import type { Plano } from '#/models/planos';
import { formatarData, formatarNumero, formatarValorComMoeda } from '#/ui/formatadores';

/** What people approve with a plan: the items that wait, although some may violate a policy. */
export const linhasDoPlano = (plano: Plano): readonly Linha[] => [
  ...itensQueEsperam(plano).map((item) => {
    const { nome, tipo = '', data, formaDePagamento: forma } = oQueSeVe(item);
    const valor = formatarValorComMoeda(totalDosItens([item]), plano.moeda);
    return {
      id: item.id,
      partes: [nome, valor, formatarData(data), tipo, forma ? rotuloDaFormaDePagamento(forma) : ''],
    };
  }),
  { partes: [textoDasViolacoes(plano)] },
];

/** How many policies a plan violates; empty if none. */
export function textoDasViolacoes({ quantidadePoliticasVioladas: violadas }: Plano): string {
  if (violadas === 0) return '';
  return `${violadas} ${translate(violadas < 2 ? 'politica_violada' : 'politicas_violadas').toLowerCase()}`;
}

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
