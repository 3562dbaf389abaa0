import type { DataHora } from '#/base/DataHora';
import { doApp } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { comFalhasDe, type NomesDasFalhas, origemDaFalha } from '#/base/falhas';
import { CadernoDeSaida, ehUnico } from '#/core/saida/CadernoDeSaida';
import {
  ConfiguracaoDeDespesaPorDistanciaRodadaStore,
  DespesasPorDistanciaRodadaStore,
  PontoDoTrajetoStore,
} from '#/core/store/caixas';
import type { Despesa } from '#/models/despesas';
import type { TipoDeItemDePlano } from '#/models/politicas';
import {
  ConfiguracaoDeDespesaPorDistanciaRodada,
  DespesaPorDistanciaRodada,
  PontoDoTrajeto,
  type PontoGps,
} from '#/models/quilometragem';
import { CaixaDeDespesas, DespesasNosPlanos } from './CaixaDeDespesas';
import { Hodometro } from './Hodometro';
import { NovaDespesaPorTrackingDataSource } from './NovaDespesaPorTrackingDataSource';
import { DespesaPorKmRecusadaException } from './recusaDaDespesaPorKm';
import { TiposItemPlanoDataSource } from './TiposItemPlanoDataSource';

type InicioDoTrajeto = Pick<DespesaPorDistanciaRodada, 'dataInicial' | 'enderecoInicial'>;
type FimDoTrajeto = Partial<Pick<DespesaPorDistanciaRodada, 'dataFinal' | 'enderecoFinal'>>;

/** The outbox for drives that were recorded by GPS, which the back-end turns into expenses. */
export class TrackingRepository extends CaixaDeDespesas<DespesaPorDistanciaRodada> {
  readonly falhas: NomesDasFalhas = {
    pacote: 'planos',
    texto: 'Erro ao tratar erros em despesa por km repository',
  };
  /** Writes the points one after the other, so that a drive ends after its last point. */
  readonly #gravacoes = new Fila();
  readonly #conclusoes = new Fila();
  /** The latest points, if the phone had no room for them. */
  #pontosEmEspera: PontoDoTrajeto[] = [];

  static readonly receita = doApp(
    (ler) =>
      new TrackingRepository(
        ler(DespesasPorDistanciaRodadaStore),
        ler(PontoDoTrajetoStore),
        ler(ConfiguracaoDeDespesaPorDistanciaRodadaStore),
        ler(CadernoDeSaida),
        ler(DespesasNosPlanos),
        ler(NovaDespesaPorTrackingDataSource),
        ler(TiposItemPlanoDataSource),
      ),
  );

  constructor(
    private readonly trajetos: DespesasPorDistanciaRodadaStore,
    private readonly pontos: PontoDoTrajetoStore,
    private readonly configuracao: ConfiguracaoDeDespesaPorDistanciaRodadaStore,
    caderno: CadernoDeSaida,
    nosPlanos: DespesasNosPlanos,
    private readonly despesas: NovaDespesaPorTrackingDataSource,
    private readonly tipos: TiposItemPlanoDataSource,
  ) {
    super(trajetos, caderno, nosPlanos);
  }

  /** Begins a drive. `aoNumerar` gets its number in time to hold it, so that it isn't sent while it is recorded. */
  async criarDespesaPorKm(
    inicio: InicioDoTrajeto,
    aoNumerar: (numero: number) => void,
  ): Promise<DespesaPorDistanciaRodada> {
    const tipoDeDespesa = (await this.configuracao.fetch())?.tipoDeItemDePlanoParaDespesaPorDistanciaRodada;
    return this.adicionar((idDespesaOffline) => {
      aoNumerar(idDespesaOffline);
      return new DespesaPorDistanciaRodada({ ...inicio, idDespesaOffline, tipoDeDespesa, pontos: [] });
    });
  }

