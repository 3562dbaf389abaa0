import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { despesa, plano } from '#/models/exemplos';
import { Plano } from '#/models/planos';
import { criarAesDoNode } from '#/platform/aesDoNode';
import { criarAesEmJavaScript } from '#/platform/aesEmJavaScript';
import { compare, median, timed } from './compare';
import { type CreateAes, openBox } from './openBox';
import { openSqlCipher } from './openSqlCipher';

/**
 * Compares the app's store with SQLCipher, by turns and in the same folder. Both encrypt with AES-256: phones with
 * OpenSSL, as Node does; browsers with JavaScript. The engine that runs the rest is a browser's.
 *
 * On both sides, a finished write survives a killed app. Neither waits for the disk, so after a power cut both may lose
 * the last moments.
 *
 * SQLCipher gets the best settings that we have found: prepared statements, a write-ahead log, large pages and a ready
 * key. It stores each plan as the back-end's JSON, which is a third as long as in the box. Both give the app's own
 * records in the end.
 */
const ROUNDS = 3;
const SINGLE = 1_000;
const MANY = 10_000;

/** A trip that is under way, with ten expenses of which nothing was paid yet. */
const open = {
  ...plano,
  despesas: Array.from({ length: 10 }, (_, i) => ({ ...despesa, id: despesa.id + i })),
  pagamentos: [],
  devolucoes: [],
};
const replies = Array.from({ length: MANY }, (_, id) => ({ ...open, id }));
const plans = replies.map((reply) => Plano.fromJson(reply));

const title = ({ titulo, inicio, fim, totalDespesas }: Plano) => [titulo, inicio, fim, totalDespesas];
const everything = (plan: Plano) => [plan.despesas, plan.politicas];

const TASKS = {
  '1,000 plans, each written by itself': 'single',
  '10,000 plans written at once': 'batch',
  '10,000 plans opened and read for a list': 'list',
  '10,000 plans opened and read to the last expense': 'all',
} as const;
type Times = Record<(typeof TASKS)[keyof typeof TASKS], number>;

async function box(folder: string, createAes: CreateAes): Promise<Times> {
  let { store, close } = openBox(folder, createAes);
  await store.clear();
  const single = await timed(async () => {
    for (const plan of plans.slice(0, SINGLE)) await store.put(plan);
  });
  await store.clear();
  const batch = await timed(() => store.add(plans));
  const read = (use: (plan: Plano) => unknown) =>
    timed(async () => {
      ({ store, close } = openBox(folder, createAes));
      for (const plan of await store.fetchAll()) use(plan);
    });
  await close();
  const list = await read(title);
  await close();
  const all = await read(everything);
  await close();
  return { single, batch, list, all };
}

async function sqlCipher(folder: string): Promise<Times> {
  let table = openSqlCipher(folder);
  table.clear();
  const single = await timed(() => {
    for (const reply of replies.slice(0, SINGLE)) table.put(reply);
  });
  table.clear();
  const batch = await timed(() => table.putAll(replies));
  const read = (use: (plan: Plano) => unknown) =>
    timed(() => {
      table = openSqlCipher(folder);
      const read = table.all().map((json) => Plano.fromJson(JSON.parse(json)));
      for (const plan of read) use(plan);
    });
  table.close();
  const list = await read(title);
  table.close();
  const all = await read(everything);
  table.close();
  return { single, batch, list, all };
}

async function main(): Promise<void> {
  const folder = mkdtempSync(join(tmpdir(), 'store-'));
  try {
    const phones: Times[] = [];
    const browsers: Times[] = [];
    const theirs: Times[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      phones.push(await box(folder, criarAesDoNode));
      theirs.push(await sqlCipher(folder));
      browsers.push(await box(folder, criarAesEmJavaScript));
    }
    for (const [what, task] of Object.entries(TASKS)) {
      const of = (times: Times[]) => median(times.map((each) => each[task]));
      compare(`${what}, encrypted as on phones`, of(phones), 'SQLCipher', of(theirs));
      compare(`${what}, encrypted as in browsers`, of(browsers), 'SQLCipher', of(theirs));
    }
  } finally {
    rmSync(folder, { recursive: true });
  }
}
void main();
