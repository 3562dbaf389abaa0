import { buscarParametroLicenciado, type Licenciado } from '#/models/licenciado';
import { semPerfilAcesso } from '#/models/usuarios';
import type { AcessoWeb } from './AcessoWeb';

/** The arguments of the web view's screen. */
export interface ArgumentosDaWebView {
  /** The page's path on the back-end's host. */
  readonly url: string;
  readonly titulo: string;
  /** For pages of the travel system, which open there even for people with an access profile. */
  readonly irParaTravel?: boolean | undefined;
  /** For pages that ask people to type in a code. */
  readonly usaQToken?: boolean | undefined;
}

/** A page's address, and how to log in there. */
export interface DestinoNaWeb {
  readonly pagina: string;
  /** The address of the travel system's own login. Other pages take the app's token. */
  readonly logon?: string | undefined;
}

/** People without an access profile only have the travel system, which may be on another host. */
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

/** Old addresses still name earlier versions of these modules. */
const mapearServicosWeb = (caminho: string): string =>
  caminho.replace(/(^|\/)(expense|core)(?=[/?#]|$)/g, '$1$2.1');

/** The address of the licensee's own system. If it has none, the value is "false", "null" or empty. */
function logonDe(licenciado: Licenciado | undefined): string | undefined {
  const endereco = licenciado && buscarParametroLicenciado(licenciado, 'UrlSistemaAlternativo')?.valor;
  return endereco && /^https?:\/\//i.test(endereco) ? endereco : undefined;
}
