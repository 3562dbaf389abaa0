import { DataHora } from '#/base/DataHora';
import { servicosDoPedido } from '#/features/viagens/dados/regrasDoPedido';
import type { Pedido } from '#/models/pedidos';
import { ServicoDoPlano } from '#/models/servicosDoPlano';
import { semPerfilAcesso, type Usuario } from '#/models/usuarios';

/** The agency looks after other people's trips, and whoever only travels has no plans. */
export const podeVincularAPlano = ({ idPlano }: Pedido, usuario: Usuario): boolean =>
  idPlano === undefined && !usuario.usuarioAgencia && !semPerfilAcesso(usuario);

/** An order as a plan takes it: for the day that its trip begins, or for today while that isn't known. */
export const servicoParaVincular = (pedido: Pedido): ServicoDoPlano =>
  new ServicoDoPlano({
    id: pedido.id,
    tipo: pedido.tipoDeServico,
    dataPedido: servicosDoPedido(pedido)[0]?.dataInicio ?? DataHora.agora(),
  });
