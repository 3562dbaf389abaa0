/*
 * Checks the rows that linhasDaConversa builds from confirmed and sent messages, each row
 * flattened to a short string so that order, side, name and sending state are compared at once.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { MensagemDaConversa, ParticipanteDaConversa } from '#/models/conversas';
import { linhasDaConversa } from './linhasDaConversa';

const ana = new ParticipanteDaConversa({ id: 7, nome: 'Ana Duarte' });
const dita = (id: number, idUsuario: number, dia: number, hora: number) =>
  new MensagemDaConversa({
    ...{ id, idUsuario, idConversa: '501', mensagem: `${id}` },
    data: DataHora.de(2026, 5, dia, hora),
  });

test('each day has one header, and each series of messages by somebody else begins with their name', () => {
  const mensagens = [
    dita(1, 13, 4, 23),
    dita(2, 13, 5, 0),
    dita(3, 13, 5, 9),
    dita(4, 7, 5, 10),
    dita(5, 13, 5, 11),
  ];
  // Any falha becomes 'falhou', and the message is taken as the user's own without comparing ids.
  const enviadas = [{ mensagem: dita(0, 7, 5, 12), depoisDe: 5, falha: 'certa' as const }];
  const linhas = linhasDaConversa(mensagens, enviadas, ana).map((linha) =>
    linha.tipo === 'dia'
      ? `dia ${linha.dia.dia}`
      : [linha.mensagem.id, linha.tipo, linha.comNome, linha.envio].join(' ').trim(),
  );
  // Message 2 follows message 1 by an hour and has the same sender, but the new day shows the name
  // again.
  expect(linhas).toEqual([
    'dia 4',
    '1 deOutro true',
    'dia 5',
    '2 deOutro true',
    '3 deOutro false',
    '4 minha true',
    '5 deOutro true',
    '0 minha true falhou',
  ]);
});
