import { RotaDirections } from '#/models/corridas';
import { GoogleMapsDataSource } from './GoogleMapsDataSource';

export class DirectionsDataSource extends GoogleMapsDataSource {
  protected readonly recurso = '/maps/api/directions';

  /** The way between two addresses. Fails if there is none. */
  async consultarDirecoes(destination: string, origin: string): Promise<RotaDirections> {
    return this.converterObjeto(RotaDirections, await this.consultar({ destination, origin }));
  }
}
