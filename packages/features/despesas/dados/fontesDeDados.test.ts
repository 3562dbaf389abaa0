/*
 * Runs the data sources for expenses against a test back-end and checks what they send, what they
 * give back and what the plan holds afterwards. The tests start from `preparar`, which puts the
 * data sources on one signed-in client, so a test can write through one source and read the result
 * through `despesasDe`. The table at the end makes the routes fail and checks which exception
 * reaches the caller.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { apiDe } from '#/features/autenticacao/testes/apiDe';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import { ArquivoDeImagem, Despesa, ValorConvertido } from '#/models/despesas';
import { TipoDeItemDePlano } from '#/models/politicas';
import { DespesaPorDistanciaRodada, PontoGps } from '#/models/quilometragem';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { ComprovantesDataSource } from './ComprovantesDataSource';
import { DespesaComComprovanteDataSource } from './DespesaComComprovanteDataSource';
import { DespesasDataSource } from './DespesasDataSource';
import { NovaDespesaPorTrackingDataSource } from './NovaDespesaPorTrackingDataSource';
import { TiposItemPlanoDataSource } from './TiposItemPlanoDataSource';

/**
 * Given to the calls that take a plan. Receipts and drives are sent without one, and the tests
 * expect them in `FEIRA`.
 */
const CURITIBA = 132;
/** Her newest open plan, to which expenses without a plan are added. */
const FEIRA = 134;
/**
 * The name has no extension; the tests expect it back as `cafe.jpeg`.
 */
const RECIBO = new ArquivoDeImagem({ name: 'cafe', imagem: new Uint8Array(99) });

/**
 * Looks like an expense that was typed in without a connection: id 0, a placeholder type, and an
 * `idOffline` that the back-end has to hand back.
 */
const cafe = new Despesa({
  id: 0,
  nome: 'Café',
  tipo: new TipoDeItemDePlano({ id: 0, nome: 'Despesa offline', categoria: 'Offline' }),
  valor: new ValorConvertido({ valorBase: 12.5 }),
  data: DataHora.de(2025, 3, 5, 9),
  status: 'Criado',
  formaDePagamento: 'Dinheiro',
  idOffline: 4,
});
/**
 * The distance of 12 at the 1.5 per unit of the type 'Quilometragem' gives the total of 18 that
 * the test of the drive expects.
 */
const trajeto = new DespesaPorDistanciaRodada({
  idDespesaOffline: 3,
  distancia: 12,
  pontos: [new PontoGps({ latitude: -23.5505, longitude: -46.6333 })],
  dataInicial: DataHora.de(2025, 3, 5, 8),
  enderecoInicial: 'Rua das Acácias, 210',
});

/**
 * The data sources share `api`, so they act as the same user on the same back-end. `backend` is
 * handed out too, to inspect requests and to cause failures.
 */
async function preparar(usuario = 'ana') {
  const backend = await backendDeTeste();
  const api = await apiDe(usuario, backend);
  const planos = new PlanosDataSource(api);
  return {
    backend,
    comprovantes: new ComprovantesDataSource(api),
    comComprovante: new DespesaComComprovanteDataSource(api),
    despesas: new DespesasDataSource(api),
    tracking: new NovaDespesaPorTrackingDataSource(api),
    tipos: new TiposItemPlanoDataSource(api),
    // Asks the back-end for the plan again, so a test sees what was stored and not what a data
    // source answered.
    despesasDe: async (idPlano: number) => (await planos.consultarPorId(idPlano)).despesas,
  };
}

