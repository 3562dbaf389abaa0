/*
 * Pins the file format byte by byte and checks that what is written can be read again. Most tests
 * send a single record through `quadro` and compare its hex with bytes put together by hand;
 * `trechos` goes the other way and cuts the values out of the frames that `lerQuadros` finds. The
 * last tests cover encryption, compared with Node's own AES, and the loss of single frames.
 */
import { createDecipheriv } from 'node:crypto';
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { DicasDoTempo } from '#/models/assistencia';
import { Coordenada } from '#/models/corridas';
import { Licenciado, ParametroDoLicenciado } from '#/models/licenciado';
import { CampoExtra } from '#/models/planos';
import { criarAesEmJavaScript } from '#/platform/aesEmJavaScript';
import { Cifra } from './Cifra';
import { Conteudo } from './Conteudo';
import { crc32 } from './crc32';
import { Escritor } from './Escritor';
import { Leitor } from './Leitor';
import { lerQuadros } from './lerQuadros';
import { momentoDe } from './momento';
import { type Chave, escreverQuadros } from './quadros';
import { tabelaDeTiposArmazenaveis as tipos } from './tabelaDeTiposArmazenaveis';
import { testemunhaDe } from './testemunhas';

const hex = (bytes: Uint8Array) => Buffer.from(bytes).toString('hex');
/**
 * Takes only the first part that `escreverQuadros` gives, so it suits records that fit into one.
 */
function quadro(chave: Chave, valor: unknown): Uint8Array {
  const [bytes = new Uint8Array()] = escreverQuadros([[chave, valor]], new Escritor(tipos), undefined);
  return bytes;
}
const trechos = (bytes: Uint8Array, semente?: number) =>
  lerQuadros(Conteudo.de(bytes), semente).quadros.map(({ inicio, valor: [de, ate] }) =>
    bytes.subarray(inicio + de, inicio + ate),
  );

/** The bytes of a real number. The format stores all numbers so. */
const real = (numero: number) => hex(new Uint8Array(new Float64Array([numero]).buffer));

test('rule 1: the bytes of a file correspond to the format', () => {
  expect(crc32(new TextEncoder().encode('123456789'))).toBe(0xcbf43926);
  const muitos = Uint8Array.from({ length: 100 }, (_, i) => 7 * i);
  expect(crc32(muitos)).toBe(0x821d3e85);
  // Cutting at each place covers empty parts, parts under 8 bytes, which go byte by byte, and all
  // four alignments of a word. At 0, the first call gives 0, the neutral seed.
  for (let i = 0; i <= 100; i++) expect(crc32(muitos, i, 100, crc32(muitos, 0, i))).toBe(crc32(muitos));
  // The exact text matters: `comecaBem` compares the witness in a file with one computed anew, so
  // a changed algorithm would no longer match written files.
  expect(testemunhaDe([Uint8Array.from({ length: 5003 }, (_, i) => 7 * i)])).toBe(
    '\x00530232657 -676368174 ',
  );

  const abc = quadro(0, 'abc');
  // 0x15 is 21, the length of the whole frame: 4 bytes for the length itself, 5 for the key, 8 for
  // the value and 4 for the checksum. The checksum is compared with itself, so this line doesn't
  // test it.
  expect(hex(abc)).toBe(`15000000${'00'}00000000${'04'}03000000616263${hex(abc.subarray(17))}`);
  expect(quadro('planos', undefined)).toHaveLength(16);

  const licenciado = new Licenciado({
    id: 3,
    nome: 'Ô',
    nomeCurto: '',
    expense: true,
    parametros: [new ParametroDoLicenciado({ id: 1, chave: 'a', valor: 'b' })],
  });
  const chave = (nome: string) =>
    `${hex(Uint8Array.of(nome.length, 0, 0, 0))}${Buffer.from(nome).toString('hex')}`;
  // Leaves out the 9 bytes of length and numeric key in front and the 4 of the checksum. What
  // remains is the type's number, the count of fields, and each field as name and value. "Ô"
  // counts as 2 because lengths are in UTF-8 bytes, and the unset `idEmpresa` is written as null.
  expect(hex(quadro(1, licenciado).subarray(9, -4))).toBe(
    [
      `21${real(5)}`,
      `${chave('id')}01${real(3)}`,
      `${chave('nome')}0402000000c394`,
      `${chave('nomeCurto')}0400000000`,
      `${chave('expense')}0301`,
      `${chave('parametros')}0a01000000`,
      `3d${real(4)}`,
      `${chave('id')}01${real(1)}`,
      `${chave('chave')}040100000061`,
      `${chave('valor')}040100000062`,
      `${chave('idEmpresa')}00`,
    ].join(''),
  );
});

