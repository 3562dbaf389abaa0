/*
 * Checks rules that the first records must keep together, and which no single list can show:
 * distinct ids, the rights of the people, and times that don't depend on the machine. Each test
 * makes its own Dados, so what one of them stores or opens can't affect another.
 */
import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { criarApp } from '../nucleo/criarApp';
import { Dados } from '../nucleo/dados';
import { Interruptores } from '../nucleo/interruptores';
import { criarRotas } from '../nucleo/rotas';
import { comprovantes } from './comprovantes';
import { bancos, camposExtras, justificativasDePlano, justificativasDeViagem } from './consultas';
import { corridas } from './corridas';
import { empresas } from './empresas';
import { licenciados, singleSignOns } from './licenciados';
import { decolar, pedidos } from './pedidos';
import { type Direito, perfisDeAcesso } from './perfisDeAcesso';
import { perfisDePolitica } from './perfisDePolitica';
import { contaDe, pessoas } from './pessoas';
import { planos } from './planos';
import { sessoes } from './sessoes';
import { tiposDeItem } from './tiposDeItem';
import { tiposDePlano } from './tiposDePlano';

/** The first records of all kinds. Add new kinds here. */
const TODOS = [
  bancos,
  camposExtras,
  comprovantes,
  corridas,
  empresas,
  justificativasDePlano,
  justificativasDeViagem,
  licenciados,
  perfisDeAcesso,
  perfisDePolitica,
  pessoas,
  planos,
  singleSignOns,
  tiposDeItem,
  tiposDePlano,
];

test('no two records have the same id, even of different kinds, so that a mixed-up id is noticed', () => {
  const dados = new Dados(() => DataHora.de(2025));
  const nomes = new Map<unknown, Set<unknown>>();
  // Walks through everything inside a value and collects the labels seen with each id. It doesn't
  // remember where it has been, so records that contain each other would make it run forever.
  const visitar = (valor: unknown) => {
    // Bytes of pictures are skipped, as they would be visited one by one.
    if (typeof valor !== 'object' || valor === null || ArrayBuffer.isView(valor)) return;
    const { id, nome, chave, recurso } = valor as Record<string, unknown>;
    // A record may turn up in many places, such as a type inside several expenses. It has the same
    // label there, so the set still holds one.
    const rotulo = nome ?? chave ?? recurso;
    if (id !== undefined && rotulo !== undefined) nomes.set(id, (nomes.get(id) ?? new Set()).add(rotulo));
    // Object.values finds nothing in a Map, so its values are taken directly.
    for (const parte of valor instanceof Map ? valor.values() : Object.values(valor)) visitar(parte);
  };
  for (const criar of TODOS) visitar(dados.ler<unknown>(criar));
  // Makes sure that the walk found records at all; with none, the next check would pass for
  // nothing.
  expect(nomes.size).toBeGreaterThan(100);
  expect([...nomes].filter(([, rotulos]) => rotulos.size > 1)).toEqual([]);
});

test.each<[string, readonly Direito[]]>([
  ['ana', ['go']],
  ['carla', ['autorizacao']],
  ['diego', ['conferencia']],
  ['elisa', ['pagamentos']],
  ['fabio', ['autorizacao', 'conferencia', 'pagamentos', 'go']],
  ['joao', ['autorizacao']],
  ['heitor', []],
])('%s may use %j, and gets a 403 for the rest', async (login, direitos) => {
  const dados = new Dados(() => DataHora.de(2025));
  const modo = new Interruptores();
  const app = criarApp(dados, modo, undefined);
  const todos: Direito[] = ['autorizacao', 'conferencia', 'pagamentos', 'go'];
  // Adds a small route for each right to the app, so the test depends on the check of rights and
  // not on what real routes do.
  const { get } = criarRotas(app, dados, modo, { abertas: false });
  for (const direito of todos) get(`/usar/${direito}`, (r) => r.exigirDireito(direito));

  const conta = contaDe(dados.ler(pessoas), { idLicenciado: 121, login });
  const headers = { SecurityToken: conta ? dados.ler(sessoes).abrir(conta).token : '' };
  const usar = async (direito: Direito) => (await app.request(`/usar/${direito}`, { headers })).status;
  // Promise.all keeps the order of the rights, so the statuses can be compared by position. For
  // Ana they are 403, 403, 403 and 200.
  expect(await Promise.all(todos.map(usar))).toEqual(todos.map((d) => (direitos.includes(d) ? 200 : 403)));
});

test.each(['America/Sao_Paulo', 'UTC', 'Asia/Tokyo'])(
  'on a machine in %s, a flight is in the air',
  (zona) => {
    // Must come before the data are made, because their times are worked out from the clock in
    // this zone.
    vi.stubEnv('TZ', zona);
    const dados = new Dados(() => DataHora.agora());
    decolar(dados);
    const voo = dados.ler(pedidos).find(({ id }) => id === 507)?.reservaEscolhida?.itens[0];
    // The flight's times carry no zone, so Brasília's is added before comparing them with the
    // clock. A time that can't be read counts as 1970 and fails the test.
    const minutosDesde = (hora: unknown) =>
      Math.round((Date.now() - (DataHora.ler(`${hora}-03:00`)?.instante ?? 0)) / 60_000);
    // Comes before the check, so that a failure there doesn't leave the zone set for other tests.
    vi.unstubAllEnvs();
    // The flight left an hour ago and lands in an hour, hence the minus.
    expect([minutosDesde(voo?.dataInicio), minutosDesde(voo?.dataFim)]).toEqual([60, -60]);
  },
);