test('an expense is created, changed and deleted, with its receipt', async () => {
  const { comprovantes, despesas, despesasDe } = await preparar();
  // The receipt goes first, because the expense refers to the one that the back-end has given an
  // id.
  const comprovante = await comprovantes.enviarComprovante(RECIBO);
  expect(comprovante).toMatchObject({ nome: 'cafe.jpeg', contentType: 'image/jpeg' });
  await comprovantes.iniciarLeituraDoComprovante(comprovante.id);
  const nova = await despesas.enviarDespesa(CURITIBA, cafe.copyWith({ tipo: undefined, comprovante }));
  expect(nova).toMatchObject({ nome: 'Café', idPlano: CURITIBA, idOffline: 4, comprovante });

  // The same method creates and changes: `cafe` was sent with id 0, while `nova` carries the id
  // from the answer.
  await despesas.enviarDespesa(CURITIBA, nova.copyWith({ nome: 'Café e pão' }));
  await comprovantes.removerComprovante(comprovante.id);
  const guardada = (await despesasDe(CURITIBA)).find(({ id }) => id === nova.id);
  // The name is compared along with the receipt, because an expense that isn't found would also
  // give an undefined receipt.
  expect([guardada?.nome, guardada?.comprovante]).toEqual(['Café e pão', undefined]);

  await despesas.excluirDespesa(CURITIBA, nova.id);
  expect((await despesasDe(CURITIBA)).map(({ id }) => id)).not.toContain(nova.id);
});

test('expenses that were captured offline are sent together, without the type that only exists on the device', async () => {
  const { backend, despesas, despesasDe } = await preparar();
  await despesas.processarDespesasOffline(CURITIBA, [cafe, cafe.copyWith({ nome: 'Chá', idOffline: 5 })]);
  // Has to be read before `despesasDe`, whose own request would then be the last one.
  const enviadas = backend.requests.at(-1)?.body as readonly object[];
  // Looks for the key itself, so a type that is sent as null fails as well.
  expect(enviadas.filter((enviada) => 'tipo' in enviada)).toEqual([]);
  // The plan may hold other expenses; the new ones are expected at its end, in the order in which
  // they were sent.
  const novas = (await despesasDe(CURITIBA)).slice(-2);
  expect(novas.map(({ nome, idOffline }) => [nome, idOffline])).toEqual([
    ['Café', 4],
    ['Chá', 5],
  ]);
});

test('a receipt alone makes an expense, with or without a given date and type', async () => {
  const { backend, comComprovante, despesasDe } = await preparar();
  const data = DataHora.de(2025, 3, 4, 9);
  await comComprovante.enviarCriarDespesaComComprovante(RECIBO, { data, idTipo: 112 });
  const nova = (await despesasDe(FEIRA)).at(-1);
  expect(nova).toMatchObject({ data, tipo: { nome: 'Táxi' }, comprovante: { nome: 'cafe.jpeg' } });

  await comComprovante.enviarCriarDespesaComComprovante(RECIBO);
  // The whole query is compared, so a date or type that nobody gave would fail the test.
  const sempre = { ehDespesaComComprovante: 'true', val: '2', usarDataDeHoje: 'false' };
  expect(backend.requests.at(-1)?.query).toEqual(sempre);
});

test('a recorded drive becomes an expense with its own route and a suggested one', async () => {
  const { tracking } = await preparar();
  expect(await tracking.enviar(trajeto)).toMatchObject({
    idPlano: FEIRA,
    idOffline: 3,
    valor: { valorBase: 12, total: 18 },
    comprovante: { contentType: 'image/png' },
    origem: { endereco: 'Rua das Acácias, 210', latitude: -23.5505 },
    rotaSugerida: { distanciaKmSugerida: 12 },
  });
});

test('types are found by name, or by the plan that accepts them', async () => {
  const { backend, tipos } = await preparar('bruno');
  const nomes = (achados: readonly TipoDeItemDePlano[]) => achados.map(({ nome }) => nome);
  expect(nomes(await tipos.pesquisar('refei'))).toEqual(['Refeição']);
  expect(await tipos.pesquisar()).toHaveLength(6);
  // Without a text, the query holds the limit and no search term.
  expect(backend.requests.at(-1)?.query).toEqual({ top: '50' });
  expect(nomes(await tipos.consultarDoPlano(136))).toEqual(['Refeição', 'Táxi']);
  expect(backend.requests.at(-1)?.query).toEqual({ classe: 'Despesa', idPlano: '136' });
});

