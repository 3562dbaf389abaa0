import { useBloc } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { nomeDoServico } from '#/features/viagens/pedido/textosDoPedido';
import type { ServicoAereo } from '#/models/segmentos';
import { BotaoComIcone } from '#/ui/cartoes/BotaoComIcone';
import { abrirRota } from '#/ui/navegacao';
import { useAgora } from '#/ui/useAgora';
import { podeCalcularTrajeto, textoDoHorarioDoTrajeto, usaTrajetoDeCasa } from './regrasDoTrajeto';

interface TrajetoDoVooButtonProps {
  readonly idPedido: number;
  readonly voo: ServicoAereo;
}

/** The button under a flight's card that says when to leave home. If the app doesn't know the home, it asks for it. */
export function TrajetoDoVooButton({ idPedido, voo }: TrajetoDoVooButtonProps) {
  const [pessoa] = useBloc(UsuarioBloc);
  const agora = useAgora('minuto');
  if (voo.estaCancelado || !usaTrajetoDeCasa(pessoa)) return null;
  const convidar = podeCalcularTrajeto(voo, agora) && !pessoa.usuario?.enderecoResidencia;
  const rotulo = convidar ? translate('calcule_o_tempo_de_trajeto') : textoDoHorarioDoTrajeto(voo);
  if (!rotulo) return null;
  return (
    <BotaoComIcone
      icone={convidar ? 'add-location-alt' : 'home'}
      rotulo={rotulo}
      descricao={`${rotulo}: ${nomeDoServico(voo)}`}
      aoTocar={() => void abrirRota('/detalhes_trajeto', { idPedido, idSegmento: voo.id })}
    />
  );
}
