import { doLogin } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { iguais } from '#/base/igualdade';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import {
  aindaNaoTerminou,
  primeiraParte,
  servicoDoPedidoPorId,
  servicosAereosDosPedidos,
} from '#/features/viagens/dados/regrasDoPedido';
import { ServicoAereo } from '#/models/segmentos';
import { CalculoDeTrajetoDataSource } from './CalculoDeTrajetoDataSource';

/** A flight, and what people have just chosen for the way to it. */
export interface PedidoDeTrajeto {
  readonly idPedido: number;
  readonly idSegmento: number;
  /** How many minutes before the flight people want to be at the airport. */
  readonly antecedencia?: number | undefined;
  /** Where people leave from, if it isn't their home. */
  readonly placeIdOrigem?: string | undefined;
}

/**
 * Calculates when people have to leave home for a flight, or will be back home after one. The result
 * is stored with the flight.
 */
export class CalculoDeTrajetoRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'servicos',
    texto: 'Erro no tratamento de erros em CalculoDeTrajetoRepository',
  };
  /** Calculations run one after the other, so that each knows what people have chosen before. */
  readonly #fila = new Fila();

  static readonly receita = doLogin(
    (ler) => new CalculoDeTrajetoRepository(ler(CalculoDeTrajetoDataSource), ler(PedidoRepository)),
  );

  constructor(
    private readonly calculos: CalculoDeTrajetoDataSource,
    private readonly pedidos: PedidoRepository,
  ) {}

  /**
   * Called when people have moved away from a home. Flights from and to their new city are calculated anew later. For
   * flights of other cities there is no home any more: this deletes the old way, so that people can choose a place.
   */
  deixarCasa(placeId: string, cidadeDeCasa: string | undefined): Promise<void> {
    const deixar = async () => {
      const pedidos = (await this.pedidos.consultarTodos()).filter(aindaNaoTerminou);
      for (const pedido of pedidos) {
        for (const { id, calculoDeTrajeto: trajeto, origem, destino } of servicosAereosDosPedidos([pedido])) {
          const [casa, cidade] = trajeto?.segmentoViagemIda
            ? [trajeto.origem, primeiraParte(origem)]
            : [trajeto?.destino, primeiraParte(destino)];
          if (casa?.placeId !== placeId || cidade === cidadeDeCasa) continue;
          await this.pedidos.atualizarServicoAereo(pedido, id, { calculoDeTrajeto: undefined });
        }
      }
    };
    return comFalhasDe(this, 'deixarCasa', () => this.#fila.naVez(deixar));
  }

  /**
   * Calculates the way for a flight. What people don't choose now stays as they chose it earlier. `cidadeDeCasa` is
   * the city where they live.
   */
  sincronizarTrajeto(
    { idPedido, idSegmento, antecedencia, placeIdOrigem }: PedidoDeTrajeto,
    cidadeDeCasa: string | undefined,
  ): Promise<void> {
    const sincronizar = async () => {
      const pedido = await this.pedidos.consultarPedidoPorId(idPedido);
      const voo = servicoDoPedidoPorId(pedido, idSegmento);
      if (!(voo instanceof ServicoAereo)) return;
      const anterior = voo.calculoDeTrajeto;
      // For a flight from their own city, people leave from their present home. In other cities, they leave from the
      // place that they have chosen.
      const saiDeCasa = cidadeDeCasa !== undefined && primeiraParte(voo.origem) === cidadeDeCasa;
      const lugarEscolhido = !saiDeCasa && anterior?.segmentoViagemIda ? anterior.origem.placeId : undefined;
      const calculoDeTrajeto = await this.calculos.buscarCalculoDeTrajeto(
        idPedido,
        idSegmento,
        antecedencia ?? anterior?.antecedencia,
        placeIdOrigem ?? lugarEscolhido,
      );
      if (iguais(calculoDeTrajeto, anterior)) return;
      await this.pedidos.atualizarServicoAereo(pedido, idSegmento, { calculoDeTrajeto });
    };
    return comFalhasDe(this, 'sincronizarTrajeto', () => this.#fila.naVez(sincronizar));
  }
}
