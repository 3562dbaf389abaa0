import type { Sessao } from '#/models/sessao';
import type { DestinoNaWeb } from './destinoNaWeb';

/** What the login script tells the app when the back-end doesn't take the token. */
export const LOGIN_RECUSADO = 'LoginWebRecusado';

/** Logs in to the web pages from inside one of them, and goes on to the page that was asked for. */
export const scriptDeLogin = (raiz: string, sessao: Sessao, destino: DestinoNaWeb): string => `
(async () => {
  ${passosDoLogin(raiz, sessao, destino)}
  location.replace(${literal(destino.pagina)});
})().catch(() => {
  console.log(${literal(LOGIN_RECUSADO)});
  if (parent !== window) parent.postMessage(${literal(LOGIN_RECUSADO)}, '*');
});`;

/** The same login once more, while the person stays where they are. */
export const scriptDeRenovacao = (raiz: string, sessao: Sessao, destino: DestinoNaWeb): string => `
(async () => {
  ${passosDoLogin(raiz, sessao, destino)}
})().catch(() => {});`;

/** Sessions that log in by a code have no password for the form: it then goes on with the token's login. */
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

/** A system on another host logs in, but doesn't let the page see its answer. */
const enviarFormulario = (logon: string, campos?: Readonly<Record<string, string>>): string => `
  const formulario = ${campos ? 'new FormData()' : 'undefined'};
  ${Object.entries(campos ?? {})
    .map(([nome, valor]) => `formulario.append(${literal(nome)}, ${literal(valor)});`)
    .join('\n  ')}
  await fetch(${literal(logon)}, { method: 'POST', credentials: 'include', body: formulario }).catch(() => {});`;

/** No value can end its literal and become part of the script. */
const literal = (texto: string): string => JSON.stringify(texto);
