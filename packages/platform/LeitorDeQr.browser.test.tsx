/*
 * Runs the QR reader against a canvas that plays the camera, with `getUserMedia` replaced in each
 * test. The tests follow the stream from request to end: a code is read, the reader is closed
 * early, or access fails. In the first two, the stream must be inactive in the end, since a
 * running track would keep a real camera on.
 */
import { render } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { LeitorDeQr } from './LeitorDeQr';

/** The QR code of the text "quelvar:7f3a". */
const CODIGO = `
#######.#...#.#######
#.....#.##.#..#.....#
#.###.#.#####.#.###.#
#.###.#.#.#.#.#.###.#
#.###.#..####.#.###.#
#.....#.#.#.#.#.....#
#######.#.#.#.#######
.....................
##..###.....#..#.####
..#.....###.##.####..
.####.#..#..#.###..#.
....##.#.#.##..#...#.
.#.#.##.##.#.......##
........#.#.#.#####..
#######....#.##.#..#.
#.....#.###..#..#....
#.###.#.##..##.......
#.###.#..#....#.##.##
#.###.#...#...#.##...
#.....#.#.#.#..#.....
#######.###.#..#.#..#`.trim();

/** A camera that sees a table, and after a moment a code on it, a little aslant. */
function cameraDeMentira(): MediaStream {
  const mesa = Object.assign(document.createElement('canvas'), { width: 640, height: 480 });
  const desenho = mesa.getContext('2d');
  if (!desenho) throw new Error('sem canvas');
  const pintar = (codigo: string) => {
    desenho.resetTransform();
    desenho.fillStyle = '#b9a48a';
    desenho.fillRect(0, 0, 640, 480);
    // From here on one unit is one module of the code, drawn 10 pixels wide and turned by 8
    // degrees.
    desenho.setTransform(new DOMMatrix().translate(200, 90).rotate(8).scale(10));
    desenho.fillStyle = '#f4f1ea';
    // The code is 21 modules wide. Four light ones on each side make 29, the quiet margin that QR
    // codes need around them.
    desenho.fillRect(-4, -4, 29, 29);
    desenho.fillStyle = '#2b2b30';
    codigo.split('\n').forEach((linha, y) => {
      [...linha].forEach((ponto, x) => {
        // The squares overlap by a fiftieth of a module, or the turned grid would show thin light
        // seams between dark neighbours.
        if (ponto === '#') desenho.fillRect(x, y, 1.02, 1.02);
      });
    });
  };
  pintar('');
  setTimeout(pintar, 200, CODIGO);
  return mesa.captureStream(30);
}

afterEach(() => vi.restoreAllMocks());

test('reads the first code once and lets go of the camera', async () => {
  const camera = cameraDeMentira();
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockResolvedValue(camera);
  const aoLer = vi.fn();
  render(<LeitorDeQr aoLer={aoLer} aoFalhar={() => expect.unreachable()} />);
  await vi.waitFor(() => expect(aoLer).toHaveBeenCalledExactlyOnceWith('quelvar:7f3a'));
  // A stream stays active until its last track has ended, so this covers the whole camera.
  expect(camera.active).toBe(false);
});

test('lets go of the camera when it is closed before it has read a code, even while the user is still asked', async () => {
  const camera = cameraDeMentira();
  // Takes the promise's resolver, so that the test itself decides when the user says yes.
  let permitir = (_camera: MediaStream) => {};
  const pergunta = new Promise<MediaStream>((pronta) => {
    permitir = pronta;
  });
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockReturnValue(pergunta);
  const nada = () => expect.unreachable();
  // Closes the reader while the question is still open. The stream arrives only afterwards, and
  // has to be stopped although nobody is left to show it.
  render(<LeitorDeQr aoLer={nada} aoFalhar={nada} />).unmount();
  permitir(camera);
  await vi.waitFor(() => expect(camera.active).toBe(false));
});

test.each([
  ['NotAllowedError', 'semPermissao'],
  ['NotFoundError', 'semCamera'],
])('%s is reported as %s', async (erro, motivo) => {
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockRejectedValue(new DOMException('', erro));
  const aoFalhar = vi.fn();
  render(<LeitorDeQr aoLer={() => expect.unreachable()} aoFalhar={aoFalhar} />);
  await vi.waitFor(() => expect(aoFalhar).toHaveBeenCalledExactlyOnceWith(motivo));
});
