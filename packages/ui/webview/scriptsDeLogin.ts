import type { Sessao } from '#/models/sessao';
import type { DestinoNaWeb } from './destinoNaWeb';

/** The message from the login script to the app if the back-end refuses the token. */
export const LOGIN_RECUSADO = 'LoginWebRecusado';

/** Makes a script that runs in a web page, logs the user in, and opens the page that people want. */
export const scriptDeLogin = (raiz: string, sessao: Sessao, destino: DestinoNaWeb): string => `
(async () => {
  ${passosDoLogin(raiz, sessao, destino)}
  location.replace(${literal(destino.pagina)});
})().catch(() => {
  console.log(${literal(LOGIN_RECUSADO)});
  if (parent !== window) parent.postMessage(${literal(LOGIN_RECUSADO)}, '*');
});`;

/** Makes a script that logs the user in again, without leaving the page. */
export const scriptDeRenovacao = (raiz: string, sessao: Sessao, destino: DestinoNaWeb): string => `
(async () => {
  ${passosDoLogin(raiz, sessao, destino)}
})().catch(() => {});`;

/**
 * The script's steps to log in. Sessions that were opened with a code have no password for the travel system's form:
 * they log in with the token, and then send the form empty.
 */
function passosDoLogin(raiz: string, sessao: Sessao, { logon }: DestinoNaWeb): string {
  if (logon === undefined) return validarToken(raiz, sessao);
  if (sessao.authorizationCode) return validarToken(raiz, sessao) + enviarFormulario(logon);
  const { nomeCurtoLicenciado = '', usuario = '', senha = '' } = sessao;
  return enviarFormulario(logon, { company: nomeCurtoLicenciado, userLogin: usuario, userPwd: senha });
}

const validarToken = (raiz: string, { accessToken }: Sessao): string => `
  const resposta = await fetch(${literal(`${raiz}/api/core.1/acesso/validar`)}, {
    headers: { SecurityToken: ${literal(accessToken)} },
  });
  if (!resposta.ok) throw new Error();`;

/** Sends the login form. A system on another host accepts it, but the browser doesn't let the page read the answer. */
const enviarFormulario = (logon: string, campos?: Readonly<Record<string, string>>): string => `
  const formulario = ${campos ? 'new FormData()' : 'undefined'};
  ${Object.entries(campos ?? {})
    .map(([nome, valor]) => `formulario.append(${literal(nome)}, ${literal(valor)});`)
    .join('\n  ')}
  await fetch(${literal(logon)}, { method: 'POST', credentials: 'include', body: formulario }).catch(() => {});`;

/** Writes a value as a JavaScript text, from which nothing can get out into the script. */
const literal = (texto: string): string => JSON.stringify(texto);
