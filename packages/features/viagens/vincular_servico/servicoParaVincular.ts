import { DataHora } from '#/base/DataHora';
import { foiCancelado, servicosDoPedido } from '#/features/viagens/dados/regrasDoPedido';
import { CorridaDeTaxi } from '#/models/corridas';
import { Pedido } from '#/models/pedidos';
import { CORRIDA, ServicoDoPlano } from '#/models/servicosDoPlano';
import { semPerfilAcesso, type Usuario } from '#/models/usuarios';

/** Whether a plan can still take this trip. A cancelled one couldn't be approved there. */
export const aceitaPlano = (viagem: Pedido | CorridaDeTaxi): boolean =>
  viagem.idPlano === undefined && !(viagem instanceof Pedido && foiCancelado(viagem));

/**
 * Whether the user can link this trip to a plan. Agencies look after other people's trips, and people without an
 * access profile have no plans.
 */
export const podeVincularAPlano = (viagem: Pedido | CorridaDeTaxi, usuario: Usuario): boolean =>
  aceitaPlano(viagem) && !usuario.usuarioAgencia && !semPerfilAcesso(usuario);

/**
 * An order or a ride in the form in which a plan takes it. Its day is the begin of the trip, or
 * today if that isn't known.
 */
export function servicoParaVincular(viagem: Pedido | CorridaDeTaxi): ServicoDoPlano {
  const { id } = viagem;
  if (viagem instanceof CorridaDeTaxi) {
    return new ServicoDoPlano({ id, tipo: CORRIDA, dataPedido: viagem.inicio.data });
  }
  const dataPedido = servicosDoPedido(viagem)[0]?.dataInicio ?? DataHora.agora();
  return new ServicoDoPlano({ id, tipo: viagem.tipoDeServico, dataPedido });
}
