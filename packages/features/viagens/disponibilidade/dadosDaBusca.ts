import type { DataHora } from '#/base/DataHora';
import type { Campos } from '#/core/formularios/Formulario';
import type { AeroportoDisponibilidade, BuscaDeVoos } from '#/models/disponibilidade';
import type { ResultadoModal } from '#/ui/dialogos/exibirModal';

/** The values of the search form. */
export interface DadosDaBusca {
  readonly idaEVolta: boolean;
  readonly origem: AeroportoDisponibilidade | undefined;
  readonly destino: AeroportoDisponibilidade | undefined;
  /** The chosen days. The day of the return is kept while people look at one way only. */
  readonly datas: ResultadoModal | undefined;
}

export const BUSCA_VAZIA: DadosDaBusca = {
  idaEVolta: true,
  origem: undefined,
  destino: undefined,
  datas: undefined,
};

const escolhido = (aeroporto: AeroportoDisponibilidade | undefined) =>
  aeroporto ? undefined : 'pedido_aeroporto';

export const CAMPOS_DA_BUSCA: Campos<DadosDaBusca> = {
  idaEVolta: { rotulo: 'ida_e_volta' },
  origem: { rotulo: 'saindo_de', regra: escolhido },
  destino: { rotulo: 'chegando_em', regra: escolhido },
  datas: {
    rotulo: 'datas_da_viagem',
    regra: (datas, { idaEVolta }) => {
      if (diasDaBusca(datas, idaEVolta).length === (idaEVolta ? 2 : 1)) return undefined;
      return idaEVolta ? 'pedido_datas_ida_e_volta' : 'pedido_data_ida';
    },
  },
};

/**
 * The days to search for: departure and return. The return is left out for one way, or if it lies before the departure.
 */
export function diasDaBusca(datas: ResultadoModal | undefined, idaEVolta: boolean): readonly DataHora[] {
  if (!datas) return [];
  const { inicio, fim } = datas;
  return idaEVolta && fim && fim.comparar(inicio) >= 0 ? [inicio, fim] : [inicio];
}

/** The search that the form describes; nothing if it isn't complete. */
export function buscaDe({ idaEVolta, origem, destino, datas }: DadosDaBusca): BuscaDeVoos | undefined {
  const [dataIda, dataVolta] = diasDaBusca(datas, idaEVolta);
  return origem && destino && dataIda && { origem, destino, dataIda, dataVolta };
}
