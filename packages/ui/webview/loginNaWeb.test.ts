/*
 * Runs the generated login scripts in a page whose functions write down each step instead of doing
 * it, then compares the steps in order. Each row of the table gives an address, a person and a
 * session, which lead to a destination through `destinoNaWeb`. The same row checks both scripts,
 * since the renewal takes the login's steps and leaves out only the opening of the page. The last
 * test covers a refused token.
 */
import { expect, test, vi } from 'vitest';
import { Licenciado } from '#/models/licenciado';
import { Sessao } from '#/models/sessao';
import { Usuario } from '#/models/usuarios';
import { type ArgumentosDaWebView, destinoNaWeb } from './destinoNaWeb';
import { LOGIN_RECUSADO, scriptDeLogin, scriptDeRenovacao } from './scriptsDeLogin';

const RAIZ = 'https://web.exemplo';
const LOGON = `${RAIZ}/travel/logon.aspx`;
const PROPRIO = 'https://viagens.tamarindo.exemplo/travel/logon.aspx';
const VALIDAR = `GET ${RAIZ}/api/core.1/acesso/validar token`;

/**
 * Without a profile `perfilAcesso` is null, and the rows then expect the travel form. The
 * parameter is a text: with 'false' the form goes to `LOGON`, with an address such as `PROPRIO` it
 * goes there.
 */
const pessoa = (comPerfil: boolean, urlSistemaAlternativo = 'false') => {
  const parametros = [{ id: 1, chave: 'URLSistemaAlternativo', valor: urlSistemaAlternativo }];
  const perfilAcesso = comPerfil ? { id: 3, nome: 'Viajante', permissoes: [] } : null;
  return {
    usuario: Usuario.fromJson({
      ...{ id: 7, nome: 'Ana Duarte', login: 'ana', primeiroNome: 'Ana', sobrenome: 'Duarte', email: 'a@x' },
      travel: { classeUsuario: 1, tipoUsuario: 'x', servicos: [] },
      perfilAcesso,
    }),
    licenciado: Licenciado.fromJson({
      id: 121,
      nome: 'Tamarindo',
      nomeCurto: 'tamarindo',
      usaExpense: true,
      parametros,
    }),
  };
};
/**
 * The password has a quote, a backslash and a line break: written into the script unescaped, they
 * would break its syntax or change what the form sends.
 */
const sessao = new Sessao({
  accessToken: 'token',
  licenciado: 121,
  nomeCurtoLicenciado: 'tamarindo',
  usuario: 'ana',
  senha: 'a"b\\c\n</script>',
});
const comCodigo = sessao.copyWith({ authorizationCode: 'codigo', senha: undefined });

/** Runs a script as a page would. Gives its requests and the page that it opens. */
async function executar(script: string, responder: (endereco: string) => Promise<Partial<Response>>) {
  const passos: string[] = [];
  const buscar = (endereco: string, { method = 'GET', headers = {}, body, credentials }: Pedido) => {
    // A form sent empty has no body, so its step ends after `include`, with no JSON.
    const campos = body ? JSON.stringify(Object.fromEntries(body)) : '';
    const extras = [headers['SecurityToken'], credentials, campos].filter(Boolean);
    passos.push([method, endereco, ...extras].join(' '));
    return responder(endereco);
  };
  const location = { replace: (endereco: string) => passos.push(`→ ${endereco}`) };
  const janela = { postMessage: (texto: string) => passos.push(texto) };
  // `window` and `parent` must differ, since the script posts its refusal only when they do.
  const pagina = { fetch: buscar, location, window: {}, parent: janela, console: { log: vi.fn() } };
  new Function(...Object.keys(pagina), script)(...Object.values(pagina));
  // The script doesn't hand out its promise. This timer fires once the chain of settled promises
  // has run out, which is enough as long as `responder` answers without timers of its own.
  await new Promise((passou) => setTimeout(passou));
  return passos;
}
interface Pedido {
  readonly method?: string;
  readonly headers?: Record<string, string>;
  readonly body?: FormData;
  readonly credentials?: string;
}

const FORMULARIO = JSON.stringify({ company: 'tamarindo', userLogin: 'ana', userPwd: sessao.senha });

test.each<[string, ArgumentosDaWebView['url'], ReturnType<typeof pessoa>, Sessao, boolean, string[]]>([
  [
    'people with a profile show their token; old module names are brought up to date',
    '/expense/#/plano/5/sumario',
    pessoa(true),
    sessao,
    false,
    [VALIDAR, `→ ${RAIZ}/expense.1/#/plano/5/sumario`],
  ],
  [
    'parts of an address that only resemble a module stay',
    'core/expense.1/expenses?x=score',
    pessoa(true),
    comCodigo,
    false,
    [VALIDAR, `→ ${RAIZ}/core.1/expense.1/expenses?x=score`],
  ],
  [
    'a page of the travel system needs a login by its form',
    'geral/perfil.aspx',
    pessoa(true),
    sessao,
    true,
    [`POST ${LOGON} include ${FORMULARIO}`, `→ ${RAIZ}/geral/perfil.aspx`],
  ],
  [
    'people without a profile only have the travel system',
    'empresa/Pedidos.aspx',
    pessoa(false),
    sessao,
    false,
    [`POST ${LOGON} include ${FORMULARIO}`, `→ ${RAIZ}/travel/empresa/Pedidos.aspx`],
  ],
  [
    'the travel system may be the licensee’s own; without a password the token comes first',
    'empresa/Pedidos.aspx',
    pessoa(false, PROPRIO),
    comCodigo,
    false,
    [VALIDAR, `POST ${PROPRIO} include`, '→ https://viagens.tamarindo.exemplo/travel/empresa/Pedidos.aspx'],
  ],
])('%s', async (_, url, quem, comSessao, irParaTravel, esperados) => {
  const destino = destinoNaWeb(RAIZ, { url, titulo: '', irParaTravel }, quem);
  // Another host does log people in, but the browser doesn't let the page read its answer.
  const responder = async (endereco: string) => {
    // The form's step swallows this failure, so the row still expects the page to open.
    if (endereco === PROPRIO) throw new TypeError('Failed to fetch');
    return { ok: true };
  };
  expect(await executar(scriptDeLogin(RAIZ, comSessao, destino), responder)).toEqual(esperados);
  // Each row ends with the opened page, so `[VALIDAR, '→ …']` becomes `[VALIDAR]` for the renewal.
  const semSair = esperados.slice(0, -1);
  expect(await executar(scriptDeRenovacao(RAIZ, comSessao, destino), responder)).toEqual(semSair);
});

test('if the token is refused, nobody is led to a page that would ask for a login', async () => {
  const destino = destinoNaWeb(RAIZ, { url: 'expense.1/', titulo: '' }, pessoa(true));
  // `ok: false` makes the script throw before `location.replace`, so the message takes the place
  // of the `→` step.
  const passos = await executar(scriptDeLogin(RAIZ, sessao, destino), async () => ({ ok: false }));
  expect(passos).toEqual([VALIDAR, LOGIN_RECUSADO]);
});
