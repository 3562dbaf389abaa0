import { expect, test, vi } from 'vitest';
import { Moeda } from '#/models/planos';
import { ArquivosEmMemoria } from '#/platform/ArquivosEmMemoria';
import { armazemEmMemoria } from './armazemEmMemoria';
import { Conteudo } from './Conteudo';
import { Escritor } from './Escritor';
import { caixa } from './LocalStore';
import { estaCerto, lerQuadros, quadroEm } from './lerQuadros';
import { escreverQuadros, type Trecho } from './quadros';
import { sorteio } from './quedas/operacoes';
import { TabelaDeTipos } from './TabelaDeTipos';

vi.spyOn(console, 'log').mockReturnValue();

const keyOf = ({ codigo }: Moeda) => codigo;
class ClaraStore extends caixa('clara', Moeda, { keyOf }) {}
class CifradaStore extends caixa('cifrada', Moeda, { keyOf, encrypted: true }) {}

type Sortear = () => number;
const SETOR = 512;

/** Ways in which a disk can damage a file between `de` and `ate`. */
const DANOS = {
  'zeroed sectors': (bytes: Buffer, [de, ate]: Trecho) => Buffer.from(bytes).fill(0, de, ate),
  'sectors cut out': (bytes: Buffer, [de, ate]: Trecho) =>
    Buffer.concat([bytes.subarray(0, de), bytes.subarray(ate)]),
  'sectors written twice': (bytes: Buffer, [de, ate]: Trecho) =>
    Buffer.concat([bytes.subarray(0, ate), bytes.subarray(de)]),
  'sectors that belong elsewhere': (bytes: Buffer, [de, ate]: Trecho, sortear: Sortear) => {
    const outros = SETOR * Math.floor((sortear() * (bytes.length - (ate - de))) / SETOR);
    return Buffer.concat([
      bytes.subarray(0, de),
      bytes.subarray(outros, outros + ate - de),
      bytes.subarray(ate),
    ]);
  },
  'a burst of some bytes': (bytes: Buffer, [de]: Trecho, sortear: Sortear) => {
    const lixo = Buffer.from([256 * sortear(), 256 * sortear(), 256 * sortear()]);
    // The file may be shorter.
    const em = (posicao: number) => Math.min(posicao, bytes.length);
    return Buffer.from(bytes).fill(lixo, em(de + 99), em(de + 109));
  },
};

/** Fills a box and damages its file. Gives the records that were lost or changed without being hit. */
async function danificar(semente: number, Store: typeof ClaraStore, dano: keyof typeof DANOS) {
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
    const nome = ate(7) ? `${vez} ${'x'.repeat(ate(vez % 9 ? 300 : vez % 18 ? 9000 : maior))}` : undefined;
    if (nome) await store.put(new Moeda({ codigo, nome }));
    else await store.excluirPorChave(codigo);
    escritos.set(codigo, [...(escritos.get(codigo) ?? []), nome]);
  }
  await antes.fechar();

  const bytes = Buffer.from((await arquivos.ler(dados)) ?? []);
  const de = SETOR * ate(bytes.length / SETOR);
  const onde: Trecho = [de, Math.min(de + SETOR * (1 + ate(8)), bytes.length)];
  await arquivos.gravar(dados, DANOS[dano](bytes, onde, sortear));

  const conteudo = Conteudo.de(bytes);
  const atingidos = new Map<unknown, boolean>();
  for (let quadro = quadroEm(conteudo, 0); quadro; quadro = quadroEm(conteudo, quadro.fim)) {
    atingidos.set(quadro.chave, quadro.inicio < onde[1] && quadro.fim > onde[0]);
  }
  const achados = await new Store(armazemEmMemoria(ambiente)).fetchAll();
  return [...escritos].flatMap(([codigo, nomes]) => {
    const achado = achados.find((moeda) => moeda.codigo === codigo)?.nome;
    const possiveis = atingidos.get(codigo) ? [undefined, ...nomes] : nomes.slice(-1);
    return possiveis.includes(achado) ? [] : [codigo];
  });
}

test.each(Object.keys(DANOS) as (keyof typeof DANOS)[])(
  'rule 6: wherever they are, %s cost only the records that they hit',
  async (dano) => {
    const semente = Math.floor(Math.random() * 1e9);
    for (let vez = semente; vez < semente + 15; vez++) {
      for (const Store of [ClaraStore, CifradaStore]) {
        expect(await danificar(vez, Store, dano), `${Store.boxName}, ${vez}`).toEqual([]);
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
  const perdidos = comTestemunha - escrito.readUInt32LE(inicio) + seguinte;
  const bytes = Buffer.concat([escrito.subarray(0, 100_000), escrito.subarray(100_000 + perdidos)]);
  expect(lerQuadros(Conteudo.de(bytes)).quadros.map(({ chave }) => chave)).toEqual([0, 2, 3]);
});

test('rule 6: a long value is repaired if one bit has changed, but not if several bits only look like it', () => {
  const escritor = new Escritor(new TabelaDeTipos([]));
  const [escrito = new Uint8Array()] = escreverQuadros([[1, 'x'.repeat(50_000)]], escritor, undefined);
  const fim = new DataView(escrito.buffer, escrito.byteOffset).getUint32(0, true);
  const comBits = (...bits: readonly number[]) => {
    const bytes = escrito.slice();
    for (const bit of bits)
      bytes[fim - 1 - (bit >>> 3)] = (bytes[fim - 1 - (bit >>> 3)] ?? 0) ^ (0x80 >>> (bit & 7));
    return bytes;
  };
  const ler = (bytes: Uint8Array) => {
    const { quadros, danos, consertados } = lerQuadros(Conteudo.de(bytes), 0, {
      procurar: true,
      suspeitos: new Set([0]),
    });
    return [quadros.length, danos.length, consertados];
  };
  expect(ler(comBits(99_999))).toEqual([1, 0, 1]);

  /** How each bit, counted from the end, changes the difference between the checksums. */
  const efeitos: number[] = [1 << 31];
  while (efeitos.length < 8 * (fim - 20)) {
    const antes = efeitos.at(-1) ?? 0;
    efeitos.push((antes >>> 1) ^ (antes & 1 && 0xedb88320));
  }
  const porEfeito = new Set(efeitos);
  const sortear = sorteio(1);
  let quatro: number[];
  do quatro = Array.from({ length: 4 }, () => Math.floor(efeitos.length * sortear()));
  while (!porEfeito.has(quatro.reduce((soma, bit) => soma ^ (efeitos[bit] ?? 0), 0)));
  expect(ler(comBits(...quatro))).toEqual([0, 1, 0]);
  // Earlier versions wrote no witness behind the frame, so this can't be decided.
  expect(ler(comBits(...quatro).subarray(0, fim))).toEqual([0, 1, 0]);
});

test('rule 6: a long value is damaged if the highest bits of two words have changed', () => {
  const escritor = new Escritor(new TabelaDeTipos([]));
  const [escrito = new Uint8Array()] = escreverQuadros([[1, 'x'.repeat(50_000)]], escritor, undefined);
  const [quadro] = lerQuadros(Conteudo.de(escrito)).quadros;
  const bytes = escrito.slice(0, quadroEm(Conteudo.de(escrito), 0)?.fim);
  const certo = () => quadro && estaCerto(quadro, bytes);
  expect(certo()).toBe(true);
  for (const onde of [20_003, 40_003]) bytes[onde] = (bytes[onde] ?? 0) ^ 0x80;
  expect(certo()).toBe(false);
});