  /**
   * Stores a point at once, so that it isn't lost if the app is ended. If that fails, it belongs to the drive all the
   * same, and is stored before the next one.
   */
  adicionarPonto(idDespesaOffline: number, ponto: PontoGps, momento: DataHora): Promise<void> {
    return this.#gravacoes.naVez(async () => {
      this.#pontosEmEspera.push(new PontoDoTrajeto({ idDespesaOffline, momento, ponto }));
      for (const proximo of [...this.#pontosEmEspera]) {
        await this.pontos.put(proximo);
        this.#pontosEmEspera.shift();
      }
    });
  }

  /** Adds the address where a drive has begun. */
  async anotarPartida(numero: number, enderecoInicial: string): Promise<void> {
    await this.#gravacoes.naVez(() =>
      this.alterar(numero, (trajeto) => trajeto.copyWith({ enderecoInicial })),
    );
  }

  /**
   * Ends a drive: adds its points and calculates its length. Gives nothing if the drive isn't in the outbox any more.
   */
  concluirDespesaPorKm(
    numero: number,
    fim: FimDoTrajeto = {},
  ): Promise<DespesaPorDistanciaRodada | undefined> {
    return this.#gravacoes.naVez(async () => {
      const pontos = [...(await this.pontos.fetchAll()), ...this.#pontosEmEspera];
      const novos = pontos.filter(({ idDespesaOffline }) => idDespesaOffline === numero);
      const concluido = await this.alterar(numero, (atual) => {
        const trajeto = atual.comPontos(novos.map(({ ponto }) => ponto));
        const distancia = new Hodometro(trajeto.pontos).quilometros;
        const dataFinal = novos.at(-1)?.momento ?? trajeto.dataInicial;
        return trajeto.copyWith({ distancia, dataFinal, ...fim });
      });
      const emCurso = (await this.trajetos.fetchAll()).filter(({ dataFinal }) => !dataFinal);
      const numeros = new Set(emCurso.map(({ idDespesaOffline }) => idDespesaOffline));
      this.#pontosEmEspera = this.#pontosEmEspera.filter((ponto) => numeros.has(ponto.idDespesaOffline));
      await this.pontos.manterSomente(numeros);
      return concluido;
    });
  }

  /**
   * Ends drives during which the system had ended the app, at their last points. Calls run one after the other: a
   * drive that was ended twice would lose its end, since its points are in it by then.
   */
  concluirInterrompidas(): Promise<void> {
    return this.#conclusoes.naVez(async () => {
      for (const { idDespesaOffline, dataFinal } of await this.consultar()) {
        if (!dataFinal && !this.estaAberto(idDespesaOffline)) {
          await this.concluirDespesaPorKm(idDespesaOffline);
        }
      }
    });
  }

  /** Sends a drive at once. Gives the new expense, if the back-end has told it. */
  enviarDespesaPorKm(numero: number): Promise<Despesa | undefined> {
    return comFalhasDe(this, 'enviar despesa por km', async () => {
      const criadas: Despesa[] = [];
      await this.enviarUm(numero, async ([trajeto]) => {
        const criada = trajeto && (await this.despesas.enviar(trajeto));
        if (criada) criadas.push(criada);
      });
      return criadas[0];
    });
  }

  override sincronizar(): Promise<void> {
    return comFalhasDe(this, 'sincronizar despesas por km', async () => {
      await this.concluirInterrompidas();
      await super.sincronizar();
    });
  }

  /** The type that people have chosen for new drives, if they have. */
  async consultarTipoEscolhido(): Promise<TipoDeItemDePlano | undefined> {
    const configuracao = await this.configuracao.fetch();
    return configuracao?.tipoDeDespesaSelecionadaPeloUsuario
      ? configuracao.tipoDeItemDePlanoParaDespesaPorDistanciaRodada
      : undefined;
  }

  escolherTipo(tipo: TipoDeItemDePlano): Promise<void> {
    return this.salvarConfiguracao(tipo, true);
  }

  /** Fetches the back-end's type for drives, unless people have chosen one. */
  sincronizarTipoPadrao(): Promise<void> {
    return comFalhasDe(this, 'consultar tipo padrao para despesa por km', async () => {
      if (await this.consultarTipoEscolhido()) return;
      const padrao = await this.tipos.consultarTipoPadrao();
      // People may have chosen one during the request.
      if (!(await this.consultarTipoEscolhido())) await this.salvarConfiguracao(padrao, false);
    });
  }

  private salvarConfiguracao(tipo: TipoDeItemDePlano | undefined, escolhido: boolean): Promise<void> {
    return this.configuracao.put(
      new ConfiguracaoDeDespesaPorDistanciaRodada({
        tipoDeDespesaSelecionadaPeloUsuario: escolhido,
        tipoDeItemDePlanoParaDespesaPorDistanciaRodada: tipo,
      }),
    );
  }

  /** A drive that hasn't ended isn't sent, even if nobody records it any more: its points aren't in it yet. */
  protected override grupoDe({ dataFinal }: DespesaPorDistanciaRodada, numero: number): number | undefined {
    return dataFinal && numero;
  }

  protected override sinalDe({ idDespesaOffline, dataInicial }: DespesaPorDistanciaRodada): string {
    return sinalDoTrajeto(idDespesaOffline, dataInicial);
  }

  /**
   * Compares the numbers. Earlier versions gave typed expenses the same ones, so for old numbers the
   * start must be equal, too.
   */
  protected override corresponde(sinal: string, { idOffline = -1, data }: Despesa): boolean {
    const [numero]: readonly [number, string] = JSON.parse(sinal);
    return ehUnico(numero) ? idOffline === numero : sinalDoTrajeto(idOffline, data) === sinal;
  }

  protected override async enviarGrupo(trajetos: readonly DespesaPorDistanciaRodada[]): Promise<void> {
    for (const trajeto of trajetos) await this.despesas.enviar(trajeto);
  }

  protected override recusado(
    trajeto: DespesaPorDistanciaRodada,
    erro: unknown,
  ): DespesaPorDistanciaRodada | undefined {
    const origem = origemDaFalha(erro);
    if (!(origem instanceof DespesaPorKmRecusadaException)) return undefined;
    const { motivo } = origem;
    return trajeto.motivoFalhaDeSincronizacao === motivo
      ? trajeto
      : trajeto.copyWith({ motivoFalhaDeSincronizacao: motivo });
  }
}

/** Only whole seconds: back-ends round smaller fractions. */
const sinalDoTrajeto = (numero: number, inicio: DataHora): string =>
  JSON.stringify([numero, inicio.toJSON().slice(0, 19)]);
