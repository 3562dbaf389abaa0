import { doLogin } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import type { EstimativaDeCorrida, Lugar, RotaDirections } from '#/models/corridas';
import { DirectionsDataSource } from './DirectionsDataSource';
import { EstimativasDataSource } from './EstimativasDataSource';
import { PlacesAutocompleteDataSource } from './PlacesAutocompleteDataSource';

/** Ways to a place, and what they cost. Nothing of it is kept: prices and traffic change by the minute. */
export class QuelvarGoRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'servicos',
    texto: 'Erro no tratamento de erros em QuelvarGoRepository',
  };

  static readonly receita = doLogin(
    (ler) =>
      new QuelvarGoRepository(
        ler(DirectionsDataSource),
        ler(PlacesAutocompleteDataSource),
        ler(EstimativasDataSource),
      ),
  );

  constructor(
    private readonly direcoes: DirectionsDataSource,
    private readonly lugares: PlacesAutocompleteDataSource,
    private readonly estimativas: EstimativasDataSource,
  ) {}

  consultarDirecoes(destino: Lugar, origem: Lugar): Promise<RotaDirections> {
    return comFalhasDe(this, 'consultarDirecoes', () =>
      this.direcoes.consultarDirecoes(paraOMapa(destino), paraOMapa(origem)),
    );
  }

  /** Addresses that a typed text may mean. */
  consultarPrevisoes(texto: string): Promise<readonly string[]> {
    return comFalhasDe(this, 'consultarPrevisoes', async () =>
      (await this.lugares.consultarPrevisoes(texto)).flatMap(({ description }) => description ?? []),
    );
  }

  /** What each ride company would take for this way. */
  consultarEstimativas(
    destino: Lugar,
    origem: Lugar,
    { end_location, start_location }: RotaDirections,
  ): Promise<readonly EstimativaDeCorrida[]> {
    const { latitude, longitude } = end_location;
    return comFalhasDe(this, 'consultarEstimativa', () =>
      this.estimativas.consultarEstimativa(
        { endereco: destino.endereco, latitude, longitude },
        {
          endereco: origem.endereco,
          latitude: start_location.latitude,
          longitude: start_location.longitude,
        },
      ),
    );
  }
}

/** The maps service takes coordinates as an address, and finds them more surely. */
const paraOMapa = ({ endereco, ponto }: Lugar): string =>
  ponto ? `${ponto.latitude},${ponto.longitude}` : endereco;
