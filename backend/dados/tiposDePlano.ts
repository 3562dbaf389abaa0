import type { Dados } from '../nucleo/dados';
import type { Registro } from '../nucleo/formas';
import { perfisDePolitica } from './perfisDePolitica';

export const tiposDePlano = (dados: Dados) =>
  ({
    nacional: { id: 151, nome: 'Viagem nacional', categoria: 'PlanoDeDespesa', moeda: 'BRL' },
    /** Without a currency: people choose it when they create the plan. */
    internacional: { id: 152, nome: 'Viagem internacional', categoria: 'PlanoDeDespesa' },
    projeto: { id: 153, nome: 'Projeto', categoria: 'PlanoDeDespesa', moeda: 'USD' },
    /** Only for meals and taxis. */
    obra: {
      id: 154,
      nome: 'Visita a obra',
      categoria: 'PlanoDeDespesa',
      moeda: 'BRL',
      perfilPolitica: dados.ler(perfisDePolitica).soRefeicaoETaxi,
    },
  }) satisfies Record<string, Registro<'TipoDePlano'>>;
