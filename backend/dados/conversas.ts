/*
 * Holds the conversations on travel orders, by the id of the order. Reading one gives the stored
 * conversation, or an empty one made from the order. How far each person has read is kept as a
 * count of messages, not as a mark on each message, so messages must stay in their order.
 */
import type { DataHora } from '#/base/DataHora';
import type { Dados } from '../nucleo/dados';
import type { Registro } from '../nucleo/formas';
import { pedidos, tituloDoPedido } from './pedidos';
import { type Pessoa, pessoaPorId } from './pessoas';

export interface Conversa extends Registro<'Conversa'> {
  /** How many messages each person has read, by their ids. */
  readonly lidas: Map<number, number>;
}

/**
 * Copies the author's login and names into the message, so it can be shown without looking the
 * person up.
 */
export function mensagemDe(
  autor: Pessoa,
  dado: {
    readonly id: number;
    readonly idConversa: string;
    readonly data: DataHora;
    readonly mensagem: string;
  },
): Registro<'MensagemDaConversa'> {
  const { id, login, primeiroNome, sobrenome, usuarioAgencia } = autor;
  return {
    ...dado,
    remetente: login,
    remetenteNome: primeiroNome,
    remetenteSobrenome: sobrenome,
    tipoUsuario: usuarioAgencia ? 1 : 0,
    idUsuario: id,
  };
}

/** The conversation on a travel order. If nobody has written yet, an empty one. */
export function conversaDoPedido(dados: Dados, id: number): Conversa | undefined {
  const guardada = dados.ler(conversas).get(id);
  if (guardada) return guardada;
  // The empty conversation isn't put into the map here. A caller that adds a message to it must
  // store it, or the message is lost.
  const pedido = dados.ler(pedidos).find((cada) => cada.id === id);
  if (!pedido) return undefined;
  const { tipoServico: tipoConversa } = pedido;
  return {
    idConversa: String(id),
    mensagens: [],
    tipoConversa,
    destino: tituloDoPedido(pedido),
    lidas: new Map(),
  };
}

export const conversas = (dados: Dados): Map<number, Conversa> => {
  const [ana, gabriela] = [7, 13].map(pessoaPorId(dados)) as [Pessoa, Pessoa];
  const conversa = (
    id: number,
    tipoConversa: string,
    destino: string,
    textos: readonly [Pessoa, string][],
  ) => {
    const idConversa = String(id);
    // Messages are 47 minutes apart and end 47 minutes before dados.inicio: three of them lie 141,
    // 94 and 47 minutes back. Those of conversation 501 have the ids 50100 to 50102.
    const mensagens = textos.map(([autor, mensagem], i) =>
      mensagemDe(autor, {
        id: id * 100 + i,
        idConversa,
        data: dados.inicio.mais({ minutos: (i - textos.length) * 47 }),
        mensagem,
      }),
    );
    // Ana hasn't read the last message yet.
    const lidas = new Map([[ana.id, id === 501 ? mensagens.length - 1 : mensagens.length]]);
    // A pair of key and value for the map. Only Ana has a count in lidas, so looking up Gabriela
    // gives undefined.
    return [id, { idConversa, mensagens, tipoConversa, destino, lidas }] as const;
  };
  return new Map([
    conversa(501, 'Aereo', 'Recife', [
      [ana, 'Bom dia! Dá para marcar um assento no corredor?'],
      [gabriela, 'Bom dia, Ana! Vou pedir à companhia.'],
      [gabriela, 'Pronto: <b>14C</b> até Brasília e <b>9D</b> até o Recife.'],
    ]),
    conversa(503, 'Hotel', 'Recife', [[ana, 'O hotel já confirmou a reserva?']]),
  ]);
};
