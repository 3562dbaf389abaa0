import { doLogin } from '#/base/Escopo';
import { comFalhasDe, GeneralException, type NomesDasFalhas } from '#/base/falhas';
import type { EstimativaDeCorrida, Lugar, RotaDirections } from '#/models/corridas';
import { DirectionsDataSource } from './DirectionsDataSource';
import { EstimativasDataSource } from './EstimativasDataSource';
import { PlacesAutocompleteDataSource } from './PlacesAutocompleteDataSource';

/**
 * The way to a place, and the prices of rides there. Nothing is stored, since prices and traffic change by the minute.
 */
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

  /** Addresses that match a typed text. */
  consultarPrevisoes(texto: string): Promise<readonly string[]> {
    return comFalhasDe(this, 'consultarPrevisoes', async () =>
      (await this.lugares.consultarPrevisoes(texto)).flatMap(({ description }) => description ?? []),
    );
  }

  /** The price of this ride with each provider. */
  consultarEstimativas(
    destino: Lugar,
    origem: Lugar,
    rota: RotaDirections | undefined,
  ): Promise<readonly EstimativaDeCorrida[]> {
    const parada = ({ endereco, ponto }: Lugar, naRota = ponto) => {
      if (!naRota) throw new GeneralException('Lugar sem posição');
      return { endereco, latitude: naRota.latitude, longitude: naRota.longitude };
    };
    return comFalhasDe(this, 'consultarEstimativa', async () =>
      this.estimativas.consultarEstimativa(
        parada(destino, rota?.end_location),
        parada(origem, rota?.start_location),
      ),
    );
  }
}

/**
 * A place as the map service should get it: by its coordinates if they are known, since they are
 * more exact than the address.
 */
const paraOMapa = ({ endereco, ponto }: Lugar): string =>
  ponto ? `${ponto.latitude},${ponto.longitude}` : endereco;
