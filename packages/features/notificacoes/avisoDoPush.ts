import { GeneralException } from '#/base/falhas';
import { ehObjeto, type Objeto, temValor } from '#/base/leitura';
import { textoDoHtml } from '#/features/chat_ranking/dados/textoDoHtml';
import { MensagemDaConversa } from '#/models/conversas';
import { EventoDeNotificacao } from '#/models/enumeracoes';

/** The content of a push message. Most kinds lead to a screen. */
export type Aviso =
  | { readonly tipo: 'Autorizacao' | 'Conferencia'; readonly idPlano: number }
  | {
      readonly tipo: 'MensagemGrupoPedido';
      readonly mensagem: MensagemDaConversa;
      readonly idConversa: string;
      readonly remetente: string;
      readonly texto: string;
    }
  | { readonly tipo: 'DespesaComprovanteAdicionada' };

/** Reads a push message. Gives nothing if there is nothing to show, and fails if the message can't be understood. */
export function avisoDoPush(data: Objeto): Aviso | undefined {
  const { tipo, texto } = lerCabecalho(data);
  switch (tipo) {
    case 'Autorizacao':
    case 'Conferencia':
      return { tipo, idPlano: idDoRegistroDaUrl(data['url']) };
    case 'DespesaComprovanteAdicionada':
      return { tipo };
    case 'MensagemGrupoPedido': {
      const mensagem = mensagemDoPush(data);
      if (!mensagem) return undefined;
      const { idConversa, remetenteNome, remetente } = mensagem;
      return {
        tipo,
        mensagem,
        idConversa,
        remetente: remetenteNome || remetente,
        texto: comecoDe((texto ?? textoDoHtml(mensagem.mensagem)).trim()),
      };
    }
    default:
      return undefined;
  }
}

/** How many letters of a chat message are shown. People read the rest in the conversation. */
const MAIOR_COMECO = 140;

function comecoDe(texto: string): string {
  const letras = [...texto];
  return letras.length > MAIOR_COMECO ? `${letras.slice(0, MAIOR_COMECO).join('').trimEnd()}…` : texto;
}

/** Reads what a message is about. The back-end says that in three ways, and for chats sometimes not at all. */
function lerCabecalho(data: Objeto): { readonly tipo: EventoDeNotificacao; readonly texto?: string } {
  if (temValor(data, 'content') && data['content'] !== 'null') {
    const { eventoDeNotificacao, body } = lerObjeto(data['content']) ?? {};
    const tipo = EventoDeNotificacao.porIndice(Number(eventoDeNotificacao));
    return typeof body === 'string' ? { tipo, texto: body } : { tipo };
  }
  // This is how the back-end spells the key.
  const nome = data['eventoDeNotificao'];
  return {
    tipo: temValor(data, 'eventoDeNotificao')
      ? EventoDeNotificacao.enumPorNome(String(nome))
      : 'MensagemGrupoPedido',
  };
}

/** Reads the chat message, which is a text in the push message or within its "data". */
function mensagemDoPush(data: Objeto): MensagemDaConversa | undefined {
  const { mensagem } = temValor(data, 'data') ? (lerObjeto(data['data']) ?? {}) : data;
  const lida = lerObjeto(mensagem);
  return lida && MensagemDaConversa.fromJson(lida);
}

function lerObjeto(texto: unknown): Objeto | undefined {
  const valor: unknown = typeof texto === 'string' ? JSON.parse(texto) : texto;
  return ehObjeto(valor) ? valor : undefined;
}

/** The id in an address such as "plano/143/autorizacao". */
function idDoRegistroDaUrl(url: unknown): number {
  const id = /^[^/]*\/(\d+)(\/|$)/.exec(String(url))?.[1];
  if (id === undefined) throw new GeneralException('O aviso não diz de que plano fala');
  return Number(id);
}
