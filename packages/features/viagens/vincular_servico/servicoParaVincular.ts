import { DataHora } from '#/base/DataHora';
import { servicosDoPedido } from '#/features/viagens/dados/regrasDoPedido';
import { CorridaDeTaxi } from '#/models/corridas';
import type { Pedido } from '#/models/pedidos';
import { CORRIDA, ServicoDoPlano } from '#/models/servicosDoPlano';
import { semPerfilAcesso, type Usuario } from '#/models/usuarios';

/**
 * Whether the user can link this trip to a plan. Agencies look after other people's trips, and people without an
 * access profile have no plans.
 */
export const podeVincularAPlano = ({ idPlano }: Pedido | CorridaDeTaxi, usuario: Usuario): boolean =>
  idPlano === undefined && !usuario.usuarioAgencia && !semPerfilAcesso(usuario);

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
