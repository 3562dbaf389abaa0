export interface Aleatorio {
  /** Bytes that nobody can foresee: fit for keys and codes. */
  bytes(quantos: number): Uint8Array;
}
