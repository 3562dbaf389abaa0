/*
 * Checks how users are read from the back-end, sent back and stored, including defaults, refusals
 * and what their text form reveals. One full fixture, `ana`, feeds nearly all the tests, which
 * override single keys of it. `minima`, cut from the same object, shows what happens when the rest
 * is absent. The narrower views of a user, `UsuarioLogado` and `UsuarioExpense`, are read from the
 * same data.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { Endereco, Usuario, UsuarioExpense, UsuarioLogado } from './usuarios';

/**
 * The home address lies flat among the user's own keys, each ending in `Residencia`. Reading
 * gathers these ten into one `enderecoResidencia`, and sending spreads them out again.
 */
const residencia = {
  enderecoCompletoResidencia: 'Rua das Figueiras, 120 - Jardim, Santo André - SP, 09080-300',
  placeIdResidencia: 'figueiras-120',
  ruaResidencia: 'Rua das Figueiras',
  bairroResidencia: 'Jardim',
  cidadeResidencia: 'Santo André',
  estadoResidencia: 'SP',
  paisResidencia: 'Brasil',
  cepResidencia: '09080-300',
  latitudeResidencia: -23.65,
  longitudeResidencia: -46.53,
};

/** Every key that the back-end knows. */
const ana = {
  id: 7,
  nome: 'Ana Duarte',
  login: 'ana',
  primeiroNome: 'Ana',
  sobrenome: 'Duarte',
  email: 'ana@tamarindo.example',
  travel: { classeUsuario: 6, tipoUsuario: 'Solicitante', servicos: ['Aereo', 'Hotel'] },
  usuarioAgencia: false,
  cargo: 'Engenheira',
  rg: '12.345.678-9',
  cpf: '123.456.789-09',
  matricula: '0042',
  passaporte: 'FX123456',
  validadePassaporte: '2031-03-05T00:00:00.000',
  dataNascimento: '1988-10-02T00:00:00.000',
  idioma: 'en-GB',
  perfilAcesso: { id: 1, nome: 'Gestores', permissoes: [{ id: 1, recurso: 'go', tipo: 'Escrita' }] },
  expense: {
    financeiro: true,
    recebeConfirmacaoAutorizacao: true,
    recebeSolicitacaoAutorizacao: false,
    recebeSolicitacaoPagamento: true,
    solicitaAdiantamentos: true,
    solicitante: false,
    favorecido: true,
    autorizador: true,
  },
  empresa: {
    id: 12,
    nome: 'Tamarindo Serviços',
    razaoSocial: 'Tamarindo Serviços Ltda.',
    parametros: {},
    perfilAcessoDefault: null,
    grupo: null,
    perfilPolitica: null,
  },
  imagemPerfil: {
    id: 3,
    nome: 'ana.jpg',
    dataCriacao: '2024-01-10T09:00:00.000',
    imagem: 'https://back-end.example/imagem?',
    contentType: 'image/jpeg',
  },
  nacionalidade: { codigo: 'BR', nome: 'Brasil' },
  grupos: [{ id: 5, nome: 'Controladoria', controlaPlano: true, desbloqueiaPoliticas: null }],
  senhaExpirada: false,
  contaBancaria: { id: 1, tipo: 'ContaPoupanca', agencia: '0001', banco: 'Banco Ipê', conta: '123-4' },
  autorizadorDelegado: { id: 8, nome: 'Bruno Leal' },
  inicioVigenciaDaAutorizacaoDelegada: '2024-05-01T00:00:00.000',
  vigenciaDaAutorizacaoDelegada: '2024-05-31T00:00:00.000',
  telefone: { codPais: '55', codArea: '11', numero: '40028922' },
  celular: { codPais: '55', codArea: '11', numero: '940028922' },
  excluiPlano: true,
  registraDespesa: true,
  criaPlano: true,
  perfilPolitica: { id: 9, nome: 'Padrão' },
  ...residencia,
};

/** What no user is without. */
const { id, nome, login, primeiroNome, sobrenome, email, travel } = ana;
/**
 * Taken from `ana`, so that the two can't drift apart. A field that becomes mandatory has to be
 * added here.
 */
const minima = { id, nome, login, primeiroNome, sobrenome, email, travel };

test('a user goes back to the back-end exactly as they came', () => {
  const usuaria = Usuario.fromJson(ana);
  // `toEqual` tells null from a missing key, so the nulls inside `ana` must be written out as
  // well.
  expect(usuaria.toJson()).toEqual(ana);
  expect(usuaria.enderecoResidencia).toMatchObject({
    cidade: 'Santo André',
    cep: '09080-300',
    latitude: -23.65,
  });
  // `DataHora.de` counts months from 1: the 3 is March.
  expect(usuaria.validadePassaporte).toEqual(DataHora.de(2031, 3, 5));
});

test('a user comes out of the store as they went in', () => {
  // The full user tests each conversion, the minimal one the fields that are left undefined or at
  // their default.
  for (const json of [ana, minima]) {
    const usuaria = Usuario.fromJson(json);
    expect(Usuario.fromMap(usuaria.toMap()).igualA(usuaria)).toBe(true);
  }
  // `toMap` goes one level deep: the account is still a record here, with its type as text. Only
  // the account's own map, below, turns the type into its place, 2.
  expect(Usuario.fromJson(ana).toMap()).toMatchObject({
    contaBancaria: { tipo: 'ContaPoupanca' },
    enderecoResidencia: { rua: 'Rua das Figueiras' },
  });
  expect(Usuario.fromJson(ana).contaBancaria?.toMap()['tipo']).toBe(2);
});

