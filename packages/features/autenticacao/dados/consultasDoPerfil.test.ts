/*
 * Tests the lookups behind the profile form (banks, countries, approvers, addresses and photos)
 * from the repository or data source down to a test back-end. The searches go to the back-end
 * first and leave their results in an in-memory store, which the tests then query separately, also
 * after the back-end has been closed. Addresses follow a rule of their own: details fetched by
 * place must survive later searches by text. Some tests replace the back-end's answer to see how
 * malformed or sparse data is read.
 */
import { expect, test } from 'vitest';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import {
  AutorizadorDelegadoStore,
  EnderecoStore,
  InstituicaoBancariaStore,
  NacionalidadeStore,
} from '#/core/store/caixas';
import { ArquivoDeImagem } from '#/models/despesas';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { apiDe } from '../testes/apiDe';
import { AutorizadorDelegadoRepository } from './AutorizadorDelegadoRepository';
import { EnderecoDataSource } from './EnderecoDataSource';
import { EnderecoRepository } from './EnderecoRepository';
import { ImagemDePerfilDataSource } from './ImagemDePerfilDataSource';
import { InstituicaoBancariaRepository } from './InstituicaoBancariaRepository';
import { InstituicoesBancariasDataSource } from './InstituicoesBancariasDataSource';
import { NacionalidadeRepository } from './NacionalidadeRepository';
import { PaisesDataSource } from './PaisesDataSource';
import { UsuariosDataSource } from './UsuariosDataSource';

const ENGENHARIA = 41;
const ANA = 7;
const CARLA = 9;
const ENDERECOS = 'GET /api/core.1/googleapi';

/**
 * All repositories of one call share the same store and the same client, which is logged in as
 * Ana. A new call starts with an empty store.
 */
async function preparar() {
  const backend = await backendDeTeste();
  const api = await apiDe('ana', backend);
  const armazem = armazemEmMemoria();
  return {
    backend,
    fotos: new ImagemDePerfilDataSource(api),
    enderecos: new EnderecoRepository(new EnderecoDataSource(api), new EnderecoStore(armazem)),
    bancos: new InstituicaoBancariaRepository(
      new InstituicoesBancariasDataSource(api),
      new InstituicaoBancariaStore(armazem),
    ),
    paises: new NacionalidadeRepository(new PaisesDataSource(api), new NacionalidadeStore(armazem)),
    autorizadores: new AutorizadorDelegadoRepository(
      new UsuariosDataSource(api),
      new AutorizadorDelegadoStore(armazem),
    ),
  };
}
/**
 * Turns a rejection into a value that can be inspected. A request that succeeds gives undefined,
 * so an expectation on the failure's fields doesn't pass by accident.
 */
const falhaDe = (pedido: Promise<unknown>) => pedido.then(() => undefined).catch((erro) => erro);

// A row names a repository from preparar, the text searched for, the one match and the exact query
// sent. Numbers and booleans are expected as texts, because they travel in the URL. Only the
// search for approvers uses the company; the other two receive the same arguments but don't send
// them.
test.each([
  ['bancos', 'Ipê', { id: 61, nome: 'Banco Ipê' }, { descricao: 'Ipê', select: 'id,nome,descricao' }],
  ['paises', 'Chi', { codigo: 'CL', nome: 'Chile' }, { nome: 'Chi', select: 'nome,codigo' }],
  [
    'autorizadores',
    'Carla',
    { id: 9, nome: 'Carla Nogueira' },
    {
      nome: 'Carla',
      estaAusente: 'false',
      estaSuspenso: 'false',
      usuarioEmpresa: 'true',
      autorizador: 'true',
      idempresa: '41',
      $select: 'id,nome',
      $top: '30',
    },
  ],
] as const)('%s: what was found last is found again offline', async (lista, texto, achado, query) => {
  const { backend, [lista]: repositorio } = await preparar();
  // The broad search comes first so that the store would hold several entries if the narrow one
  // after it merely added its result. The length of 1 expected below shows that the last result
  // replaces the earlier ones.
  expect((await repositorio.consultarDaApi('', ENGENHARIA, ANA)).length).toBeGreaterThan(1);
  expect(await repositorio.consultarDaApi(texto, ENGENHARIA, ANA)).toMatchObject([achado]);
  expect(backend.requests.at(-1)?.query).toEqual(query);

  // From here on requests fail. The failed search must neither clear nor change what the narrow
  // search stored.
  await backend.fechar();
  expect(await falhaDe(repositorio.consultarDaApi('', ENGENHARIA, ANA))).toMatchObject({
    package: 'autenticacao',
  });
  // The stored entries are found regardless of case, so 'IPÊ' still matches 'Banco Ipê'.
  expect(await repositorio.consultarDoStorage(texto.toUpperCase())).toMatchObject([achado]);
  expect(await repositorio.consultarDoStorage('')).toHaveLength(1);
  expect(await repositorio.consultarDoStorage('nada disso')).toEqual([]);
});

