import { doLogin } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas, seExistir } from '#/base/falhas';
import { AeroportoStore } from '#/core/store/caixas';
import type { Aeroporto } from '#/models/assistencia';
import { AeroportosDataSource } from './AeroportosDataSource';

/** Airports. Each is fetched only once, since they don't change. */
export class AeroportoRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'servicos',
    texto: 'Erro no tratamento de erros em Aeroporto Repository',
  };

  static readonly receita = doLogin(
    (ler) => new AeroportoRepository(ler(AeroportosDataSource), ler(AeroportoStore)),
  );

  constructor(
    private readonly aeroportos: AeroportosDataSource,
    private readonly store: AeroportoStore,
  ) {}

  /** The airport with a code such as "GRU"; nothing if the back-end doesn't know it. */
  consultarPorCodigo(codigo: string): Promise<Aeroporto | undefined> {
    return comFalhasDe(this, 'consultarPorCodigo', async () => {
      const guardado = await this.store.fetchByKey(codigo);
      if (guardado) return guardado;
      const aeroporto = await seExistir(this.aeroportos.consultarPorCodigo(codigo));
      if (aeroporto) await this.store.put(aeroporto, codigo);
      return aeroporto;
    });
  }
}
