import { readdirSync, readFileSync } from 'node:fs';
import { basename } from 'node:path';

/** A file of the generated Android or iOS project, such as `MainActivity.kt`. */
export function generated(file: string): string {
  const folder = 'dist/phone/projects';
  const path = readdirSync(folder, { encoding: 'utf8', recursive: true }).find((at) => basename(at) === file);
  if (!path) throw new Error(`The generated projects have no ${file}`);
  return readFileSync(`${folder}/${path}`, 'utf8');
}
