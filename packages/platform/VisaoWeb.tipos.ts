import type { Ref } from 'react';
import type { AppException } from '#/base/falhas';
import type { ArquivoParaCompartilhar } from './compartilhamento.tipos';

/**
 * A web page inside the app, which fills the space around it.
 *
 * In the browser it is a frame, and some things differ there. A page's console can't be read, so our pages also post
 * its texts to their parent window. Of a page with the app's own origin all loads are noticed; of other pages only the
 * end of a load, and never a failure. The cache can't be deleted.
 */
export interface VisaoWebProps {
  /** The address of the first page. Links and scripts may lead on from there. */
  readonly endereco: string;
  /** Names the browser's frame for screen readers. */
  readonly titulo: string;
  /**
   * The origins of our own pages, such as "https://host". Only these pages get scripts, are heard, and may use camera
   * and microphone; any other page is just shown.
   */
  readonly origens: readonly string[];
  /**
   * For pages that must not know who uses the app, or has used it. They aren't made for
   * phones, so people can zoom them.
   */
  readonly semLogin?: boolean | undefined;
  /** The messages that Android shows when people download a file from a page. */
  readonly textosDoArquivo: { readonly baixando: string; readonly semPermissao: string };
  readonly aoComecar?: (() => void) | undefined;
  /** Called when a page has loaded, or failed to. */
  readonly aoTerminar?: (() => void) | undefined;
  readonly aoFalhar?: ((erro: AppException) => void) | undefined;
  /** Called with each text that one of our pages writes to its console. */
  readonly aoEscrever?: ((texto: string) => void) | undefined;
  /**
   * Called on iPhones when people download a file from a page: it is put among the temporary ones. There is none if they
   * leave the page or ask for another file meanwhile. Android and browsers deliver files by themselves.
   */
  readonly aoBaixar?: ((arquivo: Promise<ArquivoParaCompartilhar | undefined>) => void) | undefined;
  readonly ref?: Ref<ControleDaVisaoWeb> | undefined;
}

export interface ControleDaVisaoWeb {
  /**
   * Runs a script in the open page, if it is one of ours. In the browser, a page whose origin isn't the app's gets the
   * script as a message instead, and decides what to do with it.
   */
  executar(script: string): void;
  limparCache(): void;
}

export interface CookiesDaVisaoWeb {
  /**
   * Whether people can log in to a site only from a page of that site, since others get no cookies from it. In
   * browsers the app can't run scripts in such a page, and tries it from one of its own.
   */
  readonly soNoProprioSite: boolean;
  /** Deletes the cookies of all sites. In the browser, only those that the app can see. */
  apagar(): Promise<void>;
}
