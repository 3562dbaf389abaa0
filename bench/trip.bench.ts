/*
 * Simulates a drive with one position per second and times what the app does for each: storing the
 * point and adding it to the odometer. The end of the trip is timed apart, as it reads the points
 * back, measures them with a new odometer, stores them in one expense and clears them. File size
 * and heap growth are taken before that, while the points are still stored.
 */
import { mkdtempSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { DataHora } from '#/base/DataHora';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { DespesasPorDistanciaRodadaStore, PontoDoTrajetoStore } from '#/core/store/caixas';
import { Hodometro } from '#/features/despesas/dados/Hodometro';
import { DespesaPorDistanciaRodada, PontoDoTrajeto, PontoGps } from '#/models/quilometragem';
import { ArquivosDoNode } from '#/platform/ArquivosDoNode';
import { median, timed } from './compare';

/** A day of driving: how long storing and measuring each position takes, and the end of the trip. */
const POINTS = 20_000;

const used = () => {
  // `gc` exists if Node was started with `--expose-gc`; otherwise garbage counts as used memory,
  // too.
  globalThis.gc?.();
  return process.memoryUsage().heapUsed / 1e6;
};

async function main(): Promise<void> {
  const folder = mkdtempSync(join(tmpdir(), 'trip-'));
  const boxes = armazemEmMemoria({ arquivos: new ArquivosDoNode(folder) });
  const points = new PontoDoTrajetoStore(boxes);
  const start = DataHora.de(2027, 1, 4, 8);
  const odometer = new Hodometro();
  const times: number[] = [];
  const before = used();
  for (let i = 0; i < POINTS; i++) {
    // One step is 1/7,000 of a degree of latitude, about 15.9 m, which suits a speed of 15.7 m/s
    // at one point per second.
    const position = { latitude: -23.5 + i / 7e3, longitude: -46.6, velocidade: 15.7, precisao: 4.2 };
    const begin = performance.now();
    const ponto = new PontoGps(position);
    await points.put(
      new PontoDoTrajeto({ idDespesaOffline: 0, momento: start.mais({ segundos: i }), ponto }),
    );
    odometer.passarPor(ponto);
    times.push(performance.now() - begin);
  }
  const memory = used() - before;
  const written = statSync(join(folder, 'pontosdotrajeto.box')).size / 1e6;
  const end = await timed(async () => {
    const pontos = (await points.fetchAll()).map(({ ponto }) => ponto);
    const distancia = new Hodometro(pontos).quilometros;
    await new DespesasPorDistanciaRodadaStore(boxes).put(
      new DespesaPorDistanciaRodada({
        idDespesaOffline: 0,
        dataInicial: start,
        enderecoInicial: '',
        distancia,
        pontos,
      }),
    );
    await points.clear();
  });
  // Sorted from slowest to fastest, index 20,000 / 100 = 200 leaves the 200 slowest positions, 1
  // %, before it.
  const slowest = times.toSorted((a, b) => b - a)[POINTS / 100] ?? 0;
  console.log(
    `A trip of ${POINTS} points: ${median(times).toFixed(3)} ms each, less than ${slowest.toFixed(2)} ms for 99 % of them; ` +
      `${written.toFixed(1)} MB written, ${memory.toFixed(1)} MB of memory; ${end.toFixed(0)} ms at the end`,
  );
  await boxes.fechar();
  rmSync(folder, { recursive: true });
}
void main();
