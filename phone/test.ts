import { test as base, expect } from 'vitest';
import { iniciarBackend } from '../backend/servidor';
import '../e2e/evening';
import { Phone, type System } from './Phone';

/** The systems of phones, for `test.for`. */
export const BOTH: readonly System[] = ['android', 'ios'];

/**
 * Vitest's `test`, with two things for stories on phones:
 * `backend` is a back-end for this test alone.
 * `newPhone('ios')` gives a phone with the app. In the end, nothing may have crashed there.
 */
export const test = base
  .extend('backend', async ({}, { onCleanup }) => {
    const backend = await iniciarBackend();
    onCleanup(() => backend.fechar());
    return backend;
  })
  .extend('newPhone', async ({ backend }, { onCleanup }) => {
    const phones: Phone[] = [];
    onCleanup(() => expect(phones.flatMap(({ crashes }) => crashes)).toEqual([]));
    return (system: System) => {
      const phone = new Phone(system, backend.endereco);
      phones.push(phone);
      return phone;
    };
  });
