import type { MensagemDaConversa, ParticipanteDaConversa } from '#/models/conversas';

const primeiraPalavra = (texto: string): string => texto.trim().split(/\s/, 1)[0] ?? '';

/** Whether the user has written a message. Messages without the sender's number are recognised by the name. */
export function ehMinhaMensagem(
  { idUsuario, remetente }: MensagemDaConversa,
  { id, nome, usuarioAgencia }: Pick<ParticipanteDaConversa, 'id' | 'nome' | 'usuarioAgencia'>,
): boolean {
  if (idUsuario >= 1) return idUsuario === id;
  const assinatura = remetente.trim();
  return assinatura === primeiraPalavra(nome) || (usuarioAgencia && assinatura === nome.trim());
}

/** The sender's first name. */
export const primeiroNomeDoRemetente = ({ remetenteNome, remetente }: MensagemDaConversa): string =>
  primeiraPalavra(remetenteNome || remetente);
