import { useBloc } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import {
  podeVincularAPlano,
  servicoParaVincular,
} from '#/features/viagens/vincular_servico/servicoParaVincular';
import type { CorridaDeTaxi } from '#/models/corridas';
import type { Pedido } from '#/models/pedidos';
import { BotaoComIcone } from '#/ui/cartoes/BotaoComIcone';
import { abrirRota } from '#/ui/navegacao';

interface VincularAPlanoButtonProps {
  readonly viagem: Pedido | CorridaDeTaxi;
  /** The card's title, since screen readers may read its buttons without it. */
  readonly de: string;
}

/** The button under a card that links an order or a ride to a plan. It is shown as long as there is none. */
export function VincularAPlanoButton({ viagem, de }: VincularAPlanoButtonProps) {
  const [{ usuario }] = useBloc(UsuarioBloc);
  if (!usuario || !podeVincularAPlano(viagem, usuario)) return null;
  return (
    <BotaoComIcone
      icone="link"
      rotulo={translate('vincular_a_plano')}
      descricao={`${translate('vincular_a_plano')}: ${de}`}
      aoTocar={() => void abrirRota('/vincular_servico', { servicos: [servicoParaVincular(viagem)] })}
    />
  );
}
