/*
 * Serves the conversation of each order: a list, one conversation, and the sending of a message.
 * Reading and sending pass through the same check of the order's permissions, and share a map from
 * person to the number of messages read, from which the unread count follows. Sending also pushes
 * the message to the other participants.
 */
import { type Conversa, conversaDoPedido, mensagemDe, conversas as todas } from '../dados/conversas';
import { type Pedido, pedidos } from '../dados/pedidos';
import type { Pessoa } from '../dados/pessoas';
import { push } from '../dados/push';
import { comId } from '../nucleo/comId';
import { naoEncontrado, semPermissao } from '../nucleo/recusas';
import type { Recurso } from '../nucleo/rotas';
import { podeVerPedido } from './pedidos';

/**
 * The set keeps a requester who also travels from being notified twice.
 */
const participantes = ({ solicitante, passageiros, consultor }: Pedido): Set<number> =>
  new Set([solicitante, ...passageiros, ...(consultor ? [consultor] : [])].map(({ id }) => id));

export const conversas: Recurso = ({ rotas, dados }) => {
  // With 3 messages and 2 read, 1 is unread. This holds only while messages are added at the end
  // and none are removed.
  const paraQuem = (conversa: Conversa, { id }: Pessoa) => ({
    ...conversa,
    quantidadeDeMensagensNaoLidas: conversa.mensagens.length - (conversa.lidas.get(id) ?? 0),
  });
  const abrir = (idPedido: number, usuario: Pessoa) => {
    const pedido = comId(dados.ler(pedidos), idPedido);
    if (!podeVerPedido(pedido, usuario)) throw semPermissao();
    const conversa = conversaDoPedido(dados, idPedido);
    if (!conversa) throw naoEncontrado();
    return { pedido, conversa };
  };

  // The count comes from the full list; only afterwards is `mensagens` cut to the last message.
  rotas.get('/api/core.1/blogs/getconversas', ['Conversa'], (r) =>
    [...dados.ler(todas)]
      .filter(([id]) => participantes(comId(dados.ler(pedidos), id)).has(r.usuario.id))
      .map(([, conversa]) => ({ ...paraQuem(conversa, r.usuario), mensagens: conversa.mensagens.slice(-1) })),
  );

  rotas.get('/api/core.1/blogs/conversa', 'Conversa', (r) => {
    const { conversa } = abrir(Number(r.query('idConversa')), r.usuario);
    // Must come before `paraQuem`, so that the reply already shows 0 unread.
    conversa.lidas.set(r.usuario.id, conversa.mensagens.length);
    return paraQuem(conversa, r.usuario);
  });

  rotas.post('/api/core.1/blogs', 'Conversa', (r) => {
    const { idConversa, mensagem } = r.corpo({ idConversa: 't', mensagem: 't' });
    const { pedido, conversa } = abrir(Number(idConversa), r.usuario);
    const nova = mensagemDe(r.usuario, { id: dados.novoId(), idConversa, data: dados.agora, mensagem });
    conversa.mensagens.push(nova);
    conversa.lidas.set(r.usuario.id, conversa.mensagens.length);
    // The list route reads this map, so a first message makes the conversation appear there.
    dados.ler(todas).set(pedido.id, conversa);

    // The message is JSON inside JSON, so the receiver has to parse twice.
    const data = JSON.stringify({ mensagem: JSON.stringify(nova) });
    for (const id of participantes(pedido)) {
      if (id === r.usuario.id) continue;
      dados.ler(push).enviar(id, { data: { eventoDeNotificao: 'MensagemGrupoPedido', data } });
    }
    return paraQuem(conversa, r.usuario);
  });
};
