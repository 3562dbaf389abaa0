/*
 * Checks the data sources of the travel assistant against a test back-end: what they send, how
 * they convert answers, and which refusals count as failures. Each test calls `preparar` for a
 * back-end of its own and a client for the user 'ana'. The back-end records its requests, and can
 * be told to fail for a route, so tests can look at both sides of a call.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { textoDaFalha } from '#/base/falhas';
import { apiDe } from '#/features/autenticacao/testes/apiDe';
import { AeroportosDataSource } from '#/features/viagens/dados/AeroportosDataSource';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { CalculoDeTrajetoDataSource } from './CalculoDeTrajetoDataSource';
import { ClimasDataSource } from './ClimasDataSource';
import { DicasDoTrajetoDataSource } from './DicasDoTrajetoDataSource';
import { EstimativasDataSource } from './EstimativasDataSource';

async function preparar() {
  // A fixed time for the back-end, so that its data don't depend on the day the tests run.
  const backend = await backendDeTeste({ agora: DataHora.de(2025, 3, 5, 8) });
  return { backend, api: await apiDe('ana', backend) };
}
/**
 * The wildcard covers both paths below it, forecasts and tips, so one prepared failure serves
 * both.
 */
const CLIMAS = 'GET /api/core.1/expense/climas/*';

test('forecasts name their city and begin now', async () => {
  const { backend, api } = await preparar();
  // Taken before the request, so the time of the query can only be the same or later.
  const antes = DataHora.agora();
  const previsoes = await new ClimasDataSource(api).consultarPrevisoesDaApi('São Paulo');
  // Five days of 24 hours: 120 forecasts, matching `qtdDias`.
  expect(previsoes).toHaveLength(5 * 24);
  // The data source itself writes the requested city into each forecast. The Set shows that none
  // lacks it or has another.
  expect(new Set(previsoes.map(({ cidade }) => cidade))).toEqual(new Set(['São Paulo']));
  expect(previsoes[0]?.dataDaConsulta.comparar(antes)).toBeGreaterThanOrEqual(0);
  expect(backend.requests.at(-1)?.query).toMatchObject({ cidade: 'São Paulo', qtdDias: '5' });
});

test('tips on what to pack are for the day of the flight, in Portuguese if no other language is given', async () => {
  const { backend, api } = await preparar();
  const climas = new ClimasDataSource(api);
  const voo = DataHora.de(2025, 7, 1, 14);
  expect(await climas.consultarDicasDaApi('Recife', 'Curitiba', voo)).toContain(
    'Leve um casaco: faz frio à noite.',
  );
  // `toEqual` compares the whole query, so an extra or missing parameter fails too. The language
  // comes from the default of the method.
  expect(backend.requests.at(-1)?.query).toEqual({
    cidadeOrigem: 'Recife',
    cidadeDestino: 'Curitiba',
    dataParaConsulta: '2025-07-01T14:00:00.000',
    idioma: 'pt_BR',
  });
  expect(await climas.consultarDicasDaApi('Recife', 'Curitiba', voo, 'en_GB')).toContain(
    'Take a coat: nights are cold.',
  );
});

// Only status 400 together with the known wording counts as "no data". Upper case must match as
// well, and so must escaped letters, which the raw body wouldn't show. The same words with status
// 500, or in a page that isn't JSON, remain failures.
test.each([
  ['a city without forecasts', undefined, true],
  ['an unknown city', { status: 400, body: { erro: 'NENHUMA COORDENADA encontrada' } }, true],
  ['a city without forecasts, in escaped letters', { status: 400, body: '"Nenhuma previs\\u00e3o"' }, true],
  ['another refusal', { status: 400, body: { message: 'Data inválida' } }, false],
  ['a broken service', { status: 500, body: { message: 'nenhuma previsão' } }, false],
  ['a page where the answer belongs', { status: 400, body: '<html>nenhuma previsão' }, false],
])('the weather of %s', async (_, resposta, semDados) => {
  const { backend, api } = await preparar();
  // The loop below sends two requests, and both have to meet the prepared answer. Without one, the
  // back-end answers by itself for Natal.
  if (resposta) backend.fail(CLIMAS, resposta, 2);
  const climas = new ClimasDataSource(api);
  for (const consultar of [
    () => climas.consultarPrevisoesDaApi('Natal'),
    () => climas.consultarDicasDaApi('Recife', 'Natal', DataHora.de(2025, 3, 6)),
  ]) {
    if (semDados) expect(await consultar()).toEqual([]);
    else await expect(consultar()).rejects.toMatchObject({ name: 'HttpRequestFailure' });
  }
});