test('nobody can name themselves to approve in their place', async () => {
  const { autorizadores } = await preparar();
  const ids = async (idUsuario: number) =>
    (await autorizadores.consultarDaApi('', ENGENHARIA, idUsuario)).map(({ id }) => id);
  expect(await ids(ANA)).toContain(CARLA);
  // Comparing with Ana's list shows that Carla is the only one missing from her own, and that the
  // order of the others stays the same.
  expect(await ids(CARLA)).toEqual((await ids(ANA)).filter((id) => id !== CARLA));
});

test('an address is found by its text, and keeps its details through later searches', async () => {
  const { enderecos } = await preparar();
  const [achado] = await enderecos.consultarDaApiPorLocal('acácias');
  // A search by text knows the city, which is taken from the description, but no postal code; that
  // comes with the request by place below.
  expect(achado).toMatchObject({ placeId: 'lugar-acacias', cidade: 'São Paulo', cep: undefined });
  expect(await enderecos.consultarDoStoragePorLocal('ACÁCIAS')).toEqual([achado]);

  const completo = await enderecos.consultarDaApiPorPlaceId('lugar-acacias');
  expect(completo).toMatchObject({ cep: '05429-010', latitude: -23.5641 });
  // Another search by text brings addresses without details. If it overwrote the stored entry, the
  // postal code and coordinates just fetched would be gone.
  await enderecos.consultarDaApiPorLocal('rua');
  expect(await enderecos.consultarDoStoragePorLocal('ACÁCIAS')).toEqual([completo]);
  expect((await enderecos.consultarDoStoragePorLocal('rua')).length).toBeGreaterThan(1);
});

// In the first row the text before '- SP' is 'Rua A, 210 - Centro, São Paulo ', whose last part
// after a comma, trimmed, is the city. The next two rows have no hyphen before the state and fall
// back to ', SP,'. Without a Brazilian state there is no city.
test.each([
  ['Rua A, 210 - Centro, São Paulo - SP, Brasil', 'São Paulo'],
  ['Campinas, SP, Brasil', 'Campinas'],
  ['Rua A, 210, Campinas, SP, Brasil', 'Campinas'],
  ['Lisboa, Portugal', undefined],
])('the city of “%s” is %s', async (description, cidade) => {
  const { backend, enderecos } = await preparar();
  // Only the last entry has both a place and a description. The three before it lack one or both
  // and must be skipped without failing the whole search.
  const predictions = [{ description }, null, { place_id: 'x' }, { place_id: 'a', description }];
  backend.fail(ENDERECOS, { status: 200, body: { predictions } });
  expect(await enderecos.consultarDaApiPorLocal('a')).toMatchObject([{ placeId: 'a', cidade }]);
});

test.each([
  ['null', 'null'],
  ['no predictions', {}],
])('an address search answered by %s finds nothing', async (_, body) => {
  const { backend, enderecos } = await preparar();
  backend.fail(ENDERECOS, { status: 200, body });
  expect(await enderecos.consultarDaApiPorLocal('a')).toEqual([]);
});

test('a photo is sent as a JPEG; removing it twice is no failure', async () => {
  const { backend, fotos } = await preparar();
  const arquivo = new ArquivoDeImagem({ name: 'eu', imagem: Uint8Array.of(1, 2, 3) });
  const foto = await fotos.enviarImagemDePerfil(arquivo);
  // The given name 'eu' has no extension; the one that matches the content type is added on the
  // way.
  expect(foto).toMatchObject({ nome: 'eu.jpeg', contentType: 'image/jpeg' });
  expect(foto.imagem).toContain(backend.endereco);

  await fotos.removerPorId(foto.id);
  // The answer to the first attempt may have been lost.
  await fotos.removerPorId(foto.id);
});
