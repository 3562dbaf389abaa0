import type { Registro } from '../nucleo/formas';

export const tiposDePlano = () =>
  ({
    nacional: { id: 151, nome: 'Viagem nacional', categoria: 'PlanoDeDespesa', moeda: 'BRL' },
    /** Whoever creates one says in which currency. */
    internacional: { id: 152, nome: 'Viagem internacional', categoria: 'PlanoDeDespesa' },
    projeto: { id: 153, nome: 'Projeto', categoria: 'PlanoDeDespesa', moeda: 'USD' },
  }) satisfies Record<string, Registro<'TipoDePlano'>>;
