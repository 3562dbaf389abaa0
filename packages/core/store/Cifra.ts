import { sha256 } from '@noble/hashes/sha2.js';
import { GeneralException } from '#/base/falhas';
import type { Aleatorio } from '#/platform/aleatorio.tipos';
import { crc32 } from './crc32';

/** AES-256 in CBC mode, from an initial value of zeros, over whole blocks without padding. */
export interface Aes {
  cifrar(blocos: Uint8Array): Uint8Array;
  decifrar(blocos: Uint8Array): Uint8Array;
}

/** A part of a buffer, from its start up to its end. */
export type Trecho = readonly [inicio: number, fim: number];

export const BLOCO = 16;
/** Platforms give no more random bytes at once. */
const MAXIMO_ALEATORIO = 65_536;

/**
 * What encrypts the boxes. An encrypted value is 16 random bytes, from which its encryption starts, and the
 * blocks that follow.
 *
 * Calls to the cipher cost more than its work, so all values of a batch go through it as one stream. In this
 * mode a block starts from the block before it: where a value begins, the stream has a block of random bytes,
 * which comes out as the random bytes that this value starts from.
 */
export class Cifra {
  /** Part of every checksum, so that a box says by itself when the key is wrong. */
  readonly conferencia: number;

  constructor(
    chave: Uint8Array,
    private readonly aes: Aes,
    private readonly aleatorio: Aleatorio,
  ) {
    if (chave.length !== 32) {
      throw new GeneralException('The encryption key has to be a 32 byte (256 bit) array.');
    }
    this.conferencia = crc32(sha256(chave));
  }

  /** Encrypts in place. Each part begins with a block to spare and ends with a full one. */
  cifrar(bytes: Uint8Array, trechos: readonly Trecho[]): void {
    const fluxo = juntar(bytes, trechos);
    this.#sortearInicios(fluxo, trechos);
    const cifrado = this.aes.cifrar(fluxo);
    let onde = 0;
    for (const [inicio, fim] of trechos) {
      const proximo = onde + fim - inicio;
      bytes.set(cifrado.subarray(onde, proximo), inicio);
      onde = proximo;
    }
  }

  /** Gives the values in a buffer of their own, and where each lies in it: nowhere if it was none. */
  decifrar(bytes: Uint8Array, trechos: readonly Trecho[]): [Uint8Array, Trecho[]] {
    const claros = this.aes.decifrar(juntar(bytes, trechos));
    let onde = 0;
    return [
      claros,
      trechos.map(([inicio, fim]) => {
        const comeco = onde + BLOCO;
        onde += blocosInteiros(fim - inicio);
        return blocosInteiros(fim - inicio) === fim - inicio ? semEnchimento(claros, comeco, onde) : NADA;
      }),
    ];
  }

  #sortearInicios(fluxo: Uint8Array, trechos: readonly Trecho[]): void {
    let sorteados: Uint8Array = new Uint8Array();
    let usados = 0;
    let onde = 0;
    trechos.forEach(([inicio, fim], i) => {
      if (usados === sorteados.length) {
        sorteados = this.aleatorio.bytes(Math.min(BLOCO * (trechos.length - i), MAXIMO_ALEATORIO));
        usados = 0;
      }
      fluxo.set(sorteados.subarray(usados, usados + BLOCO), onde);
      usados += BLOCO;
      onde += fim - inicio;
    });
  }
}

const NADA: Trecho = [0, 0];

const blocosInteiros = (tamanho: number): number => tamanho - (tamanho % BLOCO);

/** How many bytes fill the last block behind a value; each of them says so too. */
export const enchimento = (tamanho: number): number => BLOCO - (tamanho % BLOCO);

function semEnchimento(bytes: Uint8Array, inicio: number, fim: number): Trecho {
  const quantos = bytes[fim - 1] ?? 0;
  const comeco = fim - quantos;
  if (quantos === 0 || quantos > BLOCO || comeco < inicio) return NADA;
  for (let i = comeco; i < fim; i++) if (bytes[i] !== quantos) return NADA;
  return [inicio, comeco];
}

/** The parts' whole blocks, one behind the other. */
function juntar(bytes: Uint8Array, trechos: readonly Trecho[]): Uint8Array {
  const partes = trechos.map(([inicio, fim]) =>
    bytes.subarray(inicio, inicio + blocosInteiros(fim - inicio)),
  );
  const [unica] = partes;
  if (unica && partes.length === 1) return unica;
  const juntos = new Uint8Array(partes.reduce((total, { length }) => total + length, 0));
  let onde = 0;
  for (const parte of partes) {
    juntos.set(parte, onde);
    onde += parte.length;
  }
  return juntos;
}
