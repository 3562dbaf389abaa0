import { DataHora } from '#/base/DataHora';
import { doLogin } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { DicasDoTempoStore, PrevisaoDoTempoStore } from '#/core/store/caixas';
import { chaveDasDicas, DicasDoTempo, type PrevisaoDoTempo } from '#/models/assistencia';
import { ClimasDataSource } from './ClimasDataSource';

/** The cities and the day of a flight, for tips on what to pack. */
export type ViagemDoClima = Pick<DicasDoTempo, 'cidadeOrigem' | 'cidadeDestino' | 'dataDoVoo'>;

/** The weather at both ends of a flight. What was fetched today is also there offline. */
export class ClimaRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'servicos',
    texto: 'Erro no tratamento de erros em Clima Repository',
  };
  /** Stores one result after the other: both cities are fetched at the same time, and go into the same box. */
  readonly #escrita = new Fila();

  static readonly receita = doLogin(
    (ler) => new ClimaRepository(ler(ClimasDataSource), ler(PrevisaoDoTempoStore), ler(DicasDoTempoStore)),
  );

  constructor(
    private readonly climas: ClimasDataSource,
    private readonly previsoes: PrevisaoDoTempoStore,
    private readonly dicas: DicasDoTempoStore,
  ) {}

  /** Fetches the forecasts of a city, hour by hour from now on. */
  consultarPrevisoesDaApi(cidade: string): Promise<readonly PrevisaoDoTempo[]> {
    return comFalhasDe(this, 'consultarPrevisoesDaApi', async () => {
      const novas = await this.climas.consultarPrevisoesDaApi(cidade);
      await this.#escrita.naVez(async () => {
        // Keep today's forecasts of other cities. Nobody needs the older ones.
        const outras = (await this.deHoje()).filter((previsao) => previsao.cidade !== cidade);
        await this.previsoes.save([...outras, ...novas]);
      });
      return novas;
    });
  }

  /** Fetches tips on what to pack. `idioma` is a language such as "pt_BR". */
  consultarDicasDaApi(viagem: ViagemDoClima, idioma: string): Promise<readonly string[]> {
    return comFalhasDe(this, 'consultarDicasDaApi', async () => {
      const { cidadeOrigem, cidadeDestino, dataDoVoo } = viagem;
      const dicas = await this.climas.consultarDicasDaApi(cidadeOrigem, cidadeDestino, dataDoVoo, idioma);
      await this.dicas.put(new DicasDoTempo({ ...viagem, dicas }));
      return dicas;
    });
  }

  consultarPrevisoesDeHoje(cidade: string): Promise<readonly PrevisaoDoTempo[]> {
    return comFalhasDe(this, 'consultarPrevisoesPorCidadeEData', async () =>
      (await this.deHoje()).filter((previsao) => previsao.cidade?.toLowerCase() === cidade.toLowerCase()),
    );
  }

  consultarDicasGuardadas(viagem: ViagemDoClima): Promise<readonly string[]> {
    return comFalhasDe(
      this,
      'consultarDicasPorCidadesEData',
      async () => (await this.dicas.fetchByKey(chaveDasDicas(viagem)))?.dicas ?? [],
    );
  }

  private async deHoje(): Promise<readonly PrevisaoDoTempo[]> {
    const agora = DataHora.agora();
    return (await this.previsoes.fetchAll()).filter(({ dataDaConsulta }) => dataDaConsulta.mesmoDia(agora));
  }
}
