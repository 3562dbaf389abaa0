import { doLogin } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { iguais } from '#/base/igualdade';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import {
  aindaNaoTerminou,
  servicoDoPedidoPorId,
  servicosAereosDosPedidos,
} from '#/features/viagens/dados/regrasDoPedido';
import { ServicoAereo } from '#/models/segmentos';
import { CalculoDeTrajetoDataSource } from './CalculoDeTrajetoDataSource';

/** Of "São Paulo, Guarulhos". */
const cidadeDe = (aeroporto: string): string | undefined => aeroporto.split(',', 1)[0];

/** Which flight, and what people have chosen for it just now. */
export interface PedidoDeTrajeto {
  readonly idPedido: number;
  readonly idSegmento: number;
  /** Minutes at the airport before the flight leaves. */
  readonly antecedencia?: number | undefined;
  /** Where they leave from, if it isn't their home. */
  readonly placeIdOrigem?: string | undefined;
}

/** When to leave home for a flight, or to be back after one. The flight itself keeps it. */
export class CalculoDeTrajetoRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'servicos',
    texto: 'Erro no tratamento de erros em CalculoDeTrajetoRepository',
  };
  /** One after the other: each finds what people chose before it. */
  readonly #fila = new Fila();

  static readonly receita = doLogin(
    (ler) => new CalculoDeTrajetoRepository(ler(CalculoDeTrajetoDataSource), ler(PedidoRepository)),
  );

  constructor(
    private readonly calculos: CalculoDeTrajetoDataSource,
    private readonly pedidos: PedidoRepository,
  ) {}

  /**
   * People have moved away from this place. They hadn't chosen it for a flight: where that leaves from, or ends in,
   * another city than theirs is by now, nobody knows the way, and they may choose one.
   */
  deixarCasa(placeId: string, cidadeDeCasa: string | undefined): Promise<void> {
    const deixar = async () => {
      const pedidos = (await this.pedidos.consultarTodos()).filter(aindaNaoTerminou);
      for (const pedido of pedidos) {
        for (const { id, calculoDeTrajeto: trajeto, origem, destino } of servicosAereosDosPedidos([pedido])) {
          const [casa, cidade] = trajeto?.segmentoViagemIda
            ? [trajeto.origem, cidadeDe(origem)]
            : [trajeto?.destino, cidadeDe(destino)];
          if (casa?.placeId !== placeId || cidade === cidadeDeCasa) continue;
          await this.pedidos.atualizarServicoAereo(pedido, id, { calculoDeTrajeto: undefined });
        }
      }
    };
    return comFalhasDe(this, 'deixarCasa', () => this.#fila.naVez(deixar));
  }

  /** What isn't chosen now stays as people chose it for this flight. `cidadeDeCasa`: where they live. */
  sincronizarTrajeto(
    { idPedido, idSegmento, antecedencia, placeIdOrigem }: PedidoDeTrajeto,
    cidadeDeCasa: string | undefined,
  ): Promise<void> {
    const sincronizar = async () => {
      const pedido = await this.pedidos.consultarPedidoPorId(idPedido);
      const voo = servicoDoPedidoPorId(pedido, idSegmento);
      if (!(voo instanceof ServicoAereo)) return;
      const anterior = voo.calculoDeTrajeto;
      // From the city where they live people leave home, wherever they have moved to. Elsewhere they chose a place.
      const saiDeCasa = cidadeDeCasa !== undefined && cidadeDe(voo.origem) === cidadeDeCasa;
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
