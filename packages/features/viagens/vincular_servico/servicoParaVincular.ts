import { DataHora } from '#/base/DataHora';
import { servicosDoPedido } from '#/features/viagens/dados/regrasDoPedido';
import { CorridaDeTaxi } from '#/models/corridas';
import type { Pedido } from '#/models/pedidos';
import { CORRIDA, ServicoDoPlano } from '#/models/servicosDoPlano';
import { semPerfilAcesso, type Usuario } from '#/models/usuarios';

/** The agency looks after other people's trips, and whoever only travels has no plans. */
export const podeVincularAPlano = ({ idPlano }: Pedido | CorridaDeTaxi, usuario: Usuario): boolean =>
  idPlano === undefined && !usuario.usuarioAgencia && !semPerfilAcesso(usuario);

/** An order or a ride as a plan takes it: for the day that it begins, or for today while that isn't known. */
export function servicoParaVincular(viagem: Pedido | CorridaDeTaxi): ServicoDoPlano {
  const { id } = viagem;
  if (viagem instanceof CorridaDeTaxi) {
    return new ServicoDoPlano({ id, tipo: CORRIDA, dataPedido: viagem.inicio.data });
  }
  const dataPedido = servicosDoPedido(viagem)[0]?.dataInicio ?? DataHora.agora();
  return new ServicoDoPlano({ id, tipo: viagem.tipoDeServico, dataPedido });
}
