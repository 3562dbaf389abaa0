import { type Conteudo, PARTE } from './Conteudo';
import { bitTrocado, crc32 } from './crc32';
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

/** A frame, as a file has it. */
export interface Quadro {
  readonly chave: Chave;
  /** Where it lies in the file. */
  inicio: number;
  fim: number;
  /** Where its value lies, counted from its start. Without a value its key is deleted. */
  readonly valor: Trecho;
  /** What holds it from `desde` on, until its value has been read. */
  bytes?: Uint8Array | undefined;
  readonly desde: number;
  /** Where a long one stays, which is read when somebody looks at it. */
  conteudo?: Conteudo | undefined;
  /** Whether it is known to be as it was written. */
  conferido: boolean;
}

export interface QuadrosLidos {
  readonly quadros: readonly Quadro[];
  /** What lies between them or behind them and is none. */
  readonly danos: readonly Trecho[];
  /** So many had a single bit that was another one. */
  readonly consertados: number;
  /** Nothing is as it was written, though the first frame has all its bytes and says something: under this key, it wasn't. */
  readonly alheios: boolean;
}

interface Opcoes {
  /** Long frames that turned out to be damaged begin here. */
  readonly suspeitos?: ReadonlySet<number>;
  /** Looks for whole frames even where the key seems to be the wrong one. */
  readonly procurar?: boolean;
}

/** Length, kind of the key, its own length, checksum. */
const MENOR = 4 + 1 + 1 + 4;
const MAIOR_CABECA = 4 + 1 + 1 + 255;
/** Of longer frames the checksum alone can't tell for sure which bit has changed. */
const CONSERTAVEL = 1 << 15;
/** Disks are written by so many bytes. */
const SETOR = 512;
/** So many frames one behind the other, none as it was written: they aren't damaged, but of another key. */
const PROVAS = 8;

/**
 * Finds every whole frame, wherever the damage lies. A frame in which a single bit has changed is put right, in
 * `conteudo`. Long ones are only checked where they begin, the rest when somebody asks for it.
 */
export function lerQuadros(
  conteudo: Conteudo,
  semente = 0,
  { suspeitos, procurar = false }: Opcoes = {},
): QuadrosLidos {
  const quadros: Quadro[] = [];
  const danos: Trecho[] = [];
  let consertados = 0;

  const vale = (quadro: Quadro): boolean =>
    (!suspeitos?.has(quadro.inicio) && comecaBem(quadro, conteudo, semente)) || estaInteiro(quadro, semente);

  let inicio = 0;
  while (inicio < conteudo.tamanho) {
    let quadro = quadroEm(conteudo, inicio);
    if (!quadro || !vale(quadro)) {
      // What led here may have been a wrong length.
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
        // Where no room was left to cut a file, there are zeros.
        if (!soZeros(conteudo, inicio, fim)) danos.push([inicio, fim]);
      }
    }
    if (!quadro) break;
    inicio = quadro.fim;
    const ultimo = quadros.at(-1);
    if (!ehTestemunha(quadro.chave)) quadros.push(quadro);
    else if (ultimo?.fim === quadro.inicio) ultimo.fim = quadro.fim;
  }
  for (const quadro of repetidos(quadros, danos)) quadros.splice(quadros.indexOf(quadro), 1);
  const primeiro = quadros.length ? undefined : quadroEm(conteudo, 0);
  const alheios = primeiro !== undefined && !soZeros(conteudo, 4, primeiro.fim);
  return { quadros, danos, consertados, alheios };
}

/** Whether this is a long frame, with the length and the key that it was written with. */
function comecaBem({ inicio, fim, bytes, desde }: Quadro, conteudo: Conteudo, semente: number): boolean {
  if (fim - inicio <= CURTO) return false;
  const testemunha = quadroEm(conteudo, fim);
  // Earlier versions wrote none: to check all photos would take minutes.
  if (!ehTestemunha(testemunha?.chave)) return !bytes;
  // No more than that: on phones, a view of a whole file takes as long as a copy.
  const quadro = bytes ? bytes.subarray(desde, desde + CURTO) : conteudo.ler(inicio, inicio + CURTO);
  return estaInteiro(testemunha, semente) && testemunha.chave.startsWith(testemunhaDoComeco(quadro));
}

