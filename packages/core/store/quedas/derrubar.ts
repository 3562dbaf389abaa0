/*
 * Runs rounds in which a child process writes to a box until it is killed, its file is damaged,
 * and the reopened box is compared with a model. The model is a plain map that replays the child's
 * operations from the same seed, so the child only has to report how many were done, one dot for
 * each. What a round finds in the box is where the next one starts. The rounds share a folder and
 * therefore run one after another.
 */
import { spawn } from 'node:child_process';
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { buildSync } from 'esbuild';
import type { Chave } from '#/core/store/quadros';
import { Moeda } from '#/models/planos';
import { DANOS, type Dano, danificar } from './danificar';
import { abrir, IntactaStore, type Operacao, operacoes, sorteio } from './operacoes';

/**
 * The model of a box: the name of each record under its code.
 */
type Conteudo = ReadonlyMap<string, string>;
const TODOS = Object.keys(DANOS) as Dano[];

/**
 * Kills a writing process at random moments, damages some sectors of its file, and opens the box. Every write that was
 * reported as done and lies elsewhere must be there. Gives the number of writes that were checked.
 */
export async function derrubar(vezes: number, semente: number, cifrada: boolean): Promise<number> {
  const pasta = mkdtempSync(join(tmpdir(), 'quelvar-quedas-'));
  try {
    const programa = join(pasta, 'escritor.cjs');
    // Node runs the writer as a single script, so its TypeScript and imports are bundled once,
    // before the first round.
    buildSync({
      entryPoints: [join(import.meta.dirname, 'escritor.ts')],
      outfile: programa,
      bundle: true,
      platform: 'node',
      define: { __DEV__: 'false' },
      logLevel: 'error',
    });
    const { armazem } = abrir(pasta, cifrada);
    // This box is written and closed before the first kill, and `danificarArquivo` is never given
    // its file.
    await new IntactaStore(armazem).put(new Moeda({ codigo: '', nome: '' }));
    await armazem.fechar();
    const sortear = sorteio(semente);
    let conteudo: Conteudo = new Map();
    let escritas = 0;
    // Each round has a seed of its own, which is passed to the child as well as to `conferir`.
    // From 100, twelve rounds use 100 to 111.
    for (let vez = semente; vez < semente + vezes; vez++) {
      const confirmadas = await escreverAteCair(
        [programa, pasta, String(vez), String(cifrada)],
        30 * sortear(),
      );
      const atingidas = danificarArquivo(join(pasta, `${cifrada ? 'cifrada' : 'clara'}.box`), sortear);
      conteudo = await conferir(pasta, vez, cifrada, conteudo, confirmadas, atingidas);
      escritas += confirmadas;
      // No device has thousands of them.
      for (const nome of readdirSync(pasta)) if (nome.includes('.danificado')) rmSync(join(pasta, nome));
    }
    return escritas;
  } finally {
    rmSync(pasta, { recursive: true });
  }
}

/**
 * Damages the file in place and gives the keys that were hit. If the file is missing or empty,
 * nothing is written and no key counts as hit.
 */
function danificarArquivo(arquivo: string, sortear: () => number): ReadonlySet<Chave> {
  const inteiro = existsSync(arquivo) ? readFileSync(arquivo) : Buffer.alloc(0);
  // Six kinds and a draw of 0.5 give index 3, 'sectors that belong elsewhere'.
  const dano = TODOS[Math.floor(TODOS.length * sortear())];
  if (!inteiro.length || !dano) return new Set();
  const [bytes, atingidas] = danificar(inteiro, dano, sortear);
  writeFileSync(arquivo, bytes);
  return atingidas;
}

/**
 * Gives the number of writes that the child reported before it was killed. If it ends in another
 * way, such as by an error at its start, the promise is rejected.
 */
function escreverAteCair(argumentos: readonly string[], prazo: number): Promise<number> {
  return new Promise((resolver, rejeitar) => {
    const escritor = spawn(process.execPath, argumentos, { stdio: ['ignore', 'pipe', 'inherit'] });
    let confirmadas = 0;
    escritor.stdout.on('data', (pontos: Buffer) => {
      // The time runs from the first dot, so a slow start of the process doesn't use it up, and at
      // least one write is confirmed.
      if (!confirmadas) setTimeout(() => escritor.kill('SIGKILL'), prazo);
      // Several dots may arrive at once: three bytes are three writes.
      confirmadas += pontos.length;
    });
    // 'close' comes after the output has ended, so dots that were still in the pipe are counted.
    // At 'exit', some could be missing.
    escritor.on('close', (codigo, sinal) =>
      sinal === 'SIGKILL' ? resolver(confirmadas) : rejeitar(new Error(`O escritor acabou com ${codigo}`)),
    );
  });
}

async function conferir(
  pasta: string,
  semente: number,
  cifrada: boolean,
  antes: Conteudo,
  confirmadas: number,
  atingidas: ReadonlySet<Chave>,
): Promise<Conteudo> {
  const { armazem, store } = abrir(pasta, cifrada);
  const achado = new Map((await store.fetchAll()).map(({ codigo, nome }) => [codigo, nome]));
  await armazem.fechar();
  const escritas = operacoes(semente);
  let esperado = antes;
  // After five dots, this applies the first five operations. The generator then stands at the
  // sixth, which the kill may have interrupted, and the next line takes it from there.
  for (let i = 0; i < confirmadas; i++) esperado = depoisDe(esperado, escritas.next().value);
  if (!possiveis(esperado, escritas.next().value).some((conteudo) => mesmos(conteudo, achado, atingidas))) {
    throw new Error(`Semente ${semente}, ${confirmadas} escritas: a caixa tem outro conteúdo`);
  }
  // Damage may have removed records or brought back older values, so the next round must start
  // from what is really there, not from `esperado`.
  return achado;
}

/**
 * Applies one operation to a copy, since `possiveis` uses the same `antes` several times. A 'save'
 * starts from nothing, because it replaces the whole content. If a code comes twice, its last name
 * counts.
 */
function depoisDe(antes: Conteudo, { tipo, itens }: Operacao): Conteudo {
  const depois = new Map(tipo === 'save' ? [] : antes);
  for (const { codigo, nome } of itens) {
    if (tipo === 'excluir') depois.delete(codigo);
    else depois.set(codigo, nome);
  }
  return depois;
}

/**
 * The contents that are allowed after a kill. The last operation may have happened or not. If it adds several records,
 * some of them may be there.
 */
function possiveis(antes: Conteudo, ultima: Operacao): readonly Conteudo[] {
  const todas = [antes, depoisDe(antes, ultima)];
  if (ultima.tipo !== 'add') return todas;
  // Each code is kept once, with its last record. Codes 4, 7, 4 become two records, and the
  // contents added below hold none of them or only 4. Both together are already in `todas`.
  const itens = [...new Map(ultima.itens.map((item) => [item.codigo, item])).values()];
  return [...todas, ...itens.map((_, i) => depoisDe(antes, { ...ultima, itens: itens.slice(0, i) }))];
}

/** Whether two contents are the same, apart from the records that were hit. */
function mesmos(a: Conteudo, b: Conteudo, atingidas: ReadonlySet<Chave>): boolean {
  // The keys of both sides are needed: a record that only one side has gives undefined on the
  // other and so counts as a difference.
  return [...a.keys(), ...b.keys()].every((chave) => atingidas.has(chave) || a.get(chave) === b.get(chave));
}
