import { expect, test } from 'vitest';
import { GeneralException, HttpStatusException } from '#/base/falhas';
import { translate } from '#/core/i18n/traducoes';
import { mensagemDeFalhaAoVincular } from './mensagemDeFalhaAoVincular';

const recusa = (message: string, status = 400) => new HttpStatusException(message, status, '', '');

test.each([
  ['a refusal in the back-end’s words', recusa('Fora do período'), 'Fora do período'],
  ['a long refusal', recusa('x'.repeat(240)), 'x'.repeat(240)],
  ['a refusal that is too long', recusa('x'.repeat(241)), `${'x'.repeat(240)}...`],
  ['a refusal without a text', recusa(''), translate('falha_inesperada_vincular_servico')],
  ['what the framework says', recusa('Value was null', 500), translate('falha_inesperada_vincular_servico')],
  ['an expired session', recusa('Sessão expirada.', 401), translate('falha_inesperada_vincular_servico')],
  ['a lost connection', new GeneralException('x'), translate('falha_inesperada_vincular_servico')],
])('%s', (_, erro, texto) => {
  expect(mensagemDeFalhaAoVincular(erro)).toBe(texto);
});
