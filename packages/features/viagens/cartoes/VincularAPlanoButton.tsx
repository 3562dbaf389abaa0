import { useBloc } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import {
  podeVincularAPlano,
  servicoParaVincular,
} from '#/features/viagens/vincular_servico/servicoParaVincular';
import type { Pedido } from '#/models/pedidos';
import { BotaoDoCartao } from '#/ui/cartoes/BotaoDoCartao';
import { abrirRota } from '#/ui/navegacao';

/** Under a card, as long as no plan has the order. */
export function VincularAPlanoButton({ pedido }: { readonly pedido: Pedido }) {
  const [{ usuario }] = useBloc(UsuarioBloc);
  if (!usuario || !podeVincularAPlano(pedido, usuario)) return null;
  return (
    <BotaoDoCartao
      icone="link"
      rotulo={translate('vincular_a_plano')}
      aoTocar={() => void abrirRota('/vincular_servico', { servicos: [servicoParaVincular(pedido)] })}
    />
  );
}