test('what the back-end leaves out has its default', () => {
  const usuaria = Usuario.fromJson({
    ...minima,
    travel: { ...travel, servicos: null },
    dataNascimento: '0001-01-01T00:00:00',
    idioma: null,
    empresa: {},
    contaBancaria: {},
  });
  // The date of birth is kept as text, and a date in year 1 means that there is none, hence ''. A
  // null list of services becomes an empty one.
  expect(usuaria).toMatchObject({
    travel: { servicos: [] },
    usuarioAgencia: false,
    cpf: '',
    dataNascimento: '',
    idioma: 'pt-BR',
    grupos: [],
    registraDespesa: false,
    criaPlano: false,
  });
  // An empty object counts as no record. The address is undefined because `minima` has none of its
  // keys.
  expect([usuaria.empresa, usuaria.contaBancaria, usuaria.enderecoResidencia]).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
});

test('a home address without its place on the map is none', () => {
  // Without the place id the whole address is dropped, even though the other nine values are
  // there.
  const json = Usuario.fromJson({ ...ana, placeIdResidencia: null }).toJson();
  // The keys still go out, as nulls. The 10 is the number of keys in `residencia` and must change
  // with it.
  expect(Object.keys(residencia).map((chave) => json[chave])).toEqual(Array(10).fill(null));
});

// `travel` itself is required, although its services may be null. The account type must match in
// letter case, unlike a trip's kind of service. A coordinate sent as text isn't converted, and the
// error names the path in the model, not the JSON key.
test.each([
  [{ login: undefined }, 'login'],
  [{ travel: null }, 'travel'],
  [{ contaBancaria: { ...ana.contaBancaria, tipo: 'contapoupanca' } }, 'não é um tipo de conta bancária'],
  [{ latitudeResidencia: '-23.65' }, 'enderecoResidencia.latitude'],
])('%j is refused', (mudanca, mensagem) => {
  expect(() => Usuario.fromJson({ ...ana, ...mudanca })).toThrow(mensagem);
});

test('the summary of who is logged in is read from the whole user', () => {
  // The summary reads what `Usuario` writes, so the two classes must agree on their JSON keys.
  // Here the address line stays a flat field.
  const resumo = UsuarioLogado.fromJson(Usuario.fromJson(ana).toJson());
  expect(resumo).toMatchObject({
    id: 7,
    idioma: 'en-GB',
    empresa: { nome: 'Tamarindo Serviços' },
    perfilAcesso: { permissoes: [{ recurso: 'go' }] },
    enderecoCompletoResidencia: residencia.enderecoCompletoResidencia,
  });
});

test('the expense module reads its roles inside "expense" and is sent only who it is', () => {
  const usuaria = UsuarioExpense.fromJson(ana);
  // The roles are renamed on the way: `expense.solicitante` becomes `isSolicitante`, while
  // `solicitaAdiantamentos` keeps its name.
  expect(usuaria).toMatchObject({
    isFinanceiro: true,
    isSolicitante: false,
    solicitaAdiantamentos: true,
    imagemPerfil: { id: 3 },
    grupos: [{ nome: 'Controladoria' }],
    perfilPolitica: { nome: 'Padrão' },
  });
  // The comparison is of the whole object, so a role or group that slipped into what is sent would
  // fail here.
  expect(usuaria.toJson()).toEqual({ id: 7, nome: 'Ana Duarte', usuarioAgencia: false });
  expect(UsuarioExpense.fromMap(usuaria.toMap()).igualA(usuaria)).toBe(true);
  // A null `expense` leaves the roles false instead of failing the reading.
  expect(UsuarioExpense.fromJson({ id: 1, nome: 'Bia', expense: null })).toMatchObject({
    primeiroNome: '',
    isFinanceiro: false,
    isSolicitante: false,
  });
});

test('an address of the search has capitalised keys', () => {
  // The search's keys differ by more than a capital: `EnderecoCompletoFormatado` is read as
  // `enderecoCompleto` and `Place_id` as `placeId`.
  const endereco = Endereco.fromJson({
    EnderecoCompletoFormatado: 'Av. Paulista, 1000',
    Place_id: 'paulista',
    Rua: 'Av. Paulista',
    Bairro: 'Bela Vista',
    Cidade: 'São Paulo',
    Estado: 'SP',
    Pais: 'Brasil',
    Latitude: -23,
    Longitude: -46.65,
    CEP: '01310-100',
  });
  // The store uses the field names, whichever keys the JSON had. The whole number -23 is accepted
  // as a coordinate too.
  expect(endereco.toMap()).toEqual({
    enderecoCompleto: 'Av. Paulista, 1000',
    placeId: 'paulista',
    rua: 'Av. Paulista',
    bairro: 'Bela Vista',
    cidade: 'São Paulo',
    estado: 'SP',
    pais: 'Brasil',
    latitude: -23,
    longitude: -46.65,
    cep: '01310-100',
  });
});

test('no log shows the name, the papers, the account, the phones or the home of a person', () => {
  // `String` calls the record's `toString`, as a template text in a log message would.
  const texto = String(Usuario.fromJson(ana));
  expect(texto).toBe(`Usuario(id: ${ana.id})`);
  // The exact text above already excludes these; the list states which values must stay out if
  // that text ever grows.
  for (const segredo of [
    ana.nome,
    ana.rg,
    ana.cpf,
    ana.passaporte,
    ana.dataNascimento,
    ana.contaBancaria.conta,
    ana.celular.numero,
    ana.ruaResidencia,
  ])
    expect(texto).not.toContain(segredo);
});
