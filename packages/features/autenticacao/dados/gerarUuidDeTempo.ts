import { hex } from '@scure/base';
import { aleatorio } from '#/platform/aleatorio';

/** Such identifiers count steps of 100 ns from the first day of the Gregorian calendar. */
const ATE_1970_EM_MS = 12_219_292_800_000n;

/** A time-based identifier (RFC 9562, version 1). It names no device: chance stands where that would be. */
export function gerarUuidDeTempo(instante = Date.now()): string {
  const tempo = ((BigInt(instante) + ATE_1970_EM_MS) * 10_000n).toString(16);
  const acaso = hex.encode(aleatorio.bytes(7));
  const sequencia = `8${acaso.slice(0, 3)}`;
  const aparelho = `${acaso.slice(3, 4)}1${acaso.slice(4)}`;
  return [tempo.slice(7), tempo.slice(3, 7), `1${tempo.slice(0, 3)}`, sequencia, aparelho].join('-');
}
