import { type Conteudo, PARTE } from './Conteudo';
import { bitTrocado, CONFERE, crc32 } from './crc32';
import { lerTexto } from './Leitor';
import {
  CHAVE_DE_TEXTO,
  CHAVE_INTEIRA,
  type Chave,
  CURTO,
  ehTestemunha,
  type Trecho,
  testemunhaDe,
  testemunhaDoComeco,
} from './quadros';

/** A frame of a file. */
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

export interface QuadrosLidos {
  readonly quadros: readonly Quadro[];
  /** The parts of the file that belong to no frame. */
  readonly danos: readonly Trecho[];
  /** How many frames were repaired, each of which had one wrong bit. */
  readonly consertados: number;
  /**
   * Whether no frame is valid, although the first one has its full length and isn't empty. The file was probably
   * written with another key.
   */
  readonly alheios: boolean;
}

interface Opcoes {
  /** The positions of long frames that turned out to be damaged. */
  readonly suspeitos?: ReadonlySet<number>;
  /** Whether to search for valid frames even if the key seems to be wrong. */
  readonly procurar?: boolean;
}

/** The shortest frame: its length, the kind of its key, the key's length and the checksum. */
const MENOR = 4 + 1 + 1 + 4;
const MAIOR_CABECA = 4 + 1 + 1 + 255;
/** Up to this length, the checksum alone tells for sure which bit has changed. */
const CONSERTAVEL = 1 << 15;
/** The unit in which disks are written. */
const SETOR = 512;
/** If so many frames follow each other and none is valid, they aren't damaged, but written with another key. */
const PROVAS = 8;

/**
 * Finds all valid frames, wherever the file is damaged. If a single bit of a frame has changed, it is repaired in
 * `conteudo`. Of long frames only the beginning is checked; the rest is checked when somebody uses it.
 */
export function lerQuadros(
  conteudo: Conteudo,
  semente = 0,
  { suspeitos, procurar = false }: Opcoes = {},
): QuadrosLidos {
  const quadros: Quadro[] = [];
  const danos: Trecho[] = [];
  let consertados = 0;

  let inicio = 0;
  /** The frame at `inicio`, if it was read already, as the witness of the one before. */
  let seguinte: Quadro | undefined;
  let temTestemunhas = false;

  /** Whether a long frame has the right length and key. */
  const comecaBem = ({ inicio, fim }: Quadro): boolean => {
    if (fim - inicio <= CURTO || suspeitos?.has(inicio)) return false;
    const testemunha = testemunhaDoComeco(conteudo.ver(inicio, inicio + CURTO));
    seguinte = quadroEm(conteudo, fim);
    // Frames of earlier versions have no witness. They count as right, since checking all photos would take minutes.
    // But they come first in a file: further on, a missing witness means that this frame's end is a wrong one.
    if (!ehTestemunha(seguinte?.chave)) return fim - inicio > PARTE && !temTestemunhas;
    return estaInteiro(seguinte, semente) && seguinte.chave.startsWith(testemunha);
  };

  while (inicio < conteudo.tamanho) {
    let quadro = seguinte ?? quadroEm(conteudo, inicio);
    seguinte = undefined;
    if (!quadro || !(comecaBem(quadro) || estaInteiro(quadro, semente))) {
      seguinte = undefined;
      // The frame before may have had a wrong length, and so led to a wrong place: go back to the last
      // one that is surely right.
      let anterior = quadros.at(-1);
      while (anterior && !estaInteiro(anterior, semente)) {
        inicio = anterior.inicio;
        quadros.pop();
        anterior = quadros.at(-1);
      }
      if (!inicio && !procurar && saoAlheios(conteudo, semente)) {
        return { quadros, danos, consertados, alheios: true };
      }
      quadro = consertar(conteudo, inicio, semente);
      if (quadro) consertados++;
      else {
        quadro = procurarDesde(conteudo, inicio + 1, semente);
        const fim = quadro?.inicio ?? conteudo.tamanho;
        // Zeros aren't a damage: they are left where a file couldn't be cut on a full disk.
        if (!soZeros(conteudo, inicio, fim)) danos.push([inicio, fim]);
      }
    }
    if (!quadro) break;
    inicio = quadro.fim;
    const ultimo = quadros.at(-1);
    if (!ehTestemunha(quadro.chave)) quadros.push(quadro);
    else if (ultimo?.fim === quadro.inicio) {
      ultimo.fim = quadro.fim;
      ultimo.testemunha = quadro.chave;
      temTestemunhas = true;
    }
  }
  for (const quadro of repetidos(quadros, danos)) quadros.splice(quadros.indexOf(quadro), 1);
  const primeiro = quadros.length ? undefined : quadroEm(conteudo, 0);
  const alheios = primeiro !== undefined && !soZeros(conteudo, 4, primeiro.fim);
  return { quadros, danos, consertados, alheios };
}

