import { doLogin } from '#/base/Escopo';
import { comFalhasDe, GeneralException, HttpRequestFailure, type NomesDasFalhas } from '#/base/falhas';
import { DisponibilidadeDeTrechoStore } from '#/core/store/caixas';
import type { BuscaDeVoos, DisponibilidadeDeTrecho } from '#/models/disponibilidade';
import { DadosDisponibilidadeReservarDataSource } from './DadosDisponibilidadeReservarDataSource';
import { DisponibilidadeDataSource } from './DisponibilidadeDataSource';
import { trechoCorrespondeAConsulta } from './regrasDosTrechos';

/** Searches for flights. The result of the latest search is stored on the device. */
export class TrechosRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'servicos',
    texto: 'Erro no tratamento de erros em Trechos Repository',
  };

  static readonly receita = doLogin(
    (ler) =>
      new TrechosRepository(
        ler(DadosDisponibilidadeReservarDataSource),
        ler(DisponibilidadeDataSource),
        ler(DisponibilidadeDeTrechoStore),
      ),
  );

  constructor(
    private readonly acesso: DadosDisponibilidadeReservarDataSource,
    private readonly motor: DisponibilidadeDataSource,
    private readonly store: DisponibilidadeDeTrechoStore,
  ) {}

  consultarDoStorage(busca: BuscaDeVoos): Promise<readonly DisponibilidadeDeTrecho[]> {
    return comFalhasDe(this, 'consultarDoStorage', async () =>
      (await this.store.fetchAll()).filter((trecho) => trechoCorrespondeAConsulta(trecho, busca)),
    );
  }

  /** Asks the booking engine. Its logins stay within this method, since states and results go into reports. */
  consultarDoServidor(
    { origem, destino, dataIda, dataVolta }: BuscaDeVoos,
    idUsuario: number,
    sinal: AbortSignal,
  ): Promise<readonly DisponibilidadeDeTrecho[]> {
    return comFalhasDe(this, 'consultarDoServidor', async () => {
      const { serviceUsers, codigosBKOEmpresa } = await this.acesso.consultar();
      const sessionId = await tentarEmOrdem(serviceUsers, (usuario) => this.motor.autenticar(usuario));
      const consulta = {
        ...{ sessionId, idUsuario, dataIda, dataVolta },
        origem: origem.codAeroporto,
        destino: destino.codAeroporto,
      };
      const trechos = await tentarEmOrdem(
        codigosBKOEmpresa,
        ({ codBKO }) => this.motor.consultarTrechos({ ...consulta, codBKO }, sinal),
        // If the engine itself refuses the search, it does so for every company: don't try the next one.
        (falha) => falha instanceof HttpRequestFailure,
      );
      await this.store.save(trechos);
      return trechos;
    });
  }
}

/** Tries one item after the other until one works. If none does, throws the last failure. */
async function tentarEmOrdem<T, R>(
  itens: readonly T[],
  tentar: (item: T) => Promise<R>,
  podeSeguir = (_falha: unknown) => true,
): Promise<R> {
  let ultima: unknown = new GeneralException('Erro desconhecido ao autenticar no QuelvarXML');
  for (const item of itens) {
    try {
      return await tentar(item);
    } catch (falha) {
      if (!podeSeguir(falha)) throw falha;
      ultima = falha;
    }
  }
  throw ultima;
}
