import { DataHora } from '#/base/DataHora';

/**
 * Stores dates and times. The format only has moments: milliseconds since 1970 UTC. But a trip that begins on 5
 * March must begin on that day wherever the phone is. So the time zone is stored as well, in the fraction of a
 * millisecond, which the format doesn't use otherwise. Moments without a fraction come from earlier versions, and
 * are read on the device's own clock.
 */

const QUARTO_DE_HORA = 900_000;
/** Time zones are within 16 hours of UTC. 0.5 stands for UTC itself. */
const UNIDADE = 1 / 128;

export function momentoDe(data: DataHora): number {
  if (data.utc) return data.relogio;
  const { relogio, instante: momento } = data;
  const comFuso = momento + 0.5 + ((relogio - momento) / QUARTO_DE_HORA) * UNIDADE;
  // The zones of long ago and years after 3000 don't fit into the fraction: then only the moment is stored.
  return relogioDe(comFuso) === relogio ? comFuso : momento;
}

export const dataHoraDe = (momento: number, utc: boolean): DataHora =>
  utc || Number.isInteger(momento)
    ? DataHora.deInstante(momento, utc)
    : DataHora.de(1970, 1, 1, 0, 0, 0, relogioDe(momento));

function relogioDe(comFuso: number): number {
  const momento = Math.floor(comFuso);
  return momento + ((comFuso - momento - 0.5) / UNIDADE) * QUARTO_DE_HORA;
}
