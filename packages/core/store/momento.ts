import { DataHora } from '#/base/DataHora';

/**
 * The format keeps date-times as moments: milliseconds since 1970 UTC. But a trip that begins on 5 March begins
 * then wherever the phone is. So the clock's zone goes along, as the fraction of a millisecond that the format
 * has no use for. Moments without one were written by earlier versions; they are read on the device's clock.
 */

const QUARTO_DE_HORA = 900_000;
/** Zones lie within 16 hours of UTC: 0.5 is UTC itself. */
const UNIDADE = 1 / 128;

export function momentoDe(data: DataHora): number {
  if (data.utc) return data.relogio;
  const relogio = Math.floor(data.relogio);
  const momento = Math.floor(data.instante);
  const comFuso = momento + 0.5 + ((relogio - momento) / QUARTO_DE_HORA) * UNIDADE;
  // Neither the zones of long ago nor the years after 3000 fit.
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
