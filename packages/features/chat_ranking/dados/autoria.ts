import type { MensagemDaConversa, ParticipanteDaConversa } from '#/models/conversas';

const primeiraPalavra = (texto: string): string => texto.trim().split(/\s/, 1)[0] ?? '';

/** Who wrote a message is known by their number. Some come without one, and only a name is left to go by. */
export function ehMinhaMensagem(
  { idUsuario, remetente }: MensagemDaConversa,
  { id, nome, usuarioAgencia }: Pick<ParticipanteDaConversa, 'id' | 'nome' | 'usuarioAgencia'>,
): boolean {
  if (idUsuario >= 1) return idUsuario === id;
  const assinatura = remetente.trim();
  return assinatura === primeiraPalavra(nome) || (usuarioAgencia && assinatura === nome.trim());
}

/** What others are called in a conversation. */
export const primeiroNomeDoRemetente = ({ remetenteNome, remetente }: MensagemDaConversa): string =>
  primeiraPalavra(remetenteNome || remetente);
