/*
 * Asks the map service for address suggestions and unpacks them from its answer.
 */
import { lista, modelo } from '#/base/modelo';
import { SugestaoDeLocal } from '#/models/corridas';
import { GoogleMapsDataSource } from './GoogleMapsDataSource';

class Sugestoes extends modelo('Sugestoes', { predictions: lista(() => SugestaoDeLocal) }) {}

export class PlacesAutocompleteDataSource extends GoogleMapsDataSource {
  protected readonly recurso = '/maps/api/place/autocomplete';

  /** Addresses that match a typed text. */
  async consultarPrevisoes(input: string): Promise<readonly SugestaoDeLocal[]> {
    const resposta = await this.consultar({ input, types: 'geocode' });
    // `consultar` has already thrown for a refused request, so an empty list here means that
    // nothing matched.
    return this.converterObjeto(Sugestoes, resposta).predictions;
  }
}