test('the way to the airport begins at home, or at another given place', async () => {
  const { api } = await preparar();
  const calculos = new CalculoDeTrajetoDataSource(api);
  expect(await calculos.buscarCalculoDeTrajeto(501, 5010)).toMatchObject({
    idSegmento: 5010,
    segmentoViagemIda: true,
    antecedencia: 120,
    origem: { placeId: 'lugar-acacias' },
  });
  // The third and fourth arguments replace the defaults seen above: 90 minutes instead of 120, and
  // another starting place.
  expect(await calculos.buscarCalculoDeTrajeto(502, 5020, 90, 'lugar-coqueiral')).toMatchObject({
    antecedencia: 90,
    origem: { placeId: 'lugar-coqueiral' },
  });
  // Where no way can be calculated, the call rejects instead of returning an empty result.
  await expect(calculos.buscarCalculoDeTrajeto(501, 5011)).rejects.toThrow();
});

test('tips for the way come in the given language, and airports by their code', async () => {
  const { api } = await preparar();
  const dicas = await new DicasDoTrajetoDataSource(api).buscarDicasDoTrajeto(5010, 'es_ES');
  expect(dicas.map(({ Idioma, TipoDaMensagem }) => [Idioma, TipoDaMensagem])).toEqual([
    ['es_ES', 'Fixa'],
    ['es_ES', 'Transito'],
    ['es_ES', 'Embarque'],
  ]);
  const aeroportos = new AeroportosDataSource(api);
  expect(await aeroportos.consultarPorCodigo('REC')).toMatchObject({ codigo: 'REC', cidade: 'Recife' });
  await expect(aeroportos.consultarPorCodigo('XXX')).rejects.toThrow();
});

/**
 * Both places have the shape that `consultarEstimativa` takes. Mind its order: the destination
 * comes first, then the origin.
 */
const casa = { endereco: 'Rua das Acácias, 210', latitude: -23.5641, longitude: -46.6894 };
const aeroporto = { endereco: 'Aeroporto Guarulhos', latitude: -23.4356, longitude: -46.4731 };

test('prices are asked for the given ride', async () => {
  const { api } = await preparar();
  const estimativas = new EstimativasDataSource(api);
  const [primeira] = await estimativas.consultarEstimativa(aeroporto, casa);
  expect(primeira).toMatchObject({ provedor: 'uber', categoria: 'UBERX', preco: { moeda: 'BRL' } });
  expect(primeira?.deep_link).toContain('Aeroporto Guarulhos');
  const recife = { endereco: 'Recife', latitude: -8.1196, longitude: -34.9017 };
  // No offers for a ride is a valid answer: the list is empty and nothing is thrown.
  expect(await estimativas.consultarEstimativa(recife, casa)).toEqual([]);
});

test('a refusal of prices is a failure, even with status 200', async () => {
  const { backend, api } = await preparar();
  const estimativas = new EstimativasDataSource(api);
  // The HTTP status can't reveal this refusal. The data source finds entries in `erros`, joins
  // them into the message and throws, keeping the status 200.
  await expect(estimativas.consultarEstimativa(aeroporto, { ...casa, endereco: '' })).rejects.toMatchObject({
    status: 200,
    message: 'Informe a origem e o destino da corrida.',
  });

  backend.fail('GET /api2/go/v1/estimativas', { status: 422, body: { message: 'Fora da área' } });
  // `catch` turns the failure into its text. If the call succeeded, `falha` would be a list of
  // prices and the next check would fail.
  const falha = await estimativas.consultarEstimativa(aeroporto, casa).catch(textoDaFalha);
  expect(falha).toContain('Fora da área');
  // The request carries the home address in its query, but the text of the failure must not repeat
  // it, neither as plain text nor percent-encoded, where á becomes %C3%A1.
  expect(falha).not.toMatch(/Ac(á|%C3%A1)cias/);
});
