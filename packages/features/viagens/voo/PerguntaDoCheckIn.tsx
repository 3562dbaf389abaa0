import { useAoAbrir, useAoMudar, useDoEscopo, useOuvir } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { nomeDoServico } from '#/features/viagens/pedido/textosDoPedido';
import type { ServicoAereo } from '#/models/segmentos';
import { cicloDeVida } from '#/platform/cicloDeVida';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { CheckInBloc } from './CheckInBloc';

/** Asks people who come back from the airline's page whether they have checked in. */
export function PerguntaDoCheckIn() {
  const bloc = useDoEscopo(CheckInBloc);
  const { enviar } = bloc;
  const perguntar = async (voo: ServicoAereo) => {
    const fez = await mostrarDialogoDescricao({
      titulo: translate('confirmacao_realizou_check_in_titulo'),
      descricao: `${nomeDoServico(voo)}\n${translate('confirmacao_realizou_check_in_descricao')}`,
    });
    enviar({ caso: 'ConfirmarCheckInEvent', fez });
  };
  useAoMudar(bloc, ({ caso, voo }) => {
    if (caso === 'ConfirmacaoDeCheckIn' && voo) void perguntar(voo);
  });
  useAoAbrir(() => enviar({ caso: 'RetornoDoCheckInEvent' }));
  useOuvir(cicloDeVida.ouvir, (emSegundoPlano) => {
    if (!emSegundoPlano) enviar({ caso: 'RetornoDoCheckInEvent' });
  });
  return null;
}
