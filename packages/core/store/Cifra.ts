import { GeneralException } from '#/base/falhas';
import { sha256 } from '#/base/sha256';
import type { Aes } from '#/platform/aes.tipos';
import type { Aleatorio } from '#/platform/aleatorio.tipos';
import { crc32 } from './crc32';
import type { Escritor } from './Escritor';
import { ConteudoInvalidoException } from './Leitor';

const BLOCO = 16;
/** How many random bytes to ask the platform for at a time: each call takes longer than making the bytes. */
const SORTEADOS_POR_VEZ = 64 * BLOCO;

/**
 * Encrypts and decrypts the values of boxes. An encrypted value begins with 16 random bytes, followed by blocks of AES.
 */
export class Cifra {
  /** The start value of all checksums. With a wrong key, the checksums don't fit, which shows that the key is wrong. */
  readonly conferencia: number;
  #sorteados: Uint8Array = new Uint8Array();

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

  /** Encrypts what `escrever` writes. */
  cifrar(escritor: Escritor, escrever: () => void): void {
    const inicio = escritor.fim;
    escritor.copiar(this.sortear());
    escrever();
    const falta = BLOCO - ((escritor.fim - inicio) % BLOCO);
    for (let i = 0; i < falta; i++) escritor.byte(falta);
    const blocos = this.aes.cifrar(escritor.bytes.subarray(inicio));
    escritor.fim = inicio;
    escritor.copiar(blocos);
  }

  /** Decrypts a value, or the part after `desde` bytes of it. */
  decifrar(cifrado: Uint8Array, desde = 0): Uint8Array {
    if (cifrado.length < 2 * BLOCO || cifrado.length % BLOCO) {
      throw new ConteudoInvalidoException('Não são blocos inteiros');
    }
    const fora = desde % BLOCO;
    const blocos = this.aes.decifrar(cifrado.subarray(desde - fora));
    const enchimento = blocos[blocos.length - 1] as number;
    const fim = blocos.length - enchimento;
    if (!enchimento || enchimento > BLOCO || blocos.subarray(fim).some((byte) => byte !== enchimento)) {
      throw new ConteudoInvalidoException('O último bloco não acaba como devia');
    }
    return blocos.subarray(BLOCO + fora, fim);
  }

  /** Decrypts only the first bytes of a value. In this mode, each block only needs the one before it. */
  decifrarComeco(cifrado: Uint8Array, tamanho: number): Uint8Array {
    return this.aes.decifrar(cifrado.subarray(0, BLOCO + tamanho)).subarray(BLOCO);
  }

  /** Gives random bytes. None is used twice. */
  private sortear(): Uint8Array {
    if (!this.#sorteados.length) this.#sorteados = this.aleatorio.bytes(SORTEADOS_POR_VEZ);
    const inicial = this.#sorteados.subarray(0, BLOCO);
    this.#sorteados = this.#sorteados.subarray(BLOCO);
    return inicial;
  }
}
