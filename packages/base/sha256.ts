import { sha256 as calcular } from 'js-sha256';

/** Not by `@noble/hashes`: its SHA-256 can't be loaded without making the tables of SHA-512, which the start notices. */
export const sha256 = (bytes: Uint8Array): Uint8Array => new Uint8Array(calcular.arrayBuffer(bytes));
