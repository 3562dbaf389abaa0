import { expect } from 'vitest';
import type { Phone } from './Phone';
import { BOTH, test } from './test';

async function addReceipt(phone: Phone, from = 'Câmera'): Promise<void> {
  await phone.open();
  await phone.login('ana');
  await phone.tap('Adicionar');
  await phone.tap(/^Fotografar comprovante/);
  await phone.tap('Táxi');
  await phone.tap(from);
}

test.for(BOTH)(
  '%s: a receipt arrives though people lock the phone',
  async (system, { backend, newPhone }) => {
    const phone = newPhone(system);
    phone.network.uploadMs = 20_000;
    await addReceipt(phone);
    await phone.see(/Enviando/);
    await phone.leave();
    await phone.clock.pass(25_000);
    const sent = backend.requests.filter(({ path }) => path.endsWith('CriarDespesaComComprovante'));
    expect(sent).toHaveLength(1);
  },
);

test.for(BOTH)('%s: who refuses the camera is asked once', async (system, { newPhone }) => {
  const phone = newPhone(system);
  phone.pictures.allowCamera = false;
  await addReceipt(phone);
  await phone.see(/Permita/);
  expect(phone.pictures.questions).toBe(1);
});

test.for(BOTH)('%s: people read that a photo lies only in the cloud', async (system, { newPhone }) => {
  const phone = newPhone(system);
  phone.pictures.onPhone = false;
  await addReceipt(phone, 'Galeria');
  expect(phone.message).toBe('Imagem indisponível');
});

test('android: a photo isn’t lost if the system ends the app while the camera is open', async ({
  newPhone,
}) => {
  const phone = newPhone('android');
  phone.pictures.endsApp = true;
  await addReceipt(phone);
  await phone.clock.pass(5000);
  await phone.open();
  await phone.see(/Criar uma despesa nova com ela/);
  phone.network.change('none');
  await phone.tap('Sim');
  await phone.tap('Continuar');
  // Its card asks no more.
  await phone.see(/Comprovante 0 \| \d\d:\d\d/);
});
