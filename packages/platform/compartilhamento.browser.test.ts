/*
 * Checks that a file goes to the browser's share sheet, and that a download replaces it only when
 * sharing is refused or impossible. A stubbed `navigator` plays the browser, and a spy on links
 * counts the downloads.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { compartilhamento } from './compartilhamento';

afterEach(() => vi.unstubAllGlobals());

test.each([
  ['shares it', async () => {}, 0],
  ['is told that the user changed their mind', () => Promise.reject(new DOMException('', 'AbortError')), 0],
  ['refuses', () => Promise.reject(new DOMException('', 'NotAllowedError')), 1],
  ['cannot share', undefined, 1],
])('a browser that %s', async (_, share, baixados) => {
  // The mocked click also keeps the browser from really downloading.
  const clique = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue();
  const compartilhar = vi.fn(share);
  // Without a share function `canShare` is undefined too, so `share` is not called and the loop
  // over its calls checks nothing.
  vi.stubGlobal('navigator', { canShare: share && (() => true), share: compartilhar });
  const uri = URL.createObjectURL(new Blob(['recibo']));

  await compartilhamento.compartilhar({ uri, nome: 'recibo.jpeg', tipo: 'image/jpeg' });

  expect(clique).toHaveBeenCalledTimes(baixados);
  const links = clique.mock.contexts as HTMLAnchorElement[];
  for (const { href, download } of links) expect([href, download]).toEqual([uri, 'recibo.jpeg']);
  for (const [{ files }] of compartilhar.mock.calls as unknown as [{ files: File[] }][]) {
    expect([files[0]?.name, files[0]?.type, await files[0]?.text()]).toEqual([
      'recibo.jpeg',
      'image/jpeg',
      'recibo',
    ]);
  }
  clique.mockRestore();
});
