import { vi } from 'vitest';

/** Uploads that tell their progress need it, and Node has none of its own. */
export async function usarXmlHttpRequest(): Promise<void> {
  const { JSDOM, VirtualConsole } = await vi.importActual<{
    readonly JSDOM: new (html: string, opcoes: object) => { readonly window: typeof globalThis };
    readonly VirtualConsole: new () => object;
  }>('jsdom');
  const { window } = new JSDOM('', { virtualConsole: new VirtualConsole() });
  vi.stubGlobal('XMLHttpRequest', window.XMLHttpRequest);
}
