import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { iniciarBackend } from '../backend/servidor';
import { bundleForNode } from './bundle.mjs';
import { undisturbed } from './compare';
import { compile } from './engine/compile.mjs';

/**
 * Runs the phones' code on the phones' JavaScript engine, which is an interpreter, offline and with ordinary data. It
 * only measures JavaScript: no layout, no drawing, no disk. Phones take four to six times as long.
 */
const ROUNDS = 9;

/** The steps: a name, an action, what it is done with, and the text that must appear. */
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
/** These steps need a newer engine: the older one can't make the address from which phones show a photo. */
const PHOTO = [
  ['what can be added, once more', 'tap', 'Adicionar', 'Fotografar comprovante'],
  ['the way to the camera', 'tap', 'Fotografar comprovante', 'Câmera'],
  ['a photo of 10 MB, taken and kept', 'tap', 'Câmera', 'Comprovante guardado'],
  ['the photo, shown', 'tap', 'Comprovante 0', 'data:image'],
] as const;

/** The least that any start and any screen can cost (`limit.tsx`), to compare the app with. */
const LIMIT = [
  ['a start', 'start', '', 'Row 3 of 1'],
  ['a screen', 'tap', 'Next', 'Row 3 of 2'],
] as const;

/** For each step, how long it takes, and its longest part without a pause. */
type Round = readonly (readonly number[])[];
const roundOf = (output: string): Round =>
  output
    .trim()
    .split('\n')
    .map((line) => line.split(' ').map(Number));

async function main(): Promise<void> {
  const backend = await iniciarBackend();
  const folder = mkdtempSync(join(tmpdir(), 'engine-'));
  try {
    const bundled = await bundleForNode('engine/storedData.ts');
    const { storedData } = (await import(bundled)) as typeof import('./engine/storedData');
    const stored = await storedData(backend.endereco, { plans: 40, expensesOfEach: 9, events: 360 });
    const steps = process.env['ENGINE'] ? [...STEPS, ...PHOTO] : STEPS;
    const run = compile('packages/app/main.ts', stored, steps, folder);
    const runLimit = compile('bench/limit.tsx', { files: {}, secrets: {} }, LIMIT, folder);
    const app: Round[] = [];
    const limit: Round[] = [];
    // By turns, so that a busy machine slows down both. The times are whole milliseconds.
    for (let round = 0; round < ROUNDS; round++) {
      app.push(roundOf(run()));
      for (let i = 0; i < 5; i++) limit.push(roundOf(runLimit()));
    }
    const timeOf = (rounds: readonly Round[], step: number, what = 0) =>
      undisturbed(rounds.map((round) => round[step]?.[what] ?? Number.NaN));
    const [leastStart, leastScreen] = [timeOf(limit, 0), timeOf(limit, 1)];
    console.log(
      'On the phone’s engine, in ms, with its longest work without a pause, and beside the least that it can cost',
    );
    for (const [i, [name, action]] of steps.entries()) {
      const time = timeOf(app, i);
      const times = time / (action === 'start' ? leastStart : leastScreen);
      console.log(
        `  ${name}: ${time.toFixed(0)}, ${timeOf(app, i, 1).toFixed(0)}, ${times.toFixed(1)} times`,
      );
    }
    console.log(`  the least: ${leastStart.toFixed(1)} for a start, ${leastScreen.toFixed(1)} for a screen`);
  } finally {
    rmSync(folder, { recursive: true });
    await backend.fechar();
  }
}
void main();
