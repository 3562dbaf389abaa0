import { hex } from '@scure/base';
import { aleatorio } from '#/platform/aleatorio';

/**
 * Milliseconds from the start of the Gregorian calendar until 1970: these identifiers count from
 * that day, in steps of 100 ns.
 */
const ATE_1970_EM_MS = 12_219_292_800_000n;

/** Makes a time-based identifier (RFC 9562, version 1). In place of the device's address it has random bits. */
export function gerarUuidDeTempo(instante = Date.now()): string {
  const tempo = ((BigInt(instante) + ATE_1970_EM_MS) * 10_000n).toString(16);
  const acaso = hex.encode(aleatorio.bytes(7));
  const sequencia = `8${acaso.slice(0, 3)}`;
  const aparelho = `${acaso.slice(3, 4)}1${acaso.slice(4)}`;
  return [tempo.slice(7), tempo.slice(3, 7), `1${tempo.slice(0, 3)}`, sequencia, aparelho].join('-');
}
