/** Wraps a script so that it does nothing in foreign pages, even if these have changed JavaScript's own functions. */
export const soEmNossasPaginas = (origens: readonly string[], script: string): string =>
  `if (${ehNossa(origens)}) {\n${script}\n}\ntrue;`;

/**
 * Runs first in every page. Our own pages then send the app what they write to the console; foreign ones
 * get no camera or microphone.
 */
export const preparoDaPagina = (origens: readonly string[]): string => `
if (${ehNossa(origens)}) {
  for (const nivel of ['debug', 'log', 'info', 'warn', 'error']) {
    const escrever = console[nivel];
    console[nivel] = (...partes) => {
      // Some objects have no text. That must not stop the page.
      try { window.ReactNativeWebView.postMessage(partes.map(String).join(' ')); } catch {}
      escrever.apply(console, partes);
    };
  }
} else if (window.MediaDevices) {
  const recusar = async () => { throw new DOMException('', 'NotAllowedError'); };
  Object.defineProperty(MediaDevices.prototype, 'getUserMedia', { value: recusar });
}
true;`;

/** The message that our pages send when somebody taps a field for pictures. */
export const QUER_CAMERA = 'quelvar: camera';

/**
 * Makes a tap on a field for pictures wait until the app has asked for the camera. Android offers the camera there only
 * if the app has the permission; without it, a field that takes only photos would never react again.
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
