import { base64url } from '@scure/base';
import { sha256 } from '#/base/sha256';
import type { Cifra } from './Cifra';
import { type Conteudo, emPartes, PARTE, type Trecho } from './Conteudo';
import { CONFERE, crc32 } from './crc32';
import type { Escritor } from './Escritor';
import { lerTexto } from './Leitor';
import { CURTO, testemunhaDe } from './testemunhas';

/**
 * The file of a box is a series of frames. Each stores a value under its key, or deletes the key if it has no value:
 *
 *   length of the frame (4 bytes), kind of key (1), key, value, checksum (4)
 *
 * A key is a number (4 bytes), or a text after its length (1 byte).
 */
export interface Quadro {
  readonly chave: Chave;
  /** Its position in the file. */
  inicio: number;
  /** Its end, after its witness. */
  fim: number;
  /** The position of its value within the frame. If the value is empty, the frame deletes its key. */
  readonly valor: Trecho;
  /**
   * From where the value is read, until it was decoded as a whole. This may be an earlier file of the box, so the
   * frame has a position of its own there.
   */
  conteudo?: Conteudo | undefined;
  desde: number;
  /** The key of its witness, if it has one. */
  testemunha?: string;
  /** Whether its checksum was checked and is right. */
  conferido: boolean;
}

export type Chave = number | string;

const CHAVE_INTEIRA = 0;
export const CHAVE_DE_TEXTO = 1;

/** The shortest frame deletes an empty text. */
export const MENOR = 4 + 1 + 1 + 4;
/** The most bytes before a value. */
export const MAIOR_CABECA = 4 + 1 + 1 + 255;

/** Writes a frame. While the checksum of a photo is calculated, it gives empty parts, so that the screen can react. */
function* escreverQuadro(
  escritor: Escritor,
  cifra: Cifra | undefined,
  chave: Chave,
  valor: unknown,
): Generator<Uint8Array, void> {
  const inicio = escritor.reservar(4);
  if (typeof chave === 'number') {
    escritor.byte(CHAVE_INTEIRA);
    escritor.inteiro32(chave);
  } else {
    escritor.byte(CHAVE_DE_TEXTO);
    const tamanho = escritor.reservar(1);
    escritor.letras(chave);
    escritor.byteEm(tamanho, escritor.fim - tamanho - 1);
  }
  if (valor !== undefined) {
    if (cifra) cifra.cifrar(escritor, () => escritor.valorInteiro(valor));
    else escritor.valorInteiro(valor);
  }
  const { fim } = escritor;
  escritor.inteiro32Em(inicio, fim + 4 - inicio);

  let soma = cifra?.conferencia;
  for (let de = inicio; de < fim; de += PARTE) {
    if (de > inicio) yield PAUSA;
    soma = crc32(escritor.bytes, de, Math.min(de + PARTE, fim), soma);
  }
  escritor.inteiro32(soma ?? 0);
}

/** Reads the frame at this position, if there can be one. Only `estaInteiro` tells whether it is right. */
export function quadroEm(conteudo: Conteudo, inicio: number): Quadro | undefined {
  const resto = conteudo.tamanho - inicio;
  if (resto < MENOR) return undefined;
  const aqui = conteudo.irPara(inicio, MAIOR_CABECA);
  const { bytes, visao } = conteudo;
  const tamanho = visao.getUint32(aqui, true);
  const tipo = bytes[aqui + 4] as number;
  if (tamanho < MENOR || tamanho > resto || tipo > CHAVE_DE_TEXTO) return undefined;

  const valor = tipo === CHAVE_INTEIRA ? 9 : 6 + (bytes[aqui + 5] as number);
  if (valor > tamanho - 4) return undefined;
  const chave =
    tipo === CHAVE_INTEIRA ? visao.getUint32(aqui + 5, true) : lerChave(bytes, aqui + 6, aqui + valor);
  if (chave === undefined) return undefined;
  const fim = inicio + tamanho;
  return { chave, inicio, fim, valor: [valor, tamanho - 4], conteudo, desde: inicio, conferido: false };
}

function lerChave(bytes: Uint8Array, inicio: number, fim: number): string | undefined {
  try {
    return lerTexto(bytes, inicio, fim);
  } catch {
    return undefined;
  }
}

/** Whether no byte of a frame has changed. The answer is stored, so it is only calculated once. */
export function estaInteiro(quadro: Quadro, semente = 0): boolean {
  const { conteudo, desde, valor, testemunha, conferido } = quadro;
  if (conferido || !conteudo) return conferido;
  const fim = desde + valor[1] + 4;
  quadro.conferido =
    testemunha?.startsWith(testemunhaDe(conteudo.partes(desde, fim))) ||
    conteudo.soma(desde, fim, semente) === CONFERE;
  return quadro.conferido;
}

/** An empty part, during which the screen can react. */
const PAUSA = new Uint8Array();

/**
 * Writes the frames of these values, and gives them in parts, some of them empty. A part is only valid until the next
 * one is asked for. A key without a value is deleted. The length of each frame is added to `tamanhos`.
 */
export function* escreverQuadros(
  pares: Iterable<readonly [Chave, unknown]>,
  escritor: Escritor,
  cifra: Cifra | undefined,
  tamanhos: number[] = [],
): Generator<Uint8Array, void> {
  escritor.recomecar();
  for (const [chave, valor] of pares) {
    const inicio = escritor.fim;
    yield* escreverQuadro(escritor, cifra, chave, valor);
    if (escritor.fim - inicio > CURTO) {
      if (escritor.fim - inicio > PARTE) yield PAUSA;
      const testemunha = testemunhaDe(emPartes(escritor.bytes.subarray(inicio)));
      yield* escreverQuadro(escritor, cifra, testemunha, undefined);
    }
    tamanhos.push(escritor.fim - inicio);
    if (escritor.fim < PARTE) continue;
    yield escritor.bytes;
    escritor.recomecar();
  }
  if (escritor.fim) yield escritor.bytes;
}

/** The length of a text key is stored in one byte. */
const MAXIMO_DA_CHAVE = 255;

/** The key as it is stored. Long texts, such as addresses of pictures, are replaced by a hash. */
export function chaveQueCabe(chave: Chave): Chave {
  if (typeof chave === 'number') {
    if (chave !== chave >>> 0) throw new RangeError(`${chave} não pode ser chave de uma caixa`);
    return chave;
  }
  // A character has at most three bytes.
  if (3 * chave.length <= MAXIMO_DA_CHAVE) return chave;
  const bytes = new TextEncoder().encode(chave);
  return bytes.length <= MAXIMO_DA_CHAVE ? chave : base64url.encode(sha256(bytes));
}
