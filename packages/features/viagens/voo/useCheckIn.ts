import { useBloc, useDoEscopo } from '#/base/react';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import type { Pedido } from '#/models/pedidos';
import { ServicoAereo, type ServicoDoPedido } from '#/models/segmentos';
import { useAgora } from '#/ui/useAgora';
import { CheckInBloc } from './CheckInBloc';
import { paginaDeCheckIn } from './paginaDeCheckIn';
import { realizarCheckIn } from './realizarCheckIn';
import { checkInAberto } from './regrasDoVoo';

/**
 * A function that starts the check-in. There is none if the airline doesn't allow it now, or
 * people have checked in already.
 */
export function useCheckIn(pedido: Pedido, servico: ServicoDoPedido | undefined): (() => void) | undefined {
  const [{ usuario }] = useBloc(UsuarioBloc);
  const bloc = useDoEscopo(CheckInBloc);
  const agora = useAgora('minuto');
  // The agency looks after other people's trips, and doesn't travel itself.
  if (!(servico instanceof ServicoAereo) || usuario?.usuarioAgencia) return undefined;
  const pagina = paginaDeCheckIn(servico);
  if (!pagina || !checkInAberto(servico, agora)) return undefined;
  return () => void realizarCheckIn({ pedido, voo: servico, pagina }, bloc);
}
