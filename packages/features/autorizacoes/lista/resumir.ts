import { aosPoucos } from '#/base/aosPoucos';
import { itensQueEsperam, totalDosItens } from '#/features/autorizacoes/dados/itensQueEsperam';
import type { Plano } from '#/models/planos';

export interface Resumo {
  /** The sum of what waits, for each currency. */
  readonly saldos: readonly (readonly [moeda: string, total: number])[];
  readonly favorecidos: number;
  readonly itens: number;
}

/** Sums up all items of all plans. It takes pauses, so that the list appears first. */
export async function resumir(planos: readonly Plano[]): Promise<Resumo> {
  const respirar = aosPoucos();
  const saldos = new Map<string, number>();
  const favorecidos = new Set<number>();
  let quantos = 0;
  for (const plano of planos) {
    await respirar();
    const itens = itensQueEsperam(plano);
    quantos += itens.length;
    favorecidos.add(plano.favorecido.id);
    saldos.set(plano.moeda, (saldos.get(plano.moeda) ?? 0) + totalDosItens(itens));
  }
  return { saldos: [...saldos], favorecidos: favorecidos.size, itens: quantos };
}
