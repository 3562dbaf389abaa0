import { contemTexto } from '#/base/contemTexto';
import { doLogin } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { EnderecoStore } from '#/core/store/caixas';
import type { Endereco } from '#/models/usuarios';
import { EnderecoDataSource } from './EnderecoDataSource';

/** Searches for addresses. Those that were found stay on the device, to be found offline, too. */
export class EnderecoRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'core',
    texto: 'Erro no tratamento de erros em Endereco Repository',
  };

  static readonly receita = doLogin(
    (ler) => new EnderecoRepository(ler(EnderecoDataSource), ler(EnderecoStore)),
  );

  constructor(
    private readonly enderecos: EnderecoDataSource,
    private readonly store: EnderecoStore,
  ) {}

  consultarDaApiPorLocal(texto: string): Promise<readonly Endereco[]> {
    return comFalhasDe(this, 'consultarDaApiPorLocal', async () => {
      const achados = await this.enderecos.pesquisar(texto);
      // Keep addresses that are stored already: they may have details that the search doesn't tell.
      const guardados = new Set((await this.store.fetchAll()).map(({ placeId }) => placeId));
      await this.store.add(achados.filter(({ placeId }) => !guardados.has(placeId)));
      return achados;
    });
  }

  consultarDoStoragePorLocal(texto: string): Promise<readonly Endereco[]> {
    return comFalhasDe(this, 'consultarDoStoragePorLocal', async () =>
      (await this.store.fetchAll()).filter(({ enderecoCompleto }) => contemTexto(enderecoCompleto, texto)),
    );
  }

  /** Fetches an address with all its details. */
  consultarDaApiPorPlaceId(placeId: string): Promise<Endereco> {
    return comFalhasDe(this, 'consultarDaApiPorPlaceId', async () => {
      const endereco = await this.enderecos.consultar(placeId);
      await this.store.put(endereco);
      return endereco;
    });
  }
}
