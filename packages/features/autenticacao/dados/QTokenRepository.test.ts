/*
 * Tests the registration of a device for codes, with the real repository and data source against a
 * test back-end and a store in memory. They check what is sent, that the PIN produces codes which
 * the back-end accepts, that failures neither replace a working PIN nor reveal secrets, and how
 * device identifiers are built.
 */
import { expect, test } from 'vitest';
import { textoDaFalha } from '#/base/falhas';
import { gerarCodigoQToken } from '#/base/qtoken';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { QTokenPinStore } from '#/core/store/caixas';
import { Sessao } from '#/models/sessao';
import { COOKIE_DA_SESSAO } from '../../../../backend/dados/sessoes';
import type { Backend } from '../../../../backend/servidor';
import { backendDeTeste, Cliente } from '../../../../backend/testes/cliente';
import { apiDe } from '../testes/apiDe';
import { AcessoLegadoDataSource } from './AcessoLegadoDataSource';
import { gerarUuidDeTempo } from './gerarUuidDeTempo';
import { QTokenRepository } from './QTokenRepository';

const ROTA = 'POST /travel/Acesso.asmx/registrarQToken';
const semSenha = new Sessao({
  accessToken: '',
  licenciado: 121,
  nomeCurtoLicenciado: 'tamarindo',
  usuario: 'ana',
  idUsuario: 7,
});
/**
 * The same person with a password. The pair covers both ways to say who registers: by login and
 * password, or by the user's number.
 */
const comSenha = semSenha.copyWith({ senha: 'Senha1' });

/**
 * Each test gets its own back-end and an empty store, so no PIN carries over.
 */
async function preparar() {
  const backend = await backendDeTeste();
  const acesso = new AcessoLegadoDataSource(await apiDe('ana', backend));
  return { backend, qtoken: new QTokenRepository(acesso, new QTokenPinStore(armazemEmMemoria())) };
}

test.each([
  ['with', comSenha, { idUsuario: null, userLogin: 'ana', userPwd: 'Senha1' }],
  ['without', semSenha, { idUsuario: 7, userLogin: null, userPwd: null }],
])('a device registers %s a password; the back-end takes its codes', async (_, sessao, quem) => {
  const { backend, qtoken } = await preparar();
  expect(await qtoken.lerPin()).toBeUndefined();
  const pin = await qtoken.registrarQToken(sessao);
  expect(await qtoken.lerPin()).toBe(pin);

  const { body, headers } = backend.requests.at(-1) ?? {};
  expect(body).toEqual({ company: 'tamarindo', ...quem, idMobile: expect.any(String), idType: 2 });
  // The confirmation comes from a separate client, which joins the same session by using the token
  // of the registration as its cookie.
  const cookie = `${COOKIE_DA_SESSAO}=${headers?.['securitytoken']}`;
  const confirmacao = { codigos: [gerarCodigoQToken(pin)] };
  const pagina = new Cliente(backend);
  const { json } = await pagina.enviar('POST', '/travel/Acesso.asmx/confirmarQToken', confirmacao, {
    cookie,
  });
  expect(json).toBe(true);
});

test.each([
  ['a refusal', { status: 400, body: { message: 'Usuário ou senha inválidos.' } }],
  ['no PIN', { status: 200, body: { d: '{}' } }],
  ['half a PIN', { status: 200, body: { d: '{"PIN":"q83vEjRW"}' } }],
  ['an error page', { status: 200, body: '<html>' }],
])('a registration that ends in %s keeps the former PIN', async (_, resposta) => {
  const { backend, qtoken } = await preparar();
  const pin = await qtoken.registrarQToken(comSenha);
  // The failure is set up only after a first registration has succeeded, so there is a former PIN
  // to lose.
  backend.fail(ROTA, resposta);
  await expect(qtoken.registrarQToken(comSenha)).rejects.toMatchObject({ acao: 'registrarQToken' });
  expect(await qtoken.lerPin()).toBe(pin);
});

// One secret travels in the request and the other in the answer. The report may name the field
// that held it, such as userPwd, but must not contain its value.
test.each([
  ['the password', (backend: Backend) => backend.dropAfterStoring(ROTA), 'userPwd', 'Senha1'],
  [
    'the PIN',
    (backend: Backend) => backend.fail(ROTA, { status: 500, body: { d: '{"PIN":"q83vEjRW"}' } }),
    '{d}',
    'q83vEjRW',
  ],
])('a failed registration is reported without %s', async (_, falhar, nome, segredo) => {
  const { backend, qtoken } = await preparar();
  falhar(backend);
  const falha = await qtoken.registrarQToken(comSenha).catch((erro) => erro);
  // Joins the failure's text with the context of its cause, so that a secret in either is noticed.
  const relato = textoDaFalha(falha) + falha.cause.context;
  expect(relato).toContain(nome);
  expect(relato).not.toContain(segredo);
});

test('identifiers of devices contain their time, and are never the same', () => {
  const instante = Date.parse('2022-02-22T19:22:22Z');
  const uuid = gerarUuidDeTempo(instante);
  // The instant fixes the first three groups, where the leading 1 of "11ec" marks a time-based
  // UUID. The odd second digit of the last group sets the multicast bit, which no real network
  // card's address has. Two calls for one instant must therefore differ in the last two groups.
  expect(uuid).toMatch(/^c232ab00-9414-11ec-[89ab][\da-f]{3}-[\da-f][13579bdf][\da-f]{10}$/);
  expect(gerarUuidDeTempo(instante)).not.toBe(uuid);
});
