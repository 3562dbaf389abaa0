import { itensQueEsperam, totalDosItens } from '#/features/autorizacoes/dados/itensQueEsperam';
import type { Plano } from '#/models/planos';

export interface Resumo {
  /** What waits in each currency. */
  readonly saldos: readonly (readonly [moeda: string, total: number])[];
  readonly favorecidos: number;
  readonly itens: number;
}

export function resumir(planos: readonly Plano[]): Resumo {
  const saldos = new Map<string, number>();
  const favorecidos = new Set<number>();
  let quantos = 0;
  for (const plano of planos) {
    const itens = itensQueEsperam(plano);
    quantos += itens.length;
    favorecidos.add(plano.favorecido.id);
    saldos.set(plano.moeda, (saldos.get(plano.moeda) ?? 0) + totalDosItens(itens));
  }
  return { saldos: [...saldos], favorecidos: favorecidos.size, itens: quantos };
}
