/*
 * Damages box files and checks that reading costs no record the damage didn't touch. One half
 * fills a plain and an encrypted box through a store, damages the file in memory, and reads it
 * back through a second store. The other half builds frames with `escreverQuadros` and hands the
 * changed bytes straight to `lerQuadros` and `estaInteiro`.
 */
import { expect, test, vi } from 'vitest';
import { Moeda } from '#/models/planos';
import { ArquivosEmMemoria } from '#/platform/ArquivosEmMemoria';
import { armazemEmMemoria } from './armazemEmMemoria';
import { Conteudo } from './Conteudo';
import { Escritor } from './Escritor';
import { caixa } from './LocalStore';
import { lerQuadros } from './lerQuadros';
import { escreverQuadros, estaInteiro } from './quadros';
import { DANOS, type Dano, danificar } from './quedas/danificar';
import { sorteio } from './quedas/operacoes';
import { TabelaDeTipos } from './TabelaDeTipos';

vi.spyOn(console, 'log').mockReturnValue();

const keyOf = ({ codigo }: Moeda) => codigo;
class ClaraStore extends caixa('clara', Moeda, { keyOf }) {}
class CifradaStore extends caixa('cifrada', Moeda, { keyOf, encrypted: true }) {}

/** Fills a box and damages its file. Gives the records that were lost or changed without being hit. */
async function perdidos(semente: number, Store: typeof ClaraStore, dano: Dano) {
  const sortear = sorteio(semente);
  const ate = (maximo: number) => Math.floor(maximo * sortear());
  const arquivos = new ArquivosEmMemoria();
  const segredos = { ler: async () => `${'A'.repeat(43)}=`, gravar: async () => {}, apagar: async () => {} };
  const ambiente = { arquivos, segredos, cifradas: [Store.boxName] };
  const dados = `${Store.boxName}.box`;
  // In some runs, there are values that are larger than the parts in which files are read.
  const maior = ate(4) ? 200_000 : 900_000;

  const escritos = new Map<string, (string | undefined)[]>();
  const antes = armazemEmMemoria(ambiente);
  const store = new Store(antes);
  for (let vez = 0; vez < 50; vez++) {
    const codigo = `k${ate(12)}`;
    // One draw in seven deletes. The lengths follow `vez`: 0, 18 and 36 stay below `maior`, 9, 27
    // and 45 below 9000, the others below 300. Each text begins with `vez`, so no two writes of a
    // key are equal, and an old value can't pass for the newest.
    const nome = ate(7) ? `${vez} ${'x'.repeat(ate(vez % 9 ? 300 : vez % 18 ? 9000 : maior))}` : undefined;
    if (nome) await store.put(new Moeda({ codigo, nome }));
    else await store.excluirPorChave(codigo);
    escritos.set(codigo, [...(escritos.get(codigo) ?? []), nome]);
  }
  await antes.fechar();

  const inteiro = Buffer.from((await arquivos.ler(dados)) ?? []);
  const [bytes, atingidas] = danificar(inteiro, dano, sortear);
  await arquivos.gravar(dados, bytes);
  // A new store over the same files has to read the damaged bytes, not what the first one holds in
  // memory.
  const achados = await new Store(armazemEmMemoria(ambiente)).fetchAll();
  return [...escritos].flatMap(([codigo, nomes]) => {
    const achado = achados.find((moeda) => moeda.codigo === codigo)?.nome;
    // A key that was hit may show any value it ever had, or none. Any other key must show its last
    // state, and if that was a deletion, the record must not come back.
    const possiveis = atingidas.has(codigo) ? [undefined, ...nomes] : nomes.slice(-1);
    return possiveis.includes(achado) ? [] : [codigo];
  });
}

test.each(Object.keys(DANOS) as Dano[])(
  'rule 6: wherever they are, %s cost only the records that they hit',
  async (dano) => {
    const semente = Math.floor(Math.random() * 1e9);
    for (let vez = semente; vez < semente + 15; vez++) {
      for (const Store of [ClaraStore, CifradaStore]) {
        // The message names the box and the seed, because the first seed is random: with them, a
        // failed run can be repeated.
        expect(await perdidos(vez, Store, dano), `${Store.boxName}, ${vez}`).toEqual([]);
      }
    }
  },
);

test('rule 6: a record stays when a long one before it has lost so many bytes that it seems to contain it', () => {
  const pares = [5_000, 300_000, 10, 10].map((letras, chave) => [chave, 'x'.repeat(letras)] as const);
  const tamanhos: number[] = [];
  const partes = escreverQuadros(pares, new Escritor(new TabelaDeTipos([])), undefined, tamanhos);
  const escrito = Buffer.concat(Array.from(partes, (parte) => parte.slice()));
  const [inicio = 0, comTestemunha = 0, seguinte = 0] = tamanhos;
  // The witness of record 1 plus the whole frame of record 2. With that many bytes gone from
  // inside record 1, its stated length ends exactly where record 3 begins, so it seems to contain
  // record 2.
  const perdidos = comTestemunha - escrito.readUInt32LE(inicio) + seguinte;
  const bytes = Buffer.concat([escrito.subarray(0, 100_000), escrito.subarray(100_000 + perdidos)]);
  expect(lerQuadros(Conteudo.de(bytes)).quadros.map(({ chave }) => chave)).toEqual([0, 2, 3]);
});

test('rule 6: a long value is damaged if the highest bits of two words have changed', () => {
  const escritor = new Escritor(new TabelaDeTipos([]));
  const [escrito = new Uint8Array()] = escreverQuadros([[1, 'x'.repeat(50_000)]], escritor, undefined);
  const ehCerto = () => lerQuadros(Conteudo.de(escrito)).quadros.every((quadro) => estaInteiro(quadro));
  expect(ehCerto()).toBe(true);
  // Both offsets leave 3 when divided by 4, so 0x80 is the top bit of a little-endian word. A
  // plain sum of words would miss this: 2^31 + 2^31 is 0 in 32 bits.
  for (const onde of [20_003, 40_003]) escrito[onde] = (escrito[onde] ?? 0) ^ 0x80;
  // `every` is true for an empty list, so false also shows that `lerQuadros` still lists the frame
  // and only the full check finds the damage.
  expect(ehCerto()).toBe(false);
});
