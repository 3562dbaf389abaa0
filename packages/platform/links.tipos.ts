/**
 * Opens addresses outside the app, and receives the links that lead into it.
 *
 * In a browser, a page can't open a link of the app's own scheme ("scheme://app/path?key=value"). Instead it encodes
 * the link with `encodeURIComponent` and puts it behind "#link=" in the app's address:
 * - A page of the app's own host that `abrirUrlExterna` opened gives the link to the tab of the app, and closes:
 *   `opener.location.hash = 'link=' + encodeURIComponent(link); close();`
 * - Any other page goes to the app's address with the link, and the app starts with it.
 * The app deletes the link from the address at once, so that nobody finds it there later.
 */
export interface Links {
  /**
   * Opens an address outside the app; gives false if no app takes it. A browser opens only web addresses, in another
   * tab, and only soon after a tap.
   */
  abrirUrlExterna(endereco: string): Promise<boolean>;

  /** Whether an installed app can open the address. */
  podeAbrirUrl(endereco: string): Promise<boolean>;

  /** The link that launched the app. */
  lerLinkInicial(): Promise<string | undefined>;

  /** Calls the listener with each link that arrives while the app runs. */
  ouvir(ouvinte: (link: string) => void): () => void;
}
