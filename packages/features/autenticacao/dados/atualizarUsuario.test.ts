/*
 * Checks what a profile change puts into the PATCH request, against a test back-end and with Ana's
 * profile as the starting point. Each test first reads Ana through the data source, derives a new
 * state with copyWith, and then either sends both states and inspects the last recorded request,
 * or calls mudancasDoUsuario directly. Together they pin down that id and login are sent even if
 * nothing changed, that the home address travels as one unit, and how an empty phone is written.
 */
import { expect, test } from 'vitest';
import {
  AutorizadorDelegado,
  ContaBancaria,
  Endereco,
  ImagemDePerfil,
  Nacionalidade,
  Telefone,
  type Usuario,
} from '#/models/usuarios';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { apiDe } from '../testes/apiDe';
import { mudancasDoUsuario } from './mudancasDoUsuario';
import { SenhaInseguraException, UsuarioDataSource } from './UsuarioDataSource';

const ANA = 7;

/**
 * Every test gets its own back-end, so a stored change or a prepared answer in one test can't
 * affect another.
 */
async function preparar() {
  const backend = await backendDeTeste();
  const usuarios = new UsuarioDataSource(await apiDe('ana', backend));
  return { backend, usuarios, ana: await usuarios.consultar(ANA) };
}

const conta = {
  id: 62,
  tipo: 'ContaPoupanca',
  agencia: '0007',
  banco: 'Banco Sabiá',
  conta: '123-4',
} as const;
const foto = {
  id: 308,
  nome: 'eu.jpeg',
  dataCriacao: '',
  imagem: 'https://a.example/',
  contentType: 'image/jpeg',
};
const celular = { codPais: '55', codArea: '21', numero: '988887777' };

// Each row holds the change made to Ana and the keys expected in the request besides id and login.
// Models such as Telefone must arrive as plain JSON objects.
test.each<[string, Partial<Usuario>, object]>([
  ['nothing', {}, {}],
  ['a text', { email: 'ana@x.example' }, { email: 'ana@x.example' }],
  ['the login', { login: 'ana.moreira' }, { login: 'ana.moreira' }],
  ['a phone', { celular: new Telefone(celular) }, { celular }],
  [
    'the nationality',
    { nacionalidade: new Nacionalidade({ codigo: 'CL', nome: 'Chile' }) },
    { nacionalidade: { codigo: 'CL', nome: 'Chile' } },
  ],
  ['the bank account', { contaBancaria: new ContaBancaria(conta) }, { contaBancaria: conta }],
  ['the photo', { imagemPerfil: new ImagemDePerfil(foto) }, { imagemPerfil: foto }],
  [
    'the delegation, which ends',
    { autorizadorDelegado: new AutorizadorDelegado({ id: -1, nome: '' }), vigenciaDaAutorizacaoDelegada: '' },
    { autorizadorDelegado: { id: -1, nome: '' }, vigenciaDaAutorizacaoDelegada: '' },
  ],
])('only the changes of a profile are sent: %s', async (_, mudanca, enviado) => {
  const { backend, usuarios, ana } = await preparar();
  const agora = ana.copyWith(mudanca);
  await usuarios.atualizarUsuario(ana, agora);
  // The row is spread last so that it can replace the default login: in the row 'the login', 'ana'
  // gives way to 'ana.moreira'.
  expect(backend.requests.at(-1)?.body).toEqual({ id: ANA, login: 'ana', ...enviado });
});

test('a changed home address is sent as a whole, and a changed role with all the others; all of it is stored', async () => {
  const { backend, usuarios, ana } = await preparar();
  const { enderecoResidencia: casa, expense } = ana;
  if (!casa || !expense) throw new Error('Ana has both');
  const agora = ana.copyWith({
    enderecoResidencia: casa.copyWith({ rua: 'Rua dos Ipês' }),
    expense: expense.copyWith({ recebeSolicitacaoPagamento: false }),
  });
  await usuarios.atualizarUsuario(ana, agora);
  // Only the street differs, yet place and latitude must be there too, since one changed part of
  // the address marks all keys ending in Residencia as changed. The role is a single key, so its
  // whole object is sent.
  expect(backend.requests.at(-1)?.body).toMatchObject({
    ruaResidencia: 'Rua dos Ipês',
    placeIdResidencia: casa.placeId,
    latitudeResidencia: casa.latitude,
    expense: { ...expense.toJson(), recebeSolicitacaoPagamento: false },
  });
  expect(await usuarios.consultar(ANA)).toEqual(agora);
});

test('parts of a person’s data that can’t be read neither prevent a login nor get lost by a change', async () => {
  const { backend, usuarios, ana: antes } = await preparar();
  const conta = { id: 1, tipo: 'ContaPix', agencia: '1', banco: 'Ipê', conta: '2' };
  const estranhos = { contaBancaria: conta, telefone: '', validadePassaporte: '' };
  // With status 200, fail doesn't simulate an error but replaces the answer with a profile whose
  // bank account, phone and passport date can't be read.
  backend.fail('GET /api/core.1/usuarios/*', { status: 200, body: { ...antes.toJson(), ...estranhos } });
  const ana = await usuarios.consultar(ANA);
  expect(ana).toMatchObject({ login: 'ana', contaBancaria: undefined, telefone: undefined });
  // Unreadable parts are undefined both before and after the change, so they count as equal and
  // stay out of the request. Sending them as empty would overwrite what the back-end has.
  expect(mudancasDoUsuario(ana, ana.copyWith({ cargo: 'Gerente' }))).toEqual({
    id: ANA,
    login: 'ana',
    cargo: 'Gerente',
  });
});

test('an address with few known details is sent with only those', async () => {
  const { backend, usuarios, ana } = await preparar();
  const enderecoResidencia = new Endereco({
    enderecoCompleto: 'Rua A, Recife',
    placeId: 'a',
    cidade: 'Recife',
  });
  await usuarios.atualizarUsuario(ana, ana.copyWith({ enderecoResidencia }));
  // Nothing of Ana's former address, such as her street, may be mixed in: the new address replaces
  // the old one instead of being merged with it.
  expect(backend.requests.at(-1)?.body).toEqual({
    id: ANA,
    login: 'ana',
    enderecoCompletoResidencia: 'Rua A, Recife',
    placeIdResidencia: 'a',
    cidadeResidencia: 'Recife',
  });
});

test('an empty phone is always sent as an object without keys, unless it has just been emptied', async () => {
  const { ana } = await preparar();
  const semCelular = ana.copyWith({ celular: new Telefone({}) });
  const quem = { id: ANA, login: 'ana' };
  // Here the phone is empty before and after, so it isn't a change and is added as {}. Below it
  // has just lost its number, so it counts as a change and keeps its three keys with empty texts.
  expect(mudancasDoUsuario(semCelular, semCelular)).toEqual({ ...quem, celular: {} });
  const celular = { codPais: '', codArea: '', numero: '' };
  expect(mudancasDoUsuario(ana, semCelular)).toEqual({ ...quem, celular });
});

test('the back-end may refuse a profile because of its password', async () => {
  const { backend, usuarios, ana } = await preparar();
  const message =
    'A senha definida não é segura. Utilize pelo menos 6 caracteres, combinando números, letras maiúsculas e minúsculas.';
  backend.fail('PATCH /api/core.1/usuarios/*', { status: 400, body: { message } });
  // Passing the same state twice still sends a request, with at least id and login, so the refusal
  // can be provoked without any change.
  await expect(usuarios.atualizarUsuario(ana, ana)).rejects.toThrow(SenhaInseguraException);
});
