import { ListaBloc } from '#/core/paginacao/ListaBloc';
import { listaDoUsuario } from '#/features/autenticacao/usuario/listaDoUsuario';
import { CorridasDeTaxiRepository } from '#/features/viagens/dados/CorridasDeTaxiRepository';
import type { CorridaDeTaxi } from '#/models/corridas';

/** The list of the user's rides, the latest first. */
export class CorridasDeTaxiBloc extends ListaBloc<CorridaDeTaxi> {
  static readonly receita = listaDoUsuario((ler) => ler(CorridasDeTaxiRepository));
}