test.each([
  [null, '00'],
  [3, `01${real(3)}`],
  [2.5, `02${real(2.5)}`],
  [false, '0300'],
  [Uint8Array.of(7, 8), '05020000000708'],
  [[1, null, 'a'], `0a0300000001${real(1)}00040100000061`],
  [{ a: 1 }, `0b01000000040100000061${`01${real(1)}`}`],
  [123456789012345678901n, `11${'15'}${Buffer.from('123456789012345678901').toString('hex')}`],
  [DataHora.deInstante(1000, true), `12${real(1000)}01`],
  [DataHora.deInstante(1000), `12${real(momentoDe(DataHora.deInstante(1000)))}00`],
  ['\ufeffola 😀 €, a longer text that goes through the encoder of the platform', undefined],
])('rule 1: %s is written by its kind, and read as it was', (escrito, bytes) => {
  // Dates that aren't UTC carry the zone of the machine, so their expected bytes come from
  // `momentoDe`. The last text has no expected bytes and is only read back; it begins with a byte
  // order mark, which a `TextDecoder` drops by default.
  const completo = quadro(0, escrito);
  if (bytes) expect(hex(completo.subarray(9, -4))).toBe(bytes);
  const [lido = completo] = trechos(completo);
  expect(new Leitor(tipos).valorDe(lido)).toEqual(escrito);
});

test('rule 1: the declared type decides between integers and reals, and how a list is written', () => {
  const escritos = [
    new CampoExtra({ id: 1, idsPlanos: [4] }),
    new DicasDoTempo({ cidadeOrigem: '', cidadeDestino: '', dataDoVoo: DataHora.de(2024), dicas: ['a'] }),
    new Coordenada({ latitude: 3, longitude: 0 }),
  ].map((registro) => hex(quadro(0, registro)));
  // The 4 has no kind of its own, because 06 already says that the list holds integers. The
  // latitude 3 is marked 02 although it is whole, while an undeclared 3 gets 01.
  expect(escritos).toEqual([
    expect.stringContaining(`0601000000${real(4)}`),
    expect.stringContaining('09010000000100000061'),
    expect.stringContaining(`02${real(3)}`),
  ]);
  expect(() => quadro(0, new CampoExtra({ id: 1.5 }))).toThrow('1.5');
});

test('rule 1: an encrypted value is 16 random bytes and the result of AES', () => {
  const chave = crypto.getRandomValues(new Uint8Array(32));
  const aleatorio = { bytes: (quantos: number) => crypto.getRandomValues(new Uint8Array(quantos)) };
  const cifra = new Cifra(chave, criarAesEmJavaScript(chave), aleatorio);
  // Kind and length add 5 bytes to the text. 10 letters make 15 bytes, padded to 16; 11 make 16,
  // and AES padding then adds a full block. With the 16 random bytes in front, that is 32 and 48.
  const pares = Array.from({ length: 200 }, (_, i) => [i, 'x'.repeat(10 + (i % 2))] as const);
  const [bytes = new Uint8Array()] = escreverQuadros(pares, new Escritor(tipos), cifra);
  const valores = trechos(bytes, cifra.conferencia);
  expect([valores.length, valores[0]?.length, valores[1]?.length]).toEqual([200, 32, 48]);

  const iniciais = new Set<string>();
  valores.forEach((valor, i) => {
    iniciais.add(hex(valor.subarray(0, 16)));
    const padrao = createDecipheriv('aes-256-cbc', chave, valor.subarray(0, 16));
    const claro = Buffer.concat([padrao.update(valor.subarray(16)), padrao.final()]);
    expect(claro.subarray(5).toString()).toBe(pares[i]?.[1]);
    expect(cifra.decifrar(valor)).toEqual(new Uint8Array(claro));
  });
  expect(iniciais.size).toBe(pares.length);
  // Without `cifra.conferencia` as the seed no checksum fits, so the file counts as written with
  // another key.
  expect(lerQuadros(Conteudo.de(bytes)).alheios).toBe(true);
});

test('rule 6: whichever single bit of a file changes, only its own frame is lost', () => {
  const quadros = [quadro(1, 'abc'), quadro('planos', undefined), quadro('b', true)];
  const escritos = new Uint8Array(Buffer.concat(quadros));
  const inteiros = lerQuadros(Conteudo.de(escritos)).quadros.map(({ inicio, fim }) => [inicio, fim]);
  for (let bit = 0; bit < 8 * escritos.length; bit++) {
    const bytes = escritos.slice();
    bytes[bit >> 3] = (bytes[bit >> 3] ?? 0) ^ (1 << (bit & 7));
    // The first frame that ends after the changed byte is the one that contains it, since the
    // frames follow each other without gaps.
    const atingido = inteiros.findIndex(([, fim = 0]) => bit >> 3 < fim);
    const { quadros, danos } = lerQuadros(Conteudo.de(bytes));
    // Even a changed length must not spread: the search goes on one byte after the frame's start
    // and stops at the next whole frame, or at the end of the file.
    expect(danos).toEqual([inteiros[atingido]]);
    expect(quadros.map(({ inicio, fim }) => [inicio, fim])).toEqual(inteiros.toSpliced(atingido, 1));
  }
});
