/*
 * Exercises the three data sources against a test back-end, from building the request to reading
 * the answer. Before each test a new back-end is started and a real login to the engine gives the
 * session for a ready-made query, which tests vary by spreading it. Most tests use the back-end's
 * own flights; those about odd answers replace the response to the search. A recurring concern is
 * that a failure must not look like an empty result.
 */
import { beforeEach, expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { textoDaFalha } from '#/base/falhas';
import { apiDe } from '#/features/autenticacao/testes/apiDe';
import { descricaoDoAeroporto, type UsuarioDoSistemaDeReserva } from '#/models/disponibilidade';
import { backendDeTeste } from '../../../../../backend/testes/cliente';
import { AeroportosDisponibilidadeDataSource } from './AeroportosDisponibilidadeDataSource';
import { DadosDisponibilidadeReservarDataSource } from './DadosDisponibilidadeReservarDataSource';
import { DisponibilidadeDataSource } from './DisponibilidadeDataSource';

/**
 * Method and path of the search, the key under which `backend.fail` replaces the answer.
 */
const CONSULTA = 'POST /1.21/ReservaAereo.asmx';
const dataIda = DataHora.de(2030, 12, 31);

/**
 * These are assigned anew before each test, so no test sees the requests or replaced answers of
 * another.
 */
let backend: Awaited<ReturnType<typeof backendDeTeste>>;
let motor: DisponibilidadeDataSource;
let recusado: UsuarioDoSistemaDeReserva;
let aceito: UsuarioDoSistemaDeReserva;
let consulta: Parameters<DisponibilidadeDataSource['consultarTrechos']>[0];

beforeEach(async () => {
  backend = await backendDeTeste();
  const api = await apiDe('ana', backend);
  motor = new DisponibilidadeDataSource(api);
  const dados = await new DadosDisponibilidadeReservarDataSource(api).consultar();
  // The order matters: the test back-end lists a user whom the engine refuses before one it
  // accepts. The cast is needed because the list's type doesn't promise two entries.
  [recusado, aceito] = dados.serviceUsers as [UsuarioDoSistemaDeReserva, UsuarioDoSistemaDeReserva];
  const [{ codBKO } = { codBKO: '' }] = dados.codigosBKOEmpresa;
  // The search needs a session the engine knows; a made-up one such as "x" is refused, as a test
  // below shows.
  const sessionId = await motor.autenticar(aceito);
  consulta = { sessionId, idUsuario: 7, codBKO, origem: 'GRU', destino: 'REC', dataIda };
});

/**
 * Turns a rejection into a value to inspect. If the request unexpectedly succeeds the result is
 * undefined, which fails the matchers, so a missing failure can't pass unnoticed.
 */
const falhaDe = (pedido: Promise<unknown>) => pedido.then(() => undefined).catch((erro) => erro);

test('airports are found by what is typed', async () => {
  const aeroportos = new AeroportosDisponibilidadeDataSource(await apiDe('ana', backend));
  expect((await aeroportos.buscarAeroportos('gru')).map(descricaoDoAeroporto)).toEqual([
    'GRU: São Paulo, Guarulhos, SAO, SP (BR)',
  ]);
  expect(await aeroportos.buscarAeroportos('xyz')).toEqual([]);
});

test('a one-way search finds the trips of that day', async () => {
  const trechos = await motor.consultarTrechos(consulta);
  expect(trechos).toHaveLength(1);
  expect(trechos[0]).toMatchObject({ roundTrip: false, menorTarifa: 412.9, maiorTarifa: 1310 });
  expect(trechos[0]?.viagens).toHaveLength(5);
  // The third trip has a connection, so its two flights must stay in order: the first lands in
  // CNF, where the second departs.
  expect(trechos[0]?.viagens[2]?.voos).toMatchObject([
    { codOrigem: 'GRU', origem: 'São Paulo', codDestino: 'CNF', conexao: true, numeroVoo: 4018 },
    { codOrigem: 'CNF', codDestino: 'REC', dataSaida: DataHora.de(2030, 12, 31, 14, 10), duracao: 165 },
  ]);
  // A route without flights is a valid answer and gives an empty list, unlike the failures tested
  // further down.
  expect(await motor.consultarTrechos({ ...consulta, destino: 'LIS' })).toEqual([]);
});

test('a round trip also asks for the way back', async () => {
  const trechos = await motor.consultarTrechos({ ...consulta, dataVolta: DataHora.de(2031, 1, 4) });
  // Each row holds the trip type, the number of trips and the day of the first departure. Day 31
  // belongs to the way there and day 4 to the way back, which shows that each request used its own
  // date.
  expect(
    trechos.map(({ roundTrip, viagens }) => [roundTrip, viagens.length, viagens[0]?.voos[0]?.dataSaida.dia]),
  ).toEqual([
    [true, 5, 31],
    [true, 4, 4],
  ]);
});

test('the engine gets its elements in the right order, and each day with the present hour', async () => {
  // The hour is read before and after the call, because it may change in between. At the turn from
  // 13 to 14 the pattern becomes "13|14" and accepts either.
  const antes = DataHora.agora().hora;
  await motor.consultarTrechos(consulta);
  const enviado = backend.requests.at(-1);
  expect(enviado?.headers['content-type']).toBe('text/xml');
  const hora = [antes, DataHora.agora().hora].map((cada) => String(cada).padStart(2, '0')).join('|');
  // Line breaks and their indentation are removed first, so only the elements count. The anchors
  // at both ends make the pattern cover the whole envelope: an element that is added, missing or
  // moved breaks the match.
  expect(enviado?.text.replace(/\s*\n\s*/g, '')).toMatch(
    new RegExp(
      '^<soap:Envelope xmlns:soap="http://www.w3.org/2003/05/soap-envelope" xmlns:res="[^"]+"><soap:Header/>' +
        '<soap:Body><res:Consultar><res:Request><res:SessionID>[^<]+</res:SessionID>' +
        '<res:Passageiros><res:ID>7</res:ID></res:Passageiros><res:CodBKOEmpresa>TAMENG</res:CodBKOEmpresa>' +
        '<res:CodBKOEmpresaFaturada>TAMENG</res:CodBKOEmpresaFaturada><res:IDUsuario>7</res:IDUsuario>' +
        `<res:Solicitacoes><res:Solicitacao><res:Data>2030-12-31T(${hora}):00:00.000</res:Data>` +
        '<res:CodigoIataOrigem>GRU</res:CodigoIataOrigem><res:CodigoIataDestino>REC</res:CodigoIataDestino>' +
        '<FaixaDeHorario>12</FaixaDeHorario></res:Solicitacao></res:Solicitacoes>' +
        '<res:TipoDeVoo>0</res:TipoDeVoo><res:TipoDeBusca>0</res:TipoDeBusca>' +
        '</res:Request></res:Consultar></soap:Body></soap:Envelope>$',
    ),
  );
});

test('a refusal by the engine is a failure with its words', async () => {
  // The status is 200 here, so the refusal can only be recognised from the error elements in the
  // body. The message has the words alone, while `body` puts the code before them.
  expect(await falhaDe(motor.autenticar(recusado))).toMatchObject({
    name: 'HttpStatusException',
    message: 'Usuário ou senha inválidos',
    status: 200,
    body: '10: Usuário ou senha inválidos',
  });
  expect(await falhaDe(motor.consultarTrechos({ ...consulta, sessionId: 'x' }))).toMatchObject({
    message: 'Sessão inválida',
  });
});

/**
 * Wraps a result in the least envelope the reader needs. Passing an empty text gives a response
 * element without a result.
 */
const resposta = (resultado: string) =>
  `<soap:Envelope xmlns:soap="x"><soap:Body><ConsultarResponse>${resultado}</ConsultarResponse></soap:Body></soap:Envelope>`;
const erro = (codigo: string, mensagem: string) =>
  `<Erro><CodErro>${codigo}</CodErro><Mensagem>${mensagem}</Mensagem></Erro>`;

// The rows cover refusals in the body, missing results and HTTP errors. Decimal and hexadecimal
// entities must both decode to "ã", and the code "007" must keep its zeros, so it can't be read as
// a number. In the row with status 500 the engine's own words must win over the status. Cutting 9
// characters removes "Envelope>" and leaves a closing tag unfinished.
test.each([
  [
    'two refusals beside data',
    200,
    resposta(
      `<ConsultarResult><Trechos/><Erros>${erro('007', 'N&#227;o &amp; n&#xE3;o')}${erro('8', 'B')}</Erros></ConsultarResult>`,
    ),
    { message: 'Não & não, B', body: '007: Não & não\n8: B' },
  ],
  [
    'a refusal with a status of its own',
    500,
    resposta(`<ConsultarResult><Erros>${erro('9', 'Fora do ar')}</Erros></ConsultarResult>`),
    { message: 'Fora do ar', status: 500 },
  ],
  ['an answer without a result', 200, resposta(''), { message: 'Resposta sem ConsultarResult' }],
  ['half an answer', 200, resposta('').slice(0, -9), { message: 'Resposta sem ConsultarResult' }],
  [
    'an error page',
    502,
    '<html>Erro<br></html>',
    { rootException: { message: 'Resposta 502 sem mensagem' } },
  ],
  ['a refusal of the back-end', 403, { message: 'Não pode' }, { rootException: { status: 403 } }],
])('%s never counts as "no flights"', async (_, status, body, falha) => {
  // The login in `beforeEach` has already succeeded by now, so only the search meets the replaced
  // answer.
  backend.fail(CONSULTA, { status, body });
  expect(await falhaDe(motor.consultarTrechos(consulta))).toMatchObject(falha);
});

test('if a fare can’t be read, the others still are; if nothing can be read, the search has failed', async () => {
  const trecho = (menorTarifa: string, tarifas: string) =>
    `<Trecho RoundTrip="false"><MenorTarifa>${menorTarifa}</MenorTarifa><MaiorTarifa>9</MaiorTarifa>` +
    `<Viagens><Viagem><Tarifas>${tarifas}</Tarifas></Viagem></Viagens></Trecho>`;
  const tarifa = (valor: string) =>
    `<Tarifa DescricaoTarifa="Light" Moeda="BRL" Classe="Y" Bagagem="0">${valor}</Tarifa>`;
  // Each call replaces the search's answer with the given legs and then searches, so the calls
  // must be awaited one after the other.
  const responder = (...trechos: readonly string[]) => {
    const body = resposta(`<ConsultarResult><Trechos>${trechos.join('')}</Trechos></ConsultarResult>`);
    backend.fail(CONSULTA, { status: 200, body });
    return motor.consultarTrechos(consulta);
  };
  const trechos = await responder(trecho('5', tarifa('x') + tarifa('5')), trecho('x', ''));
  // The first leg loses the fare "x" and keeps "5"; the second is dropped because its lowest fare
  // is unreadable. That leaves one leg with one trip and one fare: [[1]].
  expect(trechos.map(({ viagens }) => viagens.map(({ tarifas }) => tarifas.length))).toEqual([[1]]);
  expect(await falhaDe(responder(trecho('x', '')))).toBeInstanceOf(Error);
  // Here the leg itself is readable and a trip did arrive, but its only fare is not. Returning it
  // would show people an empty list, so the search has to fail.
  expect(await falhaDe(responder(trecho('5', tarifa('x'))))).toBeInstanceOf(Error);
});

test('no report of a failure contains the engine’s passwords or sessions', async () => {
  // With the back-end closed both requests fail, and their failures carry the request that was
  // sent. The user and the session were obtained in `beforeEach`, before this.
  await backend.fechar();
  const falhas = [await falhaDe(motor.autenticar(aceito)), await falhaDe(motor.consultarTrechos(consulta))];
  const relatos = falhas.map((falha) => `${textoDaFalha(falha)} ${falha.context}`);
  // The tag stays and only its content is masked, so a report still shows which element was sent.
  expect(relatos[0]).toContain('<res:Senha>***</res:Senha>');
  expect(relatos[1]).toContain('<res:SessionID>***</res:SessionID>');
});
