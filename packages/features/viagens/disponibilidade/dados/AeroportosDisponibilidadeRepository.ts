/*
 * Offers two ways to find airports by text: among those stored on the device, or through the API.
 * Results from the API are added to the store, which feeds later local searches. Both paths run
 * inside `comFalhasDe`, which receives this object and a name for the operation.
 */
import { contemTexto } from '#/base/contemTexto';
import { doLogin } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { AeroportoDisponibilidadeStore } from '#/core/store/caixas';
import { type AeroportoDisponibilidade, descricaoDoAeroporto } from '#/models/disponibilidade';
import { AeroportosDisponibilidadeDataSource } from './AeroportosDisponibilidadeDataSource';

/** Searches for airports. Those that were found stay on the device, since people often fly the same ways. */
export class AeroportosDisponibilidadeRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'servicos',
    texto: 'Erro no tratamento de erros em Aeroportos Disponibilidade Repository',
  };

  static readonly receita = doLogin(
    (ler) =>
      new AeroportosDisponibilidadeRepository(
        ler(AeroportosDisponibilidadeDataSource),
        ler(AeroportoDisponibilidadeStore),
      ),
  );

  constructor(
    private readonly api: AeroportosDisponibilidadeDataSource,
    private readonly store: AeroportoDisponibilidadeStore,
  ) {}

  consultarDoStorage(texto: string): Promise<readonly AeroportoDisponibilidade[]> {
    // Loads all stored airports and filters them in memory by their full description, so a code or
    // a city can match.
    return comFalhasDe(this, 'consultarDoStorage', async () =>
      (await this.store.fetchAll()).filter((cada) => contemTexto(descricaoDoAeroporto(cada), texto)),
    );
  }

  buscarAeroportos(texto: string): Promise<readonly AeroportoDisponibilidade[]> {
    return comFalhasDe(this, 'buscar', async () => {
      const achados = await this.api.buscarAeroportos(texto);
      // The write is awaited before the result is returned, so a failing store makes the search
      // fail as well.
      await this.store.add(achados);
      return achados;
    });
  }
}
