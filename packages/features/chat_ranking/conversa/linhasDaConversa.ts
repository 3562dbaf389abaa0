import type { DataHora } from '#/base/DataHora';
import { ehMinhaMensagem } from '#/features/chat_ranking/dados/autoria';
import type { MensagemEnviada } from '#/features/chat_ranking/dados/Escritos';
import type { MensagemDaConversa, ParticipanteDaConversa } from '#/models/conversas';

export interface Fala {
  readonly tipo: 'minha' | 'deOutro';
  readonly chave: string;
  readonly mensagem: MensagemDaConversa;
  /** How sending stands; nothing once the back-end has the message. */
  readonly envio: 'enviando' | 'falhou' | undefined;
  /** Whether to show the sender's name: with the first of several messages by somebody else. */
  readonly comNome: boolean;
}

export type LinhaDaConversa = Fala | { readonly tipo: 'dia'; readonly chave: string; readonly dia: DataHora };

const DIA = 86_400_000;

/** The rows of a conversation: its messages, and a header for each day. */
export function linhasDaConversa(
  mensagens: readonly MensagemDaConversa[],
  enviadas: readonly MensagemEnviada[],
  usuario: ParticipanteDaConversa,
): readonly LinhaDaConversa[] {
  const linhas: LinhaDaConversa[] = [];
  let ultimoDia: number | undefined;
  let ultimo = '';
  const juntar = (
    mensagem: MensagemDaConversa,
    chave: string,
    minha: boolean,
    envio?: 'enviando' | 'falhou',
  ) => {
    const data = mensagem.data.local;
    const dia = Math.floor(data.relogio / DIA);
    if (dia !== ultimoDia) {
      linhas.push({ tipo: 'dia', chave: `dia ${linhas.length}`, dia: data });
      ultimo = '';
    }
    ultimoDia = dia;
    const quem = minha ? 'eu' : `${mensagem.idUsuario} ${mensagem.remetente}`;
    linhas.push({ tipo: minha ? 'minha' : 'deOutro', chave, mensagem, envio, comNome: quem !== ultimo });
    ultimo = quem;
  };
  mensagens.forEach((mensagem, indice) => {
    juntar(
      mensagem,
      mensagem.id ? String(mensagem.id) : `sem id ${indice}`,
      ehMinhaMensagem(mensagem, usuario),
    );
  });
  enviadas.forEach(({ mensagem, falha }, indice) => {
    juntar(mensagem, `enviada ${indice}`, true, falha ? 'falhou' : 'enviando');
  });
  return linhas;
}
