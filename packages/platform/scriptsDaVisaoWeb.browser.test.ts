/*
 * Runs the scripts meant for the phone's web view in a real frame, to see what they let a page do.
 * The list of origins decides: on a listed page, messages reach the app, scripts run and the
 * camera can be asked for; elsewhere none of this works. The last test follows a picture field
 * from the click to the app's answer.
 */
import { expect, test } from 'vitest';
import { preparoDaPagina, preparoDosCamposDeFoto, QUER_CAMERA, soEmNossasPaginas } from './scriptsDaVisaoWeb';

/** Opens an empty page of this origin and prepares it as the phone's web view does. */
async function pagina(origens: readonly string[]) {
  const quadro = document.createElement('iframe');
  // A blob's address takes on the origin of the page that made it, so `location.origin` stands for
  // the frame, too.
  quadro.src = URL.createObjectURL(new Blob([''], { type: 'text/html' }));
  // Listens before the frame is added, or the event could be missed.
  const aberta = new Promise((pronta) => quadro.addEventListener('load', pronta));
  document.body.append(quadro);
  await aberta;
  const janela = quadro.contentWindow as Window & typeof globalThis;
  const ouvido: string[] = [];
  Object.assign(janela, { ReactNativeWebView: { postMessage: (texto: string) => ouvido.push(texto) } });
  // Called on the frame's window, `eval` runs the text in that window's global scope, so later
  // calls find its globals.
  const executar = (script: string): unknown => janela.eval(script);
  executar(preparoDaPagina(origens));
  // The browser itself rejects a request for nothing. That tells its real function from a blocked
  // one without opening a camera.
  return { ouvido, executar, camera: () => janela.navigator.mediaDevices.getUserMedia({}) };
}

test('our pages are heard and scripts run in them', async () => {
  const { ouvido, executar, camera } = await pagina(['https://outra.exemplo', location.origin]);
  // An object without a text doesn't stop the page.
  executar('console.info(Object.create(null))');
  // A script may end in a line comment: whatever is wrapped around it must still work.
  executar(soEmNossasPaginas([location.origin], "console.info('ModalQTokenAberto') // fim"));
  expect(ouvido).toEqual(['ModalQTokenAberto']);
  // The browser's real function: it complains that neither audio nor video is asked for.
  await expect(camera()).rejects.toThrow(/At least one of audio and video/);
});

// Each case is one list of origins. An empty list matches no page.
test.each([[['https://outra.exemplo']], [[]]])(
  'pages from elsewhere than %j get nothing',
  async (origens) => {
    const { ouvido, executar, camera } = await pagina(origens);
    executar(soEmNossasPaginas(origens, "window.segredo = 'senha'"));
    executar("console.info('ModalQTokenAberto')");
    expect(ouvido).toEqual([]);
    expect(executar('window.segredo')).toBeUndefined();
    await expect(camera()).rejects.toMatchObject({ name: 'NotAllowedError' });
  },
);

test.each([
  { comCamera: true, capture: 'environment' },
  { comCamera: false, capture: null },
])('a field for pictures waits for the camera’s permission: $comCamera', async ({ comCamera, capture }) => {
  const { ouvido, executar } = await pagina([location.origin]);
  executar(preparoDosCamposDeFoto([location.origin]));
  // `var` makes `aberturas` a global that later calls can read; `campo` lives on only in its click
  // handler.
  executar(`
    const campo = document.createElement('input');
    Object.assign(campo, { type: 'file', accept: 'image/*' });
    campo.setAttribute('capture', 'environment');
    document.body.append(campo);
    var aberturas = [];
    campo.onclick = (toque) => { toque.preventDefault(); aberturas.push(campo.getAttribute('capture')); };
    campo.click();
  `);
  expect(ouvido).toEqual([QUER_CAMERA]);
  // The click has only asked the app. The field must not open before the answer.
  expect(executar('aberturas')).toEqual([]);
  executar(`abrirCampoDeFoto(${comCamera})`);
  // A refusal still opens the field, but without `capture`.
  expect(executar('aberturas')).toEqual([capture]);
  // The opening is itself a click on the field, and must not ask the app again.
  expect(ouvido).toHaveLength(1);
});
