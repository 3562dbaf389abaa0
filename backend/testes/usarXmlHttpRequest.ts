import { vi } from 'vitest';

/** Gives Node an `XMLHttpRequest`. The app needs it for uploads that report their progress. */
export async function usarXmlHttpRequest(): Promise<void> {
  const { JSDOM, VirtualConsole } = await vi.importActual<{
    readonly JSDOM: new (html: string, opcoes: object) => { readonly window: typeof globalThis };
    readonly VirtualConsole: new () => object;
  }>('jsdom');
  const { window } = new JSDOM('', { virtualConsole: new VirtualConsole() });
  vi.stubGlobal('XMLHttpRequest', window.XMLHttpRequest);
}