test('mileage may have a type of its own or none', async () => {
  const { backend, tipos } = await preparar();
  expect(await tipos.consultarTipoPadrao()).toMatchObject({ nome: 'Quilometragem', valorUnitario: 1.5 });
  const inicio = DataHora.ler(backend.requests.at(-1)?.query['inicio'] ?? '');
  // Compared by day, because the clock has moved on since the request was made.
  expect(inicio?.mesmoDia(DataHora.agora().mais({ dias: -180 }))).toBe(true);

  // `fail` replaces the answer even with status 200. A successful answer without a type gives
  // undefined, whereas a list in place of a type is an error.
  backend.fail('GET /api/core.1/expense/tiposItemPlano', { status: 200, body: '""' });
  expect(await tipos.consultarTipoPadrao()).toBeUndefined();
  backend.fail('GET /api/core.1/expense/tiposItemPlano', { status: 200, body: '[]' });
  await expect(tipos.consultarTipoPadrao()).rejects.toThrow();
});

type Fontes = Awaited<ReturnType<typeof preparar>>;
/**
 * These take the data sources as an argument, so the table below can name a request before its
 * back-end exists.
 */
const enviar = ({ despesas }: Fontes) => despesas.enviarDespesa(CURITIBA, cafe);
const processar = ({ despesas }: Fontes) => despesas.processarDespesasOffline(CURITIBA, [cafe]);
const fotografar = ({ comComprovante }: Fontes) => comComprovante.enviarCriarDespesaComComprovante(RECIBO);
const rodar = ({ tracking }: Fontes) => tracking.enviar(trajeto);
const consultarTipo = ({ tipos }: Fontes) => tipos.consultarTipoPadrao();

const ilegivel = { name: 'DataDoComprovanteIlegivelException', message: 'DATA ilegível', status: 412 };
const semPlano = { name: 'PlanoValidoInexistenteException', message: 'Sem plano', status: 412 };
/**
 * The back-end's message stays the same in these cases; `motivo` follows from the status.
 */
const recusada = (motivo: string) => ({ name: 'DespesaPorKmRecusadaException', message: 'Não', motivo });
const outraFalha = { name: 'HttpRequestFailure' };

// The same status means different things to different requests. 404 is an invalid plan for
// `processar` but a general failure for `rodar`. For `fotografar`, a 412 is told apart by its
// message, and without one it remains a plain `HttpStatusException`; 'Sem data' with 500 shows
// that the text doesn't count under that status.
test.each([
  [enviar, 412, 'Não', { name: 'PlanoInvalidoException' }],
  [enviar, 422, 'Não', { name: 'PlanoInvalidoException' }],
  [enviar, 400, 'Não', outraFalha],
  [processar, 412, 'Não', { name: 'PlanoInvalidoException' }],
  [processar, 422, 'Não', { name: 'PlanoInvalidoException' }],
  [processar, 404, 'Não', { name: 'PlanoInvalidoException' }],
  [processar, 500, 'Não', outraFalha],
  [fotografar, 412, 'DATA ilegível', ilegivel],
  [fotografar, 412, 'Sem plano', semPlano],
  [fotografar, 412, undefined, { name: 'HttpStatusException', status: 412 }],
  [fotografar, 401, undefined, outraFalha],
  [fotografar, 500, 'Sem data', outraFalha],
  [rodar, 412, 'Não', recusada('NaoExistePlanoValidoParaCriarDespesaPorKm')],
  [rodar, 512, 'Não', recusada('FalhaNaCriacaoDoMapaDaDespesa')],
  [rodar, 500, 'Não', recusada('FalhaAoCriarDespesa')],
  [rodar, 404, 'Não', recusada('FalhaAoCriarDespesa')],
  [consultarTipo, 412, 'Não', recusada('NaoExistePlanoValidoParaCriarDespesaPorKm')],
])('%o, refused with %i “%s”, gives an exception for that', async (pedir, status, message, esperada) => {
  const fontes = await preparar();
  const rotas = [
    'POST /api/core.1/expense/planos/*/despesas/*',
    'POST /api/core.1/expense/planos/*/processadespesasoffline',
    'POST /api/core.1/expense/comprovantes/CriarDespesaComComprovante',
    'POST /api/core.1/tracking/NovaDespesaPorTracking',
    'GET /api/core.1/expense/tiposItemPlano',
  ];
  // The listed routes fail together, so a row needn't say which one its request uses. Without a
  // message, the body is a web page instead of JSON, which must not hide the status.
  for (const rota of rotas) fontes.backend.fail(rota, { status, body: message ? { message } : '<html>' });
  await expect(pedir(fontes)).rejects.toMatchObject(esperada);
});
