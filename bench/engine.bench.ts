import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { build } from 'esbuild';
import { iniciarBackend } from '../backend/servidor';
import { median } from './compare';
import { compile } from './engine/compile.mjs';

/**
 * The phones' own code on the phones' own engine, an interpreter, offline and with ordinary data. Only what the engine
 * does counts: neither layout and drawing, nor the disk. Phones take four to six times as long.
 */
const ROUNDS = 9;

/** What people do, and the text that they wait for. */
const STEPS = [
  ['start, until today’s events', 'start', '', 'da visita 3'],
  ['the list of plans', 'tap', 'Planos', 'Visita 3 a'],
  ['a plan', 'tap', 'AMVisita 3 a', 'Total planejado'],
  ['another tab of it', 'tap', 'Despesas', 'Almoço 2'],
  ['back to the agenda', 'tap', 'Início', 'da visita 3'],
  ['what can be added', 'tap', 'Adicionar', 'Despesa sem internet'],
  ['the plans that take an expense', 'tap', 'Despesa sem internet', 'Visita 40 a'],
  ['the form of an expense', 'tap', 'AMVisita 40 a', 'Descrição'],
  ['a key in it', 'write', 'Táxi', 'Táxi'],
] as const;
/** The older engine can't make the text from which phones show a photo. */
const PHOTO = [
  ['what can be added, once more', 'tap', 'Adicionar', 'Fotografar comprovante'],
  ['the way to the camera', 'tap', 'Fotografar comprovante', 'Câmera'],
  ['a photo of 10 MB, taken and kept', 'tap', 'Câmera', 'Comprovante guardado'],
  ['the photo, shown', 'tap', 'Comprovante 0', 'data:image'],
] as const;

async function main(): Promise<void> {
  const backend = await iniciarBackend();
  const folder = mkdtempSync(join(tmpdir(), 'engine-'));
  try {
    const outfile = resolve('dist/bench/storedData.mjs');
    await build({
      entryPoints: ['bench/engine/storedData.ts'],
      ...{ bundle: true, packages: 'external', platform: 'node', format: 'esm', outfile },
      // What Node can't do the browser's files do.
      resolveExtensions: ['.web.ts', '.ts', '.js'],
      define: { __DEV__: 'false' },
    });
    const { storedData } = (await import(outfile)) as typeof import('./engine/storedData');
    const stored = await storedData(backend.endereco, { plans: 40, expensesOfEach: 9, events: 360 });
    const steps = process.env['ENGINE'] ? [...STEPS, ...PHOTO] : STEPS;
    const run = compile(stored, steps, folder);
    const rounds = Array.from({ length: ROUNDS }, () =>
      run()
        .trim()
        .split('\n')
        .map((line) => line.split(' ').map(Number)),
    );
    const middle = (step: number, what: number) =>
      median(rounds.map((round) => round[step]?.[what] ?? Number.NaN));
    console.log('On the phone’s engine, in ms, with its longest work without a pause');
    for (const [i, [name]] of steps.entries()) console.log(`  ${name}: ${middle(i, 0)}, ${middle(i, 1)}`);
  } finally {
    rmSync(folder, { recursive: true });
    await backend.fechar();
  }
}
void main();
