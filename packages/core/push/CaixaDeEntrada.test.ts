/*
 * Checks when a message counts as a repetition of one that came at second 0.
 */
import { expect, test } from 'vitest';
import { MensagemRemotaEmBackground } from '#/models/app';
import { ehRepeticao } from './CaixaDeEntrada';

/**
 * Builds the id as the box does, arrival in milliseconds before the space: second 3 comes 3000 ms
 * after second 0, within the 10,000 that `ehRepeticao` allows.
 */
const mensagem = (segundo: number, messageId: string, idPlano: number) =>
  new MensagemRemotaEmBackground({
    id: `${1_780_000_000_000 + segundo * 1000} ${messageId}`,
    data: { idPlano },
  });

test.each([
  ['the same message, however late', mensagem(3600, 'a', 136), true],
  ['an equal one within seconds', mensagem(3, 'b', 136), true],
  ['an equal one an hour later', mensagem(3600, 'b', 136), false],
  ['another one at once', mensagem(1, 'b', 137), false],
])('%s: a repetition?', (_, chegada, esperado) => {
  expect(ehRepeticao(chegada, mensagem(0, 'a', 136))).toBe(esperado);
});
