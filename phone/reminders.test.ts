import { expect } from 'vitest';
import { test } from './test';

test.for([
  ['when the app asks', false],
  ['only once they have read what they miss', true],
] as const)(
  'android: reminders come on time, also those planned before people allow exact alarms %s',
  async ([, hesitate], { newPhone }) => {
    const phone = newPhone('android');
    Object.assign(phone.reminders, { exactly: false, hesitate });
    await phone.open();
    await phone.login('ana');
    await phone.tap('Ok');
    await phone.clock.pass(10_000);
    if (hesitate) await phone.tap('Abrir ajustes');
    await phone.clock.pass(10_000);
    const { planned } = phone.reminders;
    expect(planned.size).toBeGreaterThan(0);
    expect([...planned.values()]).not.toContain(false);
  },
);
