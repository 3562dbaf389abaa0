import { umMomento } from '#/base/aosPoucos';
import { useAoAbrir, useAoMudar, useDoEscopo, useOuvir } from '#/base/react';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { OpcoesMostrarDialogoNovamenteRepository } from '#/core/opcoes/OpcoesMostrarDialogoNovamenteRepository';
import { Novidades } from '#/core/sincronizacao/Novidades';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { ConversaRepository } from '#/features/chat_ranking/dados/ConversaRepository';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { TabelaDeEventosBloc } from '#/features/viagens/eventos/TabelaDeEventosBloc';
import { LembretesDeVooBloc } from '#/features/viagens/lembretes/LembretesDeVooBloc';
import { relatarFalha } from '#/platform/relatarFalha';
import { exibirSnackBarAviso, exibirSnackBarFalha, retirarAvisosSemInternet } from '#/ui/mensagens/mensagens';
import { mostrarAviso } from './mostrarAviso';
import { NotificacoesBloc } from './NotificacoesBloc';
import { PaginaDoAviso } from './PaginaDoAviso';
import { solicitarPermissoesDeNotificacao } from './solicitarPermissoesDeNotificacao';

/**
 * Shows push messages over whatever screen is open. Says when the phone is offline, and when a message wasn't sent or
 * a change of a plan has failed whose screen people have left.
 */
export function NotificacoesListener() {
  const notificacoes = useDoEscopo(NotificacoesBloc);
  const opcoes = useDoEscopo(OpcoesMostrarDialogoNovamenteRepository);
  const usuario = useDoEscopo(UsuarioBloc);
  const novidades = useDoEscopo(Novidades);
  const tabela = useDoEscopo(TabelaDeEventosBloc);
  const conversas = useDoEscopo(ConversaRepository);
  const planos = useDoEscopo(PlanoRepository);
  const lembretes = useDoEscopo(LembretesDeVooBloc);
  // While people are elsewhere, nothing is told: it would take the place of a failure that waits for them.
  useOuvir(novidades.ouvir, ({ conectado }) => {
    // A phone that changes between networks is offline for a moment.
    if (conectado) return retirarAvisosSemInternet();
    const temDados = tabela.state.eventos.length > 0;
    exibirSnackBarAviso(translate(temDados ? 'aplicativo_sem_conexao' : 'usuario_sem_internet'));
  });
  useOuvir(conversas.naoEnviadas.ouvir, (id) =>
    exibirSnackBarFalha(preencherParametros(translate('mensagem_da_conversa_nao_enviada'), [`#${id}`])),
  );
  useOuvir(planos.falhasTardias.ouvir, ({ idPlano, titulo, texto }) =>
    exibirSnackBarFalha(`${titulo ?? `${translate('plano')} #${idPlano}`}: ${texto}`),
  );
  useAoMudar(notificacoes, ({ aviso }) => {
    if (aviso) void mostrarAviso(aviso).finally(() => notificacoes.enviar({ caso: 'AvisoEncerradoEvent' }));
  });
  useAoAbrir(async () => {
    await umMomento();
    // Show the waiting messages in any case, even if asking for the permissions fails.
    const temLogin = () => usuario.state.statusAutenticacao === 'autenticado';
    const permitiram = await solicitarPermissoesDeNotificacao(opcoes, temLogin).catch(relatarFalha);
    if (permitiram) lembretes.enviar({ caso: 'RefazerLembretesEvent' });
    notificacoes.enviar({ caso: 'ReceberNotificacoesEvent' });
    notificacoes.enviar({ caso: 'ProximoAvisoEvent' });
  });
  return <PaginaDoAviso />;
}
