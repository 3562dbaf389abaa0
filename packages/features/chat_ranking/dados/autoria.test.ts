/*
 * Checks how a message is attributed to a user: a sender number of 1 or more decides alone, and
 * the name counts only without one.
 */
import { expect, test } from 'vitest';
import { MensagemDaConversa } from '#/models/conversas';
import { ehMinhaMensagem } from './autoria';

const ana = { id: 7, nome: 'Ana Duarte', usuarioAgencia: false };
/**
 * The same person with the agency flag, which makes the whole name match too, not just the first
 * one.
 */
const consultora = { ...ana, usuarioAgencia: true };

test.each([
  ['my number', { idUsuario: 7, remetente: 'outra' }, ana, true],
  ['my name and another number', { idUsuario: 8, remetente: 'Ana' }, ana, false],
  ['my first name and no number', { remetente: ' Ana ' }, ana, true],
  ['my whole name and no number', { remetente: 'Ana Duarte' }, ana, false],
  ['my whole name, where I work for the agency', { remetente: 'Ana Duarte' }, consultora, true],
  ['another name and no number', { remetente: 'Gabriela' }, ana, false],
])('a message with %s', (_, dados, usuario, minha) => {
  const mensagem = new MensagemDaConversa({ idConversa: '501', mensagem: 'Oi', ...dados });
  expect(ehMinhaMensagem(mensagem, usuario)).toBe(minha);
});
