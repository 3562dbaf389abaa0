import type { Ref } from 'react';
import type { AppException } from '#/base/falhas';

/**
 * A web page inside the app, which fills the space around it.
 *
 * In the browser it is a frame, and some things work otherwise there. A page's console can't be read, so
 * our pages post the same text to their parent window. Loads are noticed as far as the page is of the
 * app's own origin; of another one only their end, and never their failure. The cache stays.
 */
export interface VisaoWebProps {
  /** The first page. Where it goes from there is up to the page and to scripts. */
  readonly endereco: string;
  /** Names the browser's frame for screen readers. */
  readonly titulo: string;
  /**
   * Where our own pages come from: "https://host". Only they get scripts, are heard, and may use camera and
   * microphone; any other page is just shown.
   */
  readonly origens: readonly string[];
  /**
   * For pages that are to know nobody, whoever used the app before. Nor do they know of phones: the user may pinch
   * them.
   */
  readonly semLogin?: boolean | undefined;
  /** What Android says when a page gives people a file. */
  readonly textosDoArquivo: { readonly baixando: string; readonly semPermissao: string };
  readonly aoComecar?: (() => void) | undefined;
  /** A load has ended, well or not. */
  readonly aoTerminar?: (() => void) | undefined;
  readonly aoFalhar?: ((erro: AppException) => void) | undefined;
  /** Told each text that one of our pages writes to its console. */
  readonly aoEscrever?: ((texto: string) => void) | undefined;
  readonly ref?: Ref<ControleDaVisaoWeb> | undefined;
}

export interface ControleDaVisaoWeb {
  /**
   * Runs a script in the page that is open, if it is ours. In the browser a page of another origin than the
   * app's gets the script as a message instead, and does with it what it knows.
   */
  executar(script: string): void;
  limparCache(): void;
}

export interface CookiesDaVisaoWeb {
  /** Deletes what pages remember of the user, of all sites. A browser deletes only what the app may see. */
  apagar(): Promise<void>;
}
