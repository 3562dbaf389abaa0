import { contemTexto } from '#/base/contemTexto';
import { doLogin } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { EnderecoStore } from '#/core/store/caixas';
import type { Endereco } from '#/models/usuarios';
import { EnderecoDataSource } from './EnderecoDataSource';

/** Addresses that people look for. All that were found stay on the device. */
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
      // A search knows little of an address: one that is here already may have its details.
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

  /** With all its details. */
  consultarDaApiPorPlaceId(placeId: string): Promise<Endereco> {
    return comFalhasDe(this, 'consultarDaApiPorPlaceId', async () => {
      const endereco = await this.enderecos.consultar(placeId);
      await this.store.put(endereco);
      return endereco;
    });
  }
}
