/*
 * Draws nothing itself: it turns the state of the reminders' bloc into navigation, and asks for
 * new planning through useAoAbrir.
 */
import { DataHora } from '#/base/DataHora';
import { useAoAbrir, useAoMudar, useDoEscopo } from '#/base/react';
import { abrirMenuIrPara } from '#/features/assistente_de_viagem/ir_para/abrirMenuIrPara';
import { irAoServico } from '#/features/assistente_de_viagem/ir_para/irAoServico';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { abrirDetalhesDoPedido } from '#/features/viagens/detalhes/abrirDetalhesDoPedido';
import { LembretesDeVooBloc } from './LembretesDeVooBloc';

/** Keeps the reminders of flights up to date, and opens the trip when people tap one. */
export function LembretesDeVoo() {
  const lembretes = useDoEscopo(LembretesDeVooBloc);
  const pessoa = useDoEscopo(UsuarioBloc);
  useAoMudar(lembretes, ({ caso, aberto }) => {
    // Other changes of the state must not navigate, even if they carry an opened reminder.
    if (caso !== 'LembreteAberto' || !aberto) return;
    const { pedido, servico, irParaAeroporto } = aberto;
    abrirDetalhesDoPedido(pedido, servico);
    const ida = irParaAeroporto ? irAoServico(servico, DataHora.agora()) : undefined;
    const { usuario } = pessoa.state;
    // The details are opened first. The menu follows only if there is a way to go and a known
    // user.
    if (ida && usuario) void abrirMenuIrPara(ida, usuario);
  });
  useAoAbrir(() => lembretes.enviar({ caso: 'PlanejarLembretesEvent' }));
  return null;
}
