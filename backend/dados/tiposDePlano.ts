import type { Dados } from '../nucleo/dados';
import type { Registro } from '../nucleo/formas';
import { perfisDePolitica } from './perfisDePolitica';

export const tiposDePlano = (dados: Dados) =>
  ({
    nacional: { id: 151, nome: 'Viagem nacional', categoria: 'PlanoDeDespesa', moeda: 'BRL' },
    /** Whoever creates one says in which currency. */
    internacional: { id: 152, nome: 'Viagem internacional', categoria: 'PlanoDeDespesa' },
    projeto: { id: 153, nome: 'Projeto', categoria: 'PlanoDeDespesa', moeda: 'USD' },
    /** Takes meals and taxis only. */
    obra: {
      id: 154,
      nome: 'Visita a obra',
      categoria: 'PlanoDeDespesa',
      moeda: 'BRL',
      perfilPolitica: dados.ler(perfisDePolitica).soRefeicaoETaxi,
    },
  }) satisfies Record<string, Registro<'TipoDePlano'>>;
