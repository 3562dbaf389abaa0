/*
 * Keeps records as JSON text in an encrypted SQLite file, plans.db, in the given folder. Opening
 * sets the cipher, creates the table if it is missing and prepares one insert, which put and
 * putAll share.
 */
import { createRequire } from 'node:module';
import { join } from 'node:path';

interface Statement {
  run(...values: unknown[]): void;
  pluck(): { all(): string[] };
}
interface Database {
  pragma(setting: string): void;
  exec(sql: string): void;
  prepare(sql: string): Statement;
  transaction<T>(work: (value: T) => void): (value: T) => void;
  close(): void;
}
interface WithId {
  readonly id: number;
}

// A dependency of the benchmark alone, not of the app. `scripts/bench.mjs` installs it.
const SqlCipher = createRequire(join(process.cwd(), 'bench/sqlcipher/'))(
  'better-sqlite3-multiple-ciphers',
) as new (
  file: string,
) => Database;

/** A table with each plan as JSON, by its id. */
export function openSqlCipher(folder: string) {
  const database = new SqlCipher(join(folder, 'plans.db'));
  for (const setting of [
    "cipher = 'sqlcipher'",
    'legacy = 4',
    `key = "x'${'07'.repeat(32)}'"`,
    'page_size = 16384',
    'journal_mode = WAL',
    'synchronous = OFF',
  ]) {
    // The order counts: the cipher and its variant come before the key, and the key before exec
    // first touches the tables. The key is 32 bytes of 07 in hex, the same bytes as in openBox.ts.
    database.pragma(setting);
  }
  database.exec('CREATE TABLE IF NOT EXISTS plans (id INTEGER PRIMARY KEY, json TEXT NOT NULL)');
  // This needs the table to exist already. A record with a known id replaces the old row.
  const insert = database.prepare('INSERT OR REPLACE INTO plans VALUES (?, ?)');
  const put = (record: WithId) => insert.run(record.id, JSON.stringify(record));
  return {
    put,
    putAll: database.transaction((records: readonly WithId[]) => records.forEach(put)),
    // Gives the JSON strings unparsed.
    all: () => database.prepare('SELECT json FROM plans ORDER BY id').pluck().all(),
    clear: () => database.exec('DELETE FROM plans'),
    close: () => database.close(),
  };
}
