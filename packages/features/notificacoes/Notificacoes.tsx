import { useAoAbrir, useAoMudar, useDoEscopo } from '#/base/react';
import { OpcoesMostrarDialogoNovamenteRepository } from '#/core/opcoes/OpcoesMostrarDialogoNovamenteRepository';
import { relatorios } from '#/platform/relatorios';
import { mostrarAviso } from './mostrarAviso';
import { NotificacoesBloc } from './NotificacoesBloc';
import { permitirNotificacoes } from './permitirNotificacoes';

/** Shows people, over whatever screen is open, what the back-end has for them. */
export function Notificacoes() {
  const notificacoes = useDoEscopo(NotificacoesBloc);
  const opcoes = useDoEscopo(OpcoesMostrarDialogoNovamenteRepository);
  useAoMudar(notificacoes, async ({ aviso }) => {
    if (!aviso) return;
    await mostrarAviso(aviso);
    notificacoes.enviar({ caso: 'AvisoEncerradoEvent' });
  });
  useAoAbrir(async () => {
    // What waits is told in any case.
    await permitirNotificacoes(opcoes).catch((erro) => relatorios.registrarErro(erro, { fatal: false }));
    notificacoes.enviar({ caso: 'ReceberNotificacoesEvent' });
    notificacoes.enviar({ caso: 'ProximoAvisoEvent' });
  });
  return null;
}