/** Whether its checksum says so; once it has, nobody asks again. */
export function estaInteiro(quadro: Quadro, semente = 0): boolean {
  const { inicio, valor, bytes, desde, conteudo, conferido } = quadro;
  const fim = inicio + valor[1] + 4;
  if (conferido) return true;
  if (bytes) {
    const soma = desde + valor[1];
    quadro.conferido = (crc32(bytes, desde, soma, semente) | 0) === inteiro32(bytes, soma);
  } else if (conteudo) quadro.conferido = diferenca(conteudo, inicio, fim, semente) === 0;
  return quadro.conferido;
}

/** What says to be a frame, and has room there. */
export function quadroEm(conteudo: Conteudo, inicio: number): Quadro | undefined {
  const resto = conteudo.tamanho - inicio;
  if (resto < MENOR) return undefined;
  let desde = conteudo.irPara(inicio, MAIOR_CABECA);
  const tamanho = conteudo.visao.getUint32(desde, true);
  if (tamanho < MENOR || tamanho > resto) return undefined;
  if (tamanho <= PARTE) desde = conteudo.irPara(inicio, tamanho);

  const { bytes, visao } = conteudo;
  const letras = desde + 6;
  const tipo = bytes[desde + 4];
  const tamanhoDaChave =
    tipo === CHAVE_INTEIRA ? 4 : tipo === CHAVE_DE_TEXTO ? 1 + visao.getUint8(desde + 5) : 0;
  const valor = 5 + tamanhoDaChave;
  if (!tamanhoDaChave || valor > tamanho - 4) return undefined;
  const chave =
    tipo === CHAVE_INTEIRA ? visao.getUint32(desde + 5, true) : lerChave(bytes, letras, desde + valor);
  if (chave === undefined) return undefined;
  const aqui = desde + tamanho <= bytes.length;
  return {
    chave,
    inicio,
    fim: inicio + tamanho,
    valor: [valor, tamanho - 4],
    bytes: aqui ? bytes : undefined,
    desde,
    conteudo: aqui ? undefined : conteudo,
    conferido: false,
  };
}

function lerChave(bytes: Uint8Array, inicio: number, fim: number): string | undefined {
  try {
    return lerTexto(bytes, inicio, fim);
  } catch {
    return undefined;
  }
}

/** The next whole frame. Long ones are only checked where another one can follow: that would take too long. */
function procurarDesde(conteudo: Conteudo, desde: number, semente: number): Quadro | undefined {
  let onde = desde;
  while (onde + MENOR <= conteudo.tamanho) {
    const aqui = conteudo.irPara(onde, MAIOR_CABECA);
    const { bytes, visao } = conteudo;
    const ultimo = bytes.length - MENOR;
    const resto = conteudo.tamanho - onde;
    let i = aqui;
    // Nearly all bytes are passed here: this does as little as it can.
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

/** Puts the frame right that begins here, if a single bit of it has changed. What might be another value stays damaged. */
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
    ? testemunha === testemunhaDe(conteudo.ler(inicio, fim))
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

/** Whether the lengths lead from frame to frame, and none is as it was written. */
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
 * A disk that writes a sector to a wrong place repeats old frames there, between two damages. They count where they
 * were written.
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

const somaDe = ({ bytes, desde, valor }: Quadro): number | undefined =>
  bytes && inteiro32(bytes, desde + valor[1]);

function soZeros(conteudo: Conteudo, inicio: number, fim: number): boolean {
  for (let onde = inicio; onde < fim; ) {
    const aqui = conteudo.irPara(onde, 1);
    const parte = conteudo.bytes.subarray(aqui, aqui + fim - onde);
    if (parte.some((byte) => byte !== 0)) return false;
    onde += parte.length;
  }
  return true;
}

/** Between the checksum of a frame and the one that stands at its end. */
function diferenca(conteudo: Conteudo, inicio: number, fim: number, semente: number): number {
  return conteudo.soma(inicio, fim - 4, semente) ^ conteudo.inteiro32(fim - 4);
}

const inteiro32 = (bytes: Uint8Array, onde: number): number =>
  (bytes[onde] as number) |
  ((bytes[onde + 1] as number) << 8) |
  ((bytes[onde + 2] as number) << 16) |
  ((bytes[onde + 3] as number) << 24);
