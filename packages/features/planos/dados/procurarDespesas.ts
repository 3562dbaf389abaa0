import { ehPaginaCheia } from '#/core/paginacao/ListaPaginada';
import type { Despesa } from '#/models/despesas';
import type { PlanosDataSource } from './PlanosDataSource';

/**
 * Expenses by their signals, in all plans of a person, the latest first: for what the back-end puts into a plan of
 * its own choice, when its answer was lost.
 */
export async function procurarDespesas(
  planos: PlanosDataSource,
  idUsuario: number | undefined,
  sinais: readonly string[],
  sinalDe: (despesa: Despesa) => string | undefined,
): Promise<ReadonlyMap<string, Despesa>> {
  const achadas = new Map<string, Despesa>();
  for (let pagina = 1; achadas.size < sinais.length; pagina++) {
    const lidos = await planos.consultarPlanos({ pagina, idUsuario, ordenacao: 'DataInicio' });
    for (const { id: idPlano, despesas } of lidos) {
      for (const despesa of despesas) {
        const sinal = sinalDe(despesa);
        if (sinal !== undefined && sinais.includes(sinal)) achadas.set(sinal, despesa.copyWith({ idPlano }));
      }
    }
    if (!ehPaginaCheia(lidos)) break;
  }
  return achadas;
}
