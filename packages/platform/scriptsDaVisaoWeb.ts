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

/** What a page of ours says when somebody taps a field for pictures. */
export const QUER_CAMERA = 'quelvar: camera';

/**
 * Android offers the camera to a page's field for files only when the app may use it, and a field that takes
 * nothing else would then never answer again. So in our pages the tap waits until people were asked.
 */
export const preparoDosCamposDeFoto = (origens: readonly string[]): string => `
{
  let campo;
  const aceitaFotos = ({ type, accept }) => type === 'file' && (!accept || accept.includes('image'));
  document.addEventListener('click', (toque) => {
    if (!aceitaFotos(toque.target)) return;
    if (!(${ehNossa(origens)})) return toque.target.removeAttribute('capture');
    const liberado = toque.target === campo;
    campo = liberado ? undefined : toque.target;
    if (liberado) return;
    toque.preventDefault();
    toque.stopImmediatePropagation();
    window.ReactNativeWebView.postMessage(${JSON.stringify(QUER_CAMERA)});
  }, true);
  window.abrirCampoDeFoto = (comCamera) => {
    if (!comCamera) campo.removeAttribute('capture');
    campo.click();
  };
}
true;`;

const ehNossa = (origens: readonly string[]): string =>
  ['false', ...origens.map((origem) => `location.origin === ${JSON.stringify(origem)}`)].join(' || ');
