/**
 * Ways out of the app and back into it.
 *
 * A page can't be reached by a link of the app's own scheme ("scheme://app/path?key=value"). In the browser
 * such a link, encoded with `encodeURIComponent`, is handed to the app behind "#link=" in its address:
 * - a page of the app's own host that `abrir` opened gives it to the tab that waits, and closes:
 *   `opener.location.hash = 'link=' + encodeURIComponent(link); close();`
 * - any other page goes to the app's address with it, and the app starts with that link.
 * The app takes the link out of the address at once, so that nobody finds it there later.
 */
export interface Links {
  /**
   * Opens an address outside the app; false when nothing there takes it. A browser opens web addresses only,
   * in another tab, and only soon after a tap.
   */
  abrirUrlExterna(endereco: string): Promise<boolean>;

  /** Whether an installed app takes the address. */
  podeAbrirUrl(endereco: string): Promise<boolean>;

  /** The link that launched the app. */
  lerLinkInicial(): Promise<string | undefined>;

  /** Tells of the links that arrive while the app runs. */
  ouvir(ouvinte: (link: string) => void): () => void;
}
