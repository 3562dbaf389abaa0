import { buscarParametroLicenciado, type Licenciado } from '#/models/licenciado';
import { semPerfilAcesso } from '#/models/usuarios';
import type { AcessoWeb } from './AcessoWeb';

/** What the screen is opened with. */
export interface ArgumentosDaWebView {
  /** The page's path on the back-end's host. */
  readonly url: string;
  readonly titulo: string;
  /** For pages of the travel system that people with an access profile open too. */
  readonly irParaTravel?: boolean | undefined;
  /** For pages that ask people to type in a code. */
  readonly usaQToken?: boolean | undefined;
}

/** Where a page is, and how its system wants to know who comes. */
export interface DestinoNaWeb {
  readonly pagina: string;
  /** The travel system's own login; the others take the app's token. */
  readonly logon?: string | undefined;
}

/** People without an access profile only have the travel system, which may stand on another host. */
export function destinoNaWeb(
  raiz: string,
  { url, irParaTravel = false }: ArgumentosDaWebView,
  { usuario, licenciado }: AcessoWeb['pessoa']['state'],
): DestinoNaWeb {
  const caminho = mapearServicosWeb(url.replace(/^\/+/, ''));
  const logon = logonDe(licenciado) ?? `${raiz}/travel/logon.aspx`;
  if (usuario && semPerfilAcesso(usuario)) return { pagina: new URL('.', logon).href + caminho, logon };
  return { pagina: `${raiz}/${caminho}`, logon: irParaTravel ? logon : undefined };
}

/** Old paths still name the former versions of these modules. */
const mapearServicosWeb = (caminho: string): string =>
  caminho.replace(/(^|\/)(expense|core)(?=[/?#]|$)/g, '$1$2.1');

/** Licensees without a system of their own say so by "false", "null" or nothing. */
function logonDe(licenciado: Licenciado | undefined): string | undefined {
  const endereco = licenciado && buscarParametroLicenciado(licenciado, 'UrlSistemaAlternativo')?.valor;
  return endereco && /^https?:\/\//i.test(endereco) ? endereco : undefined;
}
