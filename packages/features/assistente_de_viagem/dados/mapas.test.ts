/*
 * Runs the directions and place-suggestion data sources against a local test back-end and checks
 * what they send, what they return and how they fail. Each test calls `preparar` for its own
 * back-end, a client signed in as one test user and settings whose map key is a recognisable text.
 * `backend.requests` records what arrived, and `backend.fail` replaces the answer for a route. The
 * tests hold both services to one rule: a refusal is an error even if it arrives with HTTP status
 * 200.
 */
import { expect, test } from 'vitest';
import { textoDaFalha } from '#/base/falhas';
import { apiDe } from '#/features/autenticacao/testes/apiDe';
import { montarAjustes } from '#/platform/montarAjustes';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { DirectionsDataSource } from './DirectionsDataSource';
import { PlacesAutocompleteDataSource } from './PlacesAutocompleteDataSource';

const CASA = 'Rua das Acácias, 210 - Pinheiros, São Paulo - SP, Brasil';
const AEROPORTO = 'Aeroporto Guarulhos - São Paulo - SP';

async function preparar() {
  const backend = await backendDeTeste();
  const api = await apiDe('ana', backend);
  const ajustes = montarAjustes(backend.endereco, 'chave-dos-mapas');
  return {
    backend,
    rotas: new DirectionsDataSource(api, ajustes),
    lugares: new PlacesAutocompleteDataSource(api, ajustes),
  };
}

test('the map services get their key, and never the session’s token', async () => {
  const { backend, rotas, lugares } = await preparar();
  // Preparing the signed-in client may already have sent requests. Emptying the record leaves just
  // the two map requests for the exact comparison below.
  backend.requests.length = 0;
  // The destination comes first and the origin second, so `start_location` belongs to `CASA` and
  // `end_location` to `AEROPORTO`.
  expect(await rotas.consultarDirecoes(AEROPORTO, CASA)).toMatchObject({
    start_location: { latitude: -23.5641, longitude: -46.6894 },
    end_location: { latitude: -23.4356, longitude: -46.4731 },
    distance: { text: expect.stringMatching(/^\d+,\d km$/) },
  });
  expect(await lugares.consultarPrevisoes('acácias')).toMatchObject([{ description: CASA }]);

  // The whole query is compared, so an additional parameter with a value would fail the test as
  // well as a missing one.
  expect(backend.requests.map(({ query }) => query)).toEqual([
    { destination: AEROPORTO, origin: CASA, language: 'pt_BR', key: 'chave-dos-mapas' },
    { input: 'acácias', types: 'geocode', language: 'pt_BR', key: 'chave-dos-mapas' },
  ]);
  for (const { headers } of backend.requests) {
    expect(headers['host']).toMatch(/^127\.0\.0\.1:/);
    expect(headers).not.toHaveProperty('securitytoken');
  }
});

test('for a text that isn’t an address there are neither suggestions nor a way', async () => {
  const { backend, rotas, lugares } = await preparar();
  expect(await lugares.consultarPrevisoes('xyz')).toEqual([]);
  // Without a way there is no position to return, so this call has to reject, while the
  // suggestions can simply be an empty list.
  await expect(rotas.consultarDirecoes('xyz', CASA)).rejects.toThrow();
  // Both places are known, but no way leads from one to the other.
  backend.fail('GET /maps/api/directions/json', { status: 200, body: { routes: [] } });
  await expect(rotas.consultarDirecoes(AEROPORTO, CASA)).rejects.toThrow();
});

test('a refused key is a failure, not an empty answer', async () => {
  const { backend, rotas, lugares } = await preparar();
  // The empty lists matter: a data source that looked at them alone would report "nothing found"
  // and hide the refusal.
  const recusa = {
    status: 'REQUEST_DENIED',
    error_message: 'The key is invalid.',
    routes: [],
    predictions: [],
  };
  backend.fail('GET /maps/api/*/json', { status: 200, body: recusa });
  backend.fail('GET /maps/api/place/*/json', { status: 200, body: recusa });
  const recusada = { message: 'REQUEST_DENIED: The key is invalid.' };
  await expect(rotas.consultarDirecoes(AEROPORTO, CASA)).rejects.toMatchObject(recusada);
  await expect(lugares.consultarPrevisoes('acácias')).rejects.toMatchObject(recusada);
});

test('reports of failures contain neither the key nor the addresses', async () => {
  const { backend, rotas } = await preparar();
  // Turns the rejection into its report text, so the four reports can be collected and searched
  // together.
  const falhar = () => rotas.consultarDirecoes(AEROPORTO, CASA).catch(textoDaFalha);
  const rota = 'GET /maps/api/directions/json';
  // The three answers are used up in this order, one per call: an HTTP error, a refusal inside a
  // successful answer, and a body that isn't JSON.
  backend.fail(rota, { status: 403, body: { message: 'Sem acesso' } });
  backend.fail(rota, { status: 200, body: { status: 'OVER_QUERY_LIMIT', routes: [] } });
  backend.fail(rota, { status: 200, body: '<html>' });
  const falhas = [await falhar(), await falhar(), await falhar()];
  // With the server closed, the fourth call fails in the connection itself, where an error text
  // could easily quote the requested URL with its key and addresses.
  await backend.fechar();
  falhas.push(await falhar());

  expect(falhas[0]).toContain('Sem acesso');
  expect(falhas[1]).toContain('OVER_QUERY_LIMIT');
  expect(falhas.join()).not.toMatch(/chave-dos-mapas|Guarulhos|Pinheiros/);
});