/** Whether the checksum of a frame is right. The answer is stored, so it is only calculated once. */
export function estaInteiro(quadro: Quadro, semente = 0): boolean {
  const { conteudo, desde, valor, conferido } = quadro;
  if (!conferido && conteudo) {
    const tamanho = valor[1] + 4;
    // Reads all but very long frames at once.
    if (tamanho <= PARTE) conteudo.irPara(desde, tamanho);
    quadro.conferido = conteudo.soma(desde, desde + tamanho, semente) === CONFERE;
  }
  return quadro.conferido;
}

/** Whether all bytes of this frame are right. Of a long one, its witness tells that faster than its checksum. */
export function estaCerto({ testemunha }: Quadro, bytes: Uint8Array, semente = 0): boolean {
  if (testemunha !== undefined && testemunha === testemunhaDe(bytes)) return true;
  return crc32(bytes, 0, bytes.length, semente) === CONFERE;
}

/** The frame at this position, if there can be one. It isn't checked. */
export function quadroEm(conteudo: Conteudo, inicio: number): Quadro | undefined {
  const resto = conteudo.tamanho - inicio;
  if (resto < MENOR) return undefined;
  const desde = conteudo.irPara(inicio, MAIOR_CABECA);
  const { bytes, visao } = conteudo;
  const tamanho = visao.getUint32(desde, true);
  if (tamanho < MENOR || tamanho > resto) return undefined;

  const letras = desde + 6;
  const tipo = bytes[desde + 4];
  const tamanhoDaChave =
    tipo === CHAVE_INTEIRA ? 4 : tipo === CHAVE_DE_TEXTO ? 1 + visao.getUint8(desde + 5) : 0;
  const valor = 5 + tamanhoDaChave;
  if (!tamanhoDaChave || valor > tamanho - 4) return undefined;
  const chave =
    tipo === CHAVE_INTEIRA ? visao.getUint32(desde + 5, true) : lerChave(bytes, letras, desde + valor);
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

/**
 * The next valid frame. Calculating the checksums of long ones takes time, so they are only checked if
 * another frame can follow.
 */
function procurarDesde(conteudo: Conteudo, desde: number, semente: number): Quadro | undefined {
  let onde = desde;
  while (onde + MENOR <= conteudo.tamanho) {
    const aqui = conteudo.irPara(onde, MAIOR_CABECA);
    const { bytes, visao } = conteudo;
    const ultimo = bytes.length - MENOR;
    const resto = conteudo.tamanho - onde;
    let i = aqui;
    // Nearly all bytes of the file are searched here, so this does as little as possible.
    while (i <= ultimo) {
      if ((bytes[i + 4] as number) <= CHAVE_DE_TEXTO) {
        const tamanho = visao.getUint32(i, true);
        if (tamanho >= MENOR && tamanho <= resto) break;
      }
      i++;
    }
    onde += i - aqui;
    if (i > ultimo) continue;
    const quadro = quadroEm(conteudo, onde);
    if (quadro && confirmar(quadro, conteudo, semente)) return quadro;
    onde++;
  }
  return undefined;
}

function confirmar(quadro: Quadro, conteudo: Conteudo, semente: number): boolean {
  const { inicio, fim } = quadro;
  return (fim - inicio <= CURTO || podeSeguir(conteudo, fim)) && estaInteiro(quadro, semente);
}

const podeSeguir = (conteudo: Conteudo, fim: number): boolean =>
  fim === conteudo.tamanho || quadroEm(conteudo, fim) !== undefined;

/**
 * Repairs the frame at this position, if a single bit of it has changed. If it could also have been
 * another value, it stays damaged.
 */
export function consertar(conteudo: Conteudo, inicio: number, semente: number): Quadro | undefined {
  if (conteudo.tamanho - inicio < MENOR) return undefined;
  for (let bit = 0; bit < 32; bit++) {
    const quadro = comBitTrocado(conteudo, inicio, inicio + (bit >>> 3), 1 << (bit & 7));
    if (quadro && confirmar(quadro, conteudo, semente)) return quadro;
    conteudo.trocar(inicio + (bit >>> 3), 1 << (bit & 7));
  }
  const tamanho = conteudo.inteiro32(inicio);
  const fim = inicio + tamanho;
  if (tamanho < MENOR || fim > conteudo.tamanho || (tamanho > PARTE && !podeSeguir(conteudo, fim))) {
    return undefined;
  }
  const bit = bitTrocado(diferenca(conteudo, inicio, fim, semente), 8 * (tamanho - 4));
  if (bit === undefined) return undefined;
  const onde = fim - 1 - (bit >>> 3);
  const quadro = comBitTrocado(conteudo, inicio, onde, 0x80 >>> (bit & 7));
  const testemunha = quadroEm(conteudo, fim)?.chave;
  const certo = ehTestemunha(testemunha)
    ? testemunha === testemunhaDe(conteudo.ver(inicio, fim))
    : tamanho <= CONSERTAVEL;
  if (quadro && certo) {
    quadro.conferido = true;
    return quadro;
  }
  conteudo.trocar(onde, 0x80 >>> (bit & 7));
  return undefined;
}

function comBitTrocado(conteudo: Conteudo, inicio: number, onde: number, bits: number): Quadro | undefined {
  conteudo.trocar(onde, bits);
  return quadroEm(conteudo, inicio);
}

/**
 * Whether the file consists of frames with right lengths, but wrong checksums: then it was written with another key.
 */
function saoAlheios(conteudo: Conteudo, semente: number): boolean {
  let quantos = 0;
  let fim = 0;
  for (let quadro = quadroEm(conteudo, 0); quadro && quantos < PROVAS; quadro = quadroEm(conteudo, fim)) {
    if (estaInteiro(quadro, semente)) return false;
    quantos++;
    fim = quadro.fim;
  }
  return quantos === PROVAS || (quantos > 1 && fim === conteudo.tamanho);
}

/**
 * Frames that are there twice, because the disk has written an old sector to a wrong place. They lie between two
 * damaged parts, and must be ignored there.
 */
function repetidos(quadros: readonly Quadro[], danos: readonly Trecho[]): Quadro[] {
  const ehCopia = (quadro: Quadro) =>
    quadros.some(
      (outro) =>
        outro !== quadro &&
        outro.chave === quadro.chave &&
        (outro.inicio - quadro.inicio) % SETOR === 0 &&
        somaDe(outro) === somaDe(quadro),
    );
  return danos.slice(1).flatMap(([fim], i) => {
    const inicio = danos[i]?.[1] ?? 0;
    const entre = quadros.filter((quadro) => quadro.inicio >= inicio && quadro.fim <= fim);
    return entre.every(ehCopia) ? entre : [];
  });
}

const somaDe = ({ conteudo, desde, valor }: Quadro): number | undefined =>
  conteudo?.inteiro32(desde + valor[1]);

function soZeros(conteudo: Conteudo, inicio: number, fim: number): boolean {
  for (let onde = inicio; onde < fim; ) {
    const aqui = conteudo.irPara(onde, 1);
    const parte = conteudo.bytes.subarray(aqui, aqui + fim - onde);
    if (parte.some((byte) => byte !== 0)) return false;
    onde += parte.length;
  }
  return true;
}

/** The difference between the calculated checksum of a frame and the stored one. */
function diferenca(conteudo: Conteudo, inicio: number, fim: number, semente: number): number {
  return conteudo.soma(inicio, fim - 4, semente) ^ conteudo.inteiro32(fim - 4);
}
