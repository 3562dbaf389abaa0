import { doLogin } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { iguais } from '#/base/igualdade';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { servicoDoPedidoPorId } from '#/features/viagens/dados/regrasDoPedido';
import { ServicoAereo } from '#/models/segmentos';
import { CalculoDeTrajetoDataSource } from './CalculoDeTrajetoDataSource';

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
      const saiDeCasa = cidadeDeCasa !== undefined && voo.origem.split(',', 1)[0] === cidadeDeCasa;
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
