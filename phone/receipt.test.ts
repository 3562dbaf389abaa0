import { expect } from 'vitest';
import type { Phone } from './Phone';
import { BOTH, test } from './test';

async function addReceipt(phone: Phone, from: 'Câmera' | 'Galeria'): Promise<void> {
  await phone.open();
  await phone.login('ana');
  await phone.tap('Adicionar');
  await phone.tap(/^Fotografar comprovante/);
  await phone.tap('Táxi');
  await phone.tap(from);
}

test.for(BOTH)('%s: a photographed receipt arrives', async (system, { backend, newPhone }) => {
  const phone = newPhone(system);
  await addReceipt(phone, 'Câmera');
  await phone.clock.pass(10_000);
  const sent = backend.requests.filter(({ path }) => path.endsWith('CriarDespesaComComprovante'));
  expect(sent).toHaveLength(1);
});
