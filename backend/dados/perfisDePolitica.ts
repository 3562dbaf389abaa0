/*
 * Builds the policy profile that an account can carry as perfilPolitica. Its policies point to the
 * expense types read through dados, and bloqueiaItemSemPoliticaAssociada concerns the types that
 * have no entry.
 */
import type { Dados } from '../nucleo/dados';
import type { Registro } from '../nucleo/formas';
import { tiposDeItem } from './tiposDeItem';

export const perfisDePolitica = (dados: Dados) => {
  const { refeicao, taxi } = dados.ler(tiposDeItem);
  return {
    /** Blocks all types of expenses except meals and taxis. */
    soRefeicaoETaxi: {
      id: 81,
      nome: 'Obras: refeição e táxi',
      bloqueiaItemSemPoliticaAssociada: true,
      politicas: [
        { id: 811, tipoItemPlano: refeicao },
        { id: 812, tipoItemPlano: taxi },
      ],
    },
  } satisfies Record<string, Registro<'PerfilDePolitica'>>;
};
