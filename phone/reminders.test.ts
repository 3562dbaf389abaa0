import { expect } from 'vitest';
import { test } from './test';

test('android: reminders come on time, also those planned before people allow exact alarms', async ({
  newPhone,
}) => {
  const phone = newPhone('android');
  phone.reminders.exactly = false;
  await phone.open();
  await phone.login('ana');
  await phone.tap('Ok');
  await phone.clock.pass(10_000);
  const { planned } = phone.reminders;
  expect(planned.size).toBeGreaterThan(0);
  expect([...planned.values()]).not.toContain(false);
});
