import { expect } from 'vitest';
import type { Phone } from './Phone';
import { BOTH, test } from './test';

async function beginDrive(phone: Phone): Promise<void> {
  await phone.open();
  await phone.login('ana');
  await phone.tap('Adicionar');
  await phone.tap(/^Despesa por km/);
  await phone.tap('Ok');
  await phone.tap(/^Quilometragem/);
  await phone.tap('Começar trajeto');
}

/** Gives what the app has recorded, in km. */
async function endDrive(phone: Phone): Promise<number> {
  await phone.tap(/^Encerrar/);
  await phone.see(/Trajeto concluído/);
  return Number(/([\d,]+) ?km/i.exec(phone.screen)?.[1]?.replace(',', '.'));
}

test.for(BOTH)(
  '%s: a drive counts from its first position on, though people went to their map app at once',
  async (system, { newPhone }) => {
    const phone = newPhone(system);
    phone.location.searchMs = 8000;
    await beginDrive(phone);
    await phone.leave();
    await phone.clock.pass(10_000);
    await phone.location.drive(10);
    await phone.open();
    expect(await endDrive(phone)).toBeCloseTo(10, 0);
  },
);

test.for(BOTH)(
  '%s: a drive that begins in a garage counts from the street on',
  async (system, { newPhone }) => {
    const phone = newPhone(system);
    // iPhones give up after some 10 seconds, Android after 30.
    phone.location.searchMs = phone.isAndroid ? 30_000 : 10_000;
    phone.location.inGarage = true;
    await beginDrive(phone);
    await phone.leave();
    await phone.clock.pass(60_000);
    phone.location.inGarage = false;
    await phone.location.drive(10);
    await phone.open();
    expect(await endDrive(phone)).toBeCloseTo(10, 0);
  },
);

test('android: a drive counts if the location was off, and people turn it on when asked', async ({
  newPhone,
}) => {
  const phone = newPhone('android');
  phone.location.isOff = true;
  await beginDrive(phone);
  await phone.see(/Registrando/);
  await phone.location.drive(10);
  expect(await endDrive(phone)).toBeCloseTo(10, 0);
});

test.for(BOTH)(
  '%s: if the system ends the app, the drive arrives as far as it got, and nothing records on',
  async (system, { backend, newPhone }) => {
    const phone = newPhone(system);
    await beginDrive(phone);
    await phone.see(/Registrando/);
    await phone.location.drive(5);
    await phone.leave();
    phone.end();
    await phone.location.drive(5);
    await phone.open();
    await phone.clock.pass(10_000);
    expect(phone.location.keepsAwake).toBe(false);
    const sent = backend.requests.filter(({ path }) => path.endsWith('NovaDespesaPorTracking'));
    expect(sent.map(({ body }) => Math.round(Number(Object(body).distanciaEmKm)))).toEqual([5]);
  },
);

test('android: a drive goes on after people have swiped the app away and opened it again', async ({
  newPhone,
}) => {
  const phone = newPhone('android');
  await beginDrive(phone);
  await phone.see(/Registrando/);
  await phone.location.drive(5);
  await phone.swipeAway();
  await phone.location.drive(5);
  await phone.open();
  await phone.leave();
  await phone.location.drive(5);
  await phone.open();
  await phone.tap(/^Trajeto em andamento/);
  expect(await endDrive(phone)).toBeCloseTo(15, 0);
});
