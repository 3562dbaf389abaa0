import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { ServicoRodoviario } from '#/models/segmentos';
import { rotaDosServicos } from './textosDoPedido';

const trecho = (lugares: string): ServicoRodoviario => {
  const [codOrigem = '', codDestino] = lugares.split(' ');
  return new ServicoRodoviario({ id: 1, codOrigem, codDestino, dataInicio: DataHora.agora() });
};

test.each([
  ['GRU/BSB/REC', ['GRU BSB', 'BSB REC']],
  ['GRU/BSB//CGH/REC', ['GRU BSB', 'CGH REC']],
  ['GRU/REC/GRU', ['GRU REC', 'REC GRU']],
  ['GRU', ['GRU']],
])('%s', (rota, trechos) => {
  expect(rotaDosServicos(trechos.map(trecho))).toBe(rota);
});
