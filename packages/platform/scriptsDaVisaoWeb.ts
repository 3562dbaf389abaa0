/** A script that does nothing in other people's pages, not even when they have changed the language itself. */
export const soEmNossasPaginas = (origens: readonly string[], script: string): string =>
  `if (${ehNossa(origens)}) {\n${script}\n}\ntrue;`;

/** Runs first in every page. Ours tell what they write to the console; others get no camera or microphone. */
export const preparoDaPagina = (origens: readonly string[]): string => `
if (${ehNossa(origens)}) {
  for (const nivel of ['debug', 'log', 'info', 'warn', 'error']) {
    const escrever = console[nivel];
    console[nivel] = (...partes) => {
      window.ReactNativeWebView.postMessage(partes.map(String).join(' '));
      escrever.apply(console, partes);
    };
  }
} else if (window.MediaDevices) {
  const recusar = async () => { throw new DOMException('', 'NotAllowedError'); };
  Object.defineProperty(MediaDevices.prototype, 'getUserMedia', { value: recusar });
}
true;`;

const ehNossa = (origens: readonly string[]): string =>
  ['false', ...origens.map((origem) => `location.origin === ${JSON.stringify(origem)}`)].join(' || ');
