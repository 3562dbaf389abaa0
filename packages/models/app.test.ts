/*
 * Checks how the app's own records pass between the back-end's JSON, the device's store and
 * memory. The cases cover what differs between these forms: renamed keys, defaults, enumerations
 * stored as numbers, and fields left out of comparisons. The last case guards what a record shows
 * when it is turned into text, as happens in logs.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import {
  EstadoDoApp,
  MensagemInternacionalizada,
  OpcoesMostrarDialogoNovamente,
  PaginaInfo,
  QTokenPin,
  TokenDePush,
} from './app';
import { Licenciado, ParametroDoLicenciado, SingleSignOn } from './licenciado';
import { Sessao } from './sessao';

const licenciado = {
  id: 121,
  nome: 'Grupo Tamarindo',
  nomeCurto: 'tamarindo',
  usaExpense: true,
  parametros: [{ id: 1, chave: 'UsaSAML2', valor: null }],
};

test('a licensee', () => {
  const lido = Licenciado.fromJson(licenciado);
  // The JSON's `usaExpense` becomes `expense`, and a parameter whose value is null is kept as the
  // text "false".
  expect(lido.toMap()).toMatchObject({ expense: true, parametros: [{ chave: 'UsaSAML2', valor: 'false' }] });
  // The short name needs a check of its own, because `igualA` ignores it, as the next comparison
  // shows: a round trip that lost it would still count as equal.
  expect(Licenciado.fromMap(lido.toMap()).nomeCurto).toBe('tamarindo');
  expect(lido.igualA(lido.copyWith({ nomeCurto: 'outro' }))).toBe(true);
  expect(lido.igualA(lido.copyWith({ expense: false }))).toBe(false);
  expect(lido.parametros[0]).toBeInstanceOf(ParametroDoLicenciado);
  // These three are required: leaving out one at a time must make the reading fail, not fill in a
  // default.
  for (const chave of ['usaExpense', 'nomeCurto', 'parametros'])
    expect(() => Licenciado.fromJson({ ...licenciado, [chave]: undefined })).toThrow();
});

test('an identity service waits for its licensee', () => {
  const json = {
    id: 1,
    nome: 'Entrar com a Ipê',
    url: 'https://ipe.example',
    issuer: 'ipe',
    samlRequest: 'PHg+',
  };
  // The service's JSON doesn't say whose it is, so it must be readable without `idLicenciado`,
  // which `copyWith` adds afterwards.
  expect(SingleSignOn.fromJson(json).copyWith({ idLicenciado: 121 }).toMap()).toEqual({
    ...json,
    idLicenciado: 121,
  });
});

test("the app's state is read again also before anybody is known", () => {
  const estado = new EstadoDoApp({ status: 'naoSincronizado', statusAutenticacao: 'autenticado' });
  // The store holds the enumerations as numbers, here 3 and 1, and missing values as null.
  // Changing these numbers would make states already stored on devices read differently.
  expect(estado.toMap()).toEqual({
    status: 3,
    statusAutenticacao: 1,
    licenciado: null,
    usuario: null,
    ultimoAcesso: null,
  });
  expect(EstadoDoApp.fromMap(estado.toMap()).igualA(estado)).toBe(true);
});

test('a list’s progress is read as earlier versions stored it, with the keys of its first events', () => {
  // Takes `primeirosEventos` out, so that the map below has only the old key `primeiros`. That key
  // must be ignored without an error, and the events come back as missing.
  const { primeirosEventos, ...pagina } = new PaginaInfo({ currentPage: 2, isFinalPage: false }).toMap();
  expect(PaginaInfo.fromMap({ ...pagina, primeiros: ['Pagamento1'] }).toMap()).toEqual({
    ...pagina,
    primeirosEventos,
  });
});

test('a push token is sent with the name that the back-end gives apps', () => {
  const token = new TokenDePush({ idUsuario: 7, token: 'abc', plataforma: 'android' });
  // The app's version goes out under the key `versaoNavegador`, null if not set, and `navegador`
  // is a constant that `toJson` adds.
  expect(token.toJson()).toEqual({
    idUsuario: 7,
    token: 'abc',
    plataforma: 'android',
    versaoNavegador: null,
    navegador: 'AppMobile',
  });
});

test('a message is sent as its key and its text', () => {
  expect(new MensagemInternacionalizada({ key: 'sair', mensagem: 'Sair' }).toJson()).toEqual({
    sair: 'Sair',
  });
});

test('the prompts start switched on and compare their dates by day', () => {
  // The day is 5 March unless given, so `dia(8)` and `dia(23)` share a day, while `dia(8, 6)` is
  // the next one.
  const dia = (hora: number, data = 5) => DataHora.de(2024, 3, data, hora);
  const opcoes = new OpcoesMostrarDialogoNovamente({
    dataUltimaVezQuePediuParaFinalizarPerfil: dia(8),
    dataUltimaVezQueSugeriuAvaliarApp: dia(8),
  });
  expect(opcoes).toMatchObject({
    deveMostrarExplicacaoPermissaoLocalizacaoTracking: true,
    deveMostrarExplicacaoPermissaoNotificacaoELembretes: true,
    podePedirParaFinalizarPerfil: true,
    deveOferecerTipoPadraoDeComprovante: true,
    jaAvaliouApp: false,
  });
  expect(opcoes.igualA(opcoes.copyWith({ dataUltimaVezQueSugeriuAvaliarApp: dia(23) }))).toBe(true);
  expect(opcoes.igualA(opcoes.copyWith({ dataUltimaVezQueSugeriuAvaliarApp: dia(8, 6) }))).toBe(false);
  expect(opcoes.igualA(opcoes.copyWith({ jaAvaliouApp: true }))).toBe(false);
  // An empty map stands for a store without these dates: they become the moment of reading, not a
  // date long past.
  const semDatas = OpcoesMostrarDialogoNovamente.fromMap({});
  expect(semDatas.dataUltimaVezQueSugeriuAvaliarApp.mesmoDia(DataHora.agora())).toBe(true);
});

test('logs show neither passwords nor tokens, nor whose they are', () => {
  const sessao = new Sessao({
    accessToken: 'segredo-1',
    licenciado: 121,
    usuario: 'ana',
    senha: 'segredo-2',
    codeChallenge: 'segredo-3',
    codeVerifier: 'segredo-4',
    authorizationCode: 'segredo-5',
  });
  // The template literal calls `toString` on both records. Each secret value contains "segredo",
  // so one pattern finds a leak from any of them, and "ana" finds the user.
  const textos = `${sessao} ${new QTokenPin({ value: 'segredo-6', uuid: 'segredo-7' })}`;
  expect(textos).toContain('Sessao(');
  expect(textos).not.toMatch(/segredo|ana/);
});
