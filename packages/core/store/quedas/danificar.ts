/*
 * Damages the bytes of a box's file in memory: a random run of 512-byte sectors is chosen, one
 * entry of `DANOS` is applied to it, and the keys whose latest frame touches that run come back
 * with the new bytes. The frames are walked in the undamaged bytes, because after the damage their
 * lengths may lead nowhere. The randomness comes from the `sortear` that is passed in, so the same
 * numbers give the same damage.
 */
import { Conteudo, type Trecho } from '#/core/store/Conteudo';
import { type Chave, quadroEm } from '#/core/store/quadros';

/** The unit in which disks are written. */
const SETOR = 512;

type Sortear = () => number;

/** Ways in which a disk can damage a file between `de` and `ate`. */
export const DANOS = {
  'zeroed sectors': (bytes: Buffer, [de, ate]: Trecho) => Buffer.from(bytes).fill(0, de, ate),
  'sectors cut out': (bytes: Buffer, [de, ate]: Trecho) =>
    Buffer.concat([bytes.subarray(0, de), bytes.subarray(ate)]),
  'sectors written twice': (bytes: Buffer, [de, ate]: Trecho) =>
    Buffer.concat([bytes.subarray(0, ate), bytes.subarray(de)]),
  'sectors that belong elsewhere': (bytes: Buffer, [de, ate]: Trecho, sortear: Sortear) => {
    // The start is at most the file's length less the run, so a whole run can be copied and the
    // length stays the same. With 10000 bytes, a run of 1024 and a draw of 0.5, 4488 is rounded
    // down to 4096.
    const outros = SETOR * Math.floor((sortear() * (bytes.length - (ate - de))) / SETOR);
    return Buffer.concat([
      bytes.subarray(0, de),
      bytes.subarray(outros, outros + ate - de),
      bytes.subarray(ate),
    ]);
  },
  'a burst of some bytes': (bytes: Buffer, [de]: Trecho, sortear: Sortear) => {
    // Fractions are cut off when they become bytes, so a draw of 0.7 gives 179. These three bytes
    // are repeated until the range below is full.
    const lixo = Buffer.from([256 * sortear(), 256 * sortear(), 256 * sortear()]);
    // The file may be shorter.
    const em = (posicao: number) => Math.min(posicao, bytes.length);
    return Buffer.from(bytes).fill(lixo, em(de + 99), em(de + 109));
  },
  'a changed bit': (bytes: Buffer, [de, ate]: Trecho, sortear: Sortear) => {
    // A draw is below 1, so this stays before `ate`. It needs a run that isn't empty, hence a file
    // that isn't empty.
    const onde = de + Math.floor((ate - de) * sortear());
    const mudados = Buffer.from(bytes);
    mudados.writeUInt8(mudados.readUInt8(onde) ^ (1 << Math.floor(8 * sortear())), onde);
    return mudados;
  },
};
export type Dano = keyof typeof DANOS;

/** Damages some sectors of a box's file. Also gives the keys whose last frame lies there. */
export function danificar(bytes: Buffer, dano: Dano, sortear: Sortear): [Buffer, ReadonlySet<Chave>] {
  // With 5000 bytes and a draw of 0.5, the run starts at 2048. A second draw of 0.3 makes it three
  // sectors long, so it ends at 3584. The last sector may be cut short by the end of the file.
  const de = SETOR * Math.floor((sortear() * bytes.length) / SETOR);
  const ate = Math.min(de + SETOR * (1 + Math.floor(8 * sortear())), bytes.length);
  const atingidas = new Set<Chave>();
  const conteudo = Conteudo.de(bytes);
  for (let quadro = quadroEm(conteudo, 0); quadro; quadro = quadroEm(conteudo, quadro.fim)) {
    // A later frame replaces earlier ones with the same key. If it lies outside the run, its key
    // is expected to survive, even if an older frame was hit.
    if (quadro.inicio < ate && quadro.fim > de) atingidas.add(quadro.chave);
    else atingidas.delete(quadro.chave);
  }
  return [DANOS[dano](bytes, [de, ate], sortear), atingidas];
}
