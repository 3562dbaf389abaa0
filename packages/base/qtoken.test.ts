/*
 * Checks the one-time codes against published values, their 30-second window and the Base32
 * reading, then compares the PIN cipher with Node's own AES.
 */
import { createCipheriv } from 'node:crypto';
import { expect, test } from 'vitest';
import { cifrarPin, decifrarPin, gerarCodigoQToken } from './qtoken';

// The published test values of RFC 6238, whose secret is "12345678901234567890".
const PIN = 'GEZDGNBVGY3TQOJQGEZDGNBVGY3TQOJQ';

test.each([
  [59, '287082'],
  [1111111109, '081804'],
  [1234567890, '005924'],
  [20000000000, '353130'],
])('at second %i the code is %s', (segundo, codigo) => {
  // The function takes milliseconds: second 59 becomes 59000, which falls in window 1.
  expect(gerarCodigoQToken(PIN, segundo * 1000)).toBe(codigo);
});

test('a code lasts 30 seconds', () => {
  // The first two instants share window 1; 60000 opens window 2.
  const codigos = [30_000, 59_999, 60_000].map((instante) => gerarCodigoQToken(PIN, instante));
  expect(codigos[0]).toBe(codigos[1]);
  expect(codigos[2]).not.toBe(codigos[0]);
});

test('padding is no part of the secret, and what is no Base32 is refused', () => {
  expect(gerarCodigoQToken('MZXW6YQ=', 0)).toBe(gerarCodigoQToken('MZXW6YQ', 0));
  expect(() => gerarCodigoQToken('0189', 0)).toThrow('Invalid Base32 characters');
});

test('the PIN is enciphered as every other AES-128-CBC would, and only its device can read it', () => {
  const uuid = '0f8fad5b-d9cb-11ee-a165-70867728950e';
  // Key and IV are the first and last 16 characters of the hyphenless uuid, taken as text, not as
  // hex.
  const aes = createCipheriv('aes-128-cbc', '0f8fad5bd9cb11ee', 'a16570867728950e');
  const cifrado = aes.update(PIN, 'utf8', 'base64') + aes.final('base64');
  expect(cifrarPin(PIN, uuid)).toBe(cifrado);
  expect(decifrarPin(cifrado, uuid)).toBe(PIN);
  // The changed character lies in the key half; the IV stays the same.
  expect(() => decifrarPin(cifrado, uuid.replace('0f8f', '1f8f'))).toThrow();
});
