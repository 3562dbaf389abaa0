import { Emissor } from '#/base/Emissor';
import { doApp } from '#/base/Escopo';
import { links } from '#/platform/links';
import type { Links } from '#/platform/links.tipos';

type Parametros = Readonly<Record<string, string>>;

/** "/login/sso/" and "/login/sso" are the same place. */
const semUltimaBarra = (caminho: string): string => caminho.replace(/\/+$/, '');

/**
 * Hands a link that leads into the app to whoever listens for its path. The link that opened the app waits for its
 * listener, since no screen is there so early. Any other link without one is dropped: later it would surprise people.
 */
export class DeepLinkService {
  readonly #caminhos = new Map<string, Emissor<Parametros>>();
  readonly #parar: () => void;
  #lido: string | undefined;
  /** The link that opened the app, until a screen has taken it. */
  #inicial: string | undefined;

  static readonly receita = doApp(() => new DeepLinkService(links));

  constructor(private readonly links: Links) {
    this.#parar = links.ouvir((link) => this.despacharDeepLink(link));
  }

  /** Takes the link that opened the app, once: Android gives the same one again when it recreates the screen. */
  async iniciarDeepLinks(): Promise<void> {
    const link = await this.links.lerLinkInicial();
    if (!link || link === this.#lido) return;
    this.#lido = link;
    if (!this.despacharDeepLink(link)) this.#inicial = link;
  }

  escutarLink(caminho: string, aoReceber: (parametros: Parametros) => void): () => void {
    const chave = semUltimaBarra(caminho);
    const links = this.#caminhos.get(chave) ?? new Emissor();
    this.#caminhos.set(chave, links);
    const parar = links.ouvir(aoReceber);
    if (this.#inicial && this.despacharDeepLink(this.#inicial)) this.#inicial = undefined;
    return parar;
  }

  fechar(): void {
    this.#parar();
  }

  /** Gives whether somebody listens for the link's path. */
  private despacharDeepLink(link: string): boolean {
    if (!URL.canParse(link)) return false;
    const { pathname, searchParams } = new URL(link);
    const links = this.#caminhos.get(semUltimaBarra(pathname));
    if (!links?.temOuvintes) return false;
    links.emitir(Object.fromEntries(searchParams));
    return true;
  }
}
