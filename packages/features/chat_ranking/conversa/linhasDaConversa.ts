import type { DataHora } from '#/base/DataHora';
import { ehMinhaMensagem } from '#/features/chat_ranking/dados/autoria';
import type { MensagemEnviada } from '#/features/chat_ranking/dados/Escritos';
import type { MensagemDaConversa, ParticipanteDaConversa } from '#/models/conversas';

export interface Fala {
  readonly tipo: 'minha' | 'deOutro';
  readonly chave: string;
  readonly mensagem: MensagemDaConversa;
  /** Until the back-end has it. */
  readonly envio: 'enviando' | 'falhou' | undefined;
  /** Somebody else begins to speak. */
  readonly comNome: boolean;
}

export type LinhaDaConversa = Fala | { readonly tipo: 'dia'; readonly chave: string; readonly dia: DataHora };

const DIA = 86_400_000;

/** Everything that people see of a conversation: its messages, each day under its own header. */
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
