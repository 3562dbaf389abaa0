import { doApp } from '#/base/Escopo';
import { links } from '#/platform/links';
import type { Links } from '#/platform/links.tipos';

type AoReceber = (parametros: Readonly<Record<string, string>>) => void;

/** "/login/sso/" and "/login/sso" are the same place. */
const semUltimaBarra = (caminho: string): string => caminho.replace(/\/+$/, '');

/**
 * Hands links that lead into the app to whoever knows their path, each once. The link that opened the app
 * waits until somebody asks for its path, since no screen is there so early; others that nobody knows are
 * dropped: they would surprise people later.
 */
export class DeepLinkService {
  readonly #ouvintes = new Map<string, Set<AoReceber>>();
  readonly #parar: () => void;
  #lido: string | undefined;
  /** The same link, as long as nobody has taken it. */
  #inicial: string | undefined;

  static readonly receita = doApp(() => new DeepLinkService(links));

  constructor(private readonly links: Links) {
    this.#parar = links.ouvir((link) => this.#despacharDeepLink(link));
  }

  /** Asks for the link that opened the app. Android names the same one again when it makes the screen anew. */
  async iniciarDeepLinks(): Promise<void> {
    const link = await this.links.lerLinkInicial();
    if (!link || link === this.#lido) return;
    this.#lido = link;
    if (!this.#despacharDeepLink(link)) this.#inicial = link;
  }

  escutarLink(caminho: string, aoReceber: AoReceber): () => void {
    const chave = semUltimaBarra(caminho);
    const ouvintes = this.#ouvintes.get(chave) ?? new Set();
    this.#ouvintes.set(chave, ouvintes.add(aoReceber));
    if (this.#inicial && this.#despacharDeepLink(this.#inicial)) this.#inicial = undefined;
    return () => ouvintes.delete(aoReceber);
  }

  fechar(): void {
    this.#parar();
  }

  /** Whether somebody took it. */
  #despacharDeepLink(link: string): boolean {
    if (!URL.canParse(link)) return false;
    const { pathname, searchParams } = new URL(link);
    const ouvintes = [...(this.#ouvintes.get(semUltimaBarra(pathname)) ?? [])];
    for (const ouvinte of ouvintes) ouvinte(Object.fromEntries(searchParams));
    return ouvintes.length > 0;
  }
}
