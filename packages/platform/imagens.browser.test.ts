/*
 * Runs the browser's picture code on real JPEGs and looks at the pixels that come out. `foto`
 * draws four coloured quarters as a turned camera would store them and adds the orientation note;
 * `ver` decodes a result and names the colours of its corners. Comparing corners and size shows
 * turns, mirrorings and crops at once. The last test goes through the file input and answers it
 * with events of its own.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { imagens } from './imagens';

/**
 * The sides differ, so a picture that was left lying on its side shows in its size too.
 */
const LARGURA = 96;
const ALTURA = 64;
const CORES = {
  vermelho: [255, 0, 0],
  verde: [0, 160, 0],
  azul: [0, 0, 255],
  amarelo: [255, 255, 0],
} as const;
type Cor = keyof typeof CORES;
/** The colours of a picture's four corners: top left, top right, bottom left, bottom right. */
type Cantos = readonly [Cor, Cor, Cor, Cor];
const EM_PE: Cantos = ['vermelho', 'verde', 'azul', 'amarelo'];

const tela = (largura: number, altura: number) => {
  const canvas = Object.assign(document.createElement('canvas'), { width: largura, height: altura });
  const desenho = canvas.getContext('2d');
  if (!desenho) throw new Error('sem canvas');
  return { canvas, desenho };
};

/** Makes a JPEG as a camera stores it that was held this way: turned, with a note that says how to show it. */
async function foto(orientacao: number): Promise<Uint8Array> {
  // The matrices that turn the upright picture into the stored one, for the orientations 1 to 8.
  const matrizes = [
    [1, 0, 0, 1, 0, 0],
    [-1, 0, 0, 1, LARGURA, 0],
    [-1, 0, 0, -1, LARGURA, ALTURA],
    [1, 0, 0, -1, 0, ALTURA],
    [0, 1, 1, 0, 0, 0],
    [0, -1, 1, 0, 0, LARGURA],
    [0, -1, -1, 0, ALTURA, LARGURA],
    [0, 1, -1, 0, ALTURA, 0],
  ];
  // The orientations 5 to 8 swap the sides: the stored picture is then 64 wide and 96 high.
  const deitada = orientacao > 4;
  const { canvas, desenho } = tela(deitada ? ALTURA : LARGURA, deitada ? LARGURA : ALTURA);
  // With the matrix set, the quarters below are drawn in upright coordinates and land where the
  // camera would store them.
  desenho.setTransform(new DOMMatrix(matrizes[orientacao - 1]));
  EM_PE.forEach((cor, i) => {
    desenho.fillStyle = `rgb(${CORES[cor]})`;
    // The remainder picks the column and `i < 2` the upper row: blue, with i = 2, starts at (0,
    // 32).
    desenho.fillRect((i % 2) * (LARGURA / 2), i < 2 ? 0 : ALTURA / 2, LARGURA / 2, ALTURA / 2);
  });
  const blob = await new Promise<Blob | null>((pronto) => canvas.toBlob(pronto, 'image/jpeg', 1));
  const bytes = new Uint8Array((await blob?.arrayBuffer()) ?? []);
  // APP1: "Exif", a big-endian TIFF header, one entry: tag 0x0112, type SHORT, one value.
  const tiff = [77, 77, 0, 42, 0, 0, 0, 8, 0, 1, 1, 0x12, 0, 3, 0, 0, 0, 1, 0, orientacao, 0, 0, 0, 0, 0, 0];
  // The length counts its own 2 bytes, the 6 of "Exif" with two zeros, and the 26 of `tiff`: 34.
  const app1 = [0xff, 0xe1, 0, tiff.length + 8, 69, 120, 105, 102, 0, 0, ...tiff];
  // The note goes right behind the first two bytes, which mark the start of a JPEG.
  return Uint8Array.from([...bytes.slice(0, 2), ...app1, ...bytes.slice(2)]);
}

/** Reads the size and the corners of a picture, and checks that it has no such note. */
async function ver(bytes: Uint8Array | undefined) {
  if (!bytes) throw new Error('sem imagem');
  expect([...bytes.slice(0, 3)], 'é um JPEG').toEqual([0xff, 0xd8, 0xff]);
  // In latin1 each byte is one character, so bytes can be searched as text. A note left in would
  // be obeyed by `createImageBitmap`, and a lying picture would pass for an upright one.
  expect(new TextDecoder('latin1').decode(bytes)).not.toContain('Exif');
  const imagem = await createImageBitmap(new Blob([new Uint8Array(bytes)]));
  const { width, height } = imagem;
  const { desenho } = tela(width, height);
  desenho.drawImage(imagem, 0, 0);
  // Takes a point as shares of width and height. JPEG shifts colours a little, so the nearest of
  // the four counts; 0.2 and 0.8 keep away from the middle, where the colours meet.
  const cor = (x: number, y: number) => {
    const [r = 0, g = 0, b = 0] = desenho.getImageData(x * width, y * height, 1, 1).data;
    const distancia = ([, [r2, g2, b2]]: [string, readonly [number, number, number]]) =>
      Math.abs(r - r2) + Math.abs(g - g2) + Math.abs(b - b2);
    return Object.entries(CORES).sort((a, outra) => distancia(a) - distancia(outra))[0]?.[0];
  };
  return {
    largura: width,
    altura: height,
    cantos: [cor(0.2, 0.2), cor(0.8, 0.2), cor(0.2, 0.8), cor(0.8, 0.8)],
  };
}

test.each([1, 2, 3, 4, 5, 6, 7, 8])(
  'a receipt photographed with orientation %i comes out upright',
  async (n) => {
    const resultado = await imagens.tratar(await foto(n));
    expect(await ver(resultado)).toEqual({ largura: LARGURA, altura: ALTURA, cantos: EM_PE });
  },
);

// In the third case the turned picture is 64 × 96, and its right half 32 × 96, red above green; a
// longest side of 48 halves that to 16 × 48. In the fourth, the crop starts at (48, 32) and ends
// at the edge, so 48 × 32 remain, and a limit of 1000 doesn't enlarge them.
test.each([
  {
    caso: 'a quarter turn to the right',
    tratamento: { quartosDeVolta: 1 },
    espera: { largura: 64, altura: 96, cantos: ['azul', 'vermelho', 'amarelo', 'verde'] },
  },
  {
    caso: 'a quarter turn to the left',
    tratamento: { quartosDeVolta: -1 },
    espera: { largura: 64, altura: 96, cantos: ['verde', 'amarelo', 'vermelho', 'azul'] },
  },
  {
    caso: 'a crop of the turned picture, scaled down',
    tratamento: {
      quartosDeVolta: 1,
      recorte: { esquerda: 0.5, topo: 0, largura: 0.5, altura: 1 },
      ladoMaximo: 48,
    },
    espera: { largura: 16, altura: 48, cantos: ['vermelho', 'vermelho', 'verde', 'verde'] },
  },
  {
    caso: 'a crop that reaches over the edge',
    tratamento: { recorte: { esquerda: 0.5, topo: 0.5, largura: 0.9, altura: 0.9 }, ladoMaximo: 1000 },
    espera: { largura: 48, altura: 32, cantos: ['amarelo', 'amarelo', 'amarelo', 'amarelo'] },
  },
])('$caso', async ({ tratamento, espera }) => {
  // Orientation 6 is stored lying on its side, so turns and crops must count from the upright
  // picture.
  expect(await ver(await imagens.tratar(await foto(6), tratamento))).toEqual(espera);
});

test('bytes that aren’t a picture give nothing', async () => {
  expect(await imagens.tratar(new TextEncoder().encode('%PDF-1.7'))).toBeUndefined();
});

test('a picked file comes back upright under its own name, a cancelled choice gives nothing', async () => {
  const botao = document.createElement('button');
  botao.textContent = 'Abrir';
  document.body.append(botao);
  /** Taps a button that opens a picture, and answers in place of the browser's own dialog. */
  const abrir = async <T>(acao: () => Promise<T>, responder: (entrada: HTMLInputElement) => void) => {
    let aberta: Promise<T> | undefined;
    const naEntrada = (evento: Event) => {
      // The tap on the button itself comes by here too and must go through.
      if (!(evento.target instanceof HTMLInputElement)) return;
      // Keeps the browser's dialog shut.
      evento.preventDefault();
      responder(evento.target);
    };
    document.addEventListener('click', naEntrada);
    botao.onclick = () => {
      aberta = acao();
    };
    // A real tap is needed: browsers open a file dialog only shortly after one.
    await userEvent.click(botao);
    // Without removing it, the first listener would also answer the second input.
    return aberta?.finally(() => document.removeEventListener('click', naEntrada));
  };

  const recibo = new File([new Uint8Array(await foto(8))], 'recibo.jpg');
  const imagem = await abrir(imagens.escolher, (entrada) => {
    // A `FileList` has no constructor, but a `DataTransfer` gives one.
    const escolha = new DataTransfer();
    escolha.items.add(recibo);
    entrada.files = escolha.files;
    // Setting `files` from code fires no event.
    entrada.dispatchEvent(new Event('change'));
  });
  expect(imagem?.nome).toBe('recibo.jpg');
  expect((await ver(imagem?.bytes)).cantos).toEqual(EM_PE);

  const nada = await abrir(
    () => imagens.fotografar({ frontal: true }),
    (entrada) => {
      // "user" asks for the camera that faces the user.
      expect(entrada.capture).toBe('user');
      entrada.dispatchEvent(new Event('cancel'));
    },
  );
  expect(nada).toBeUndefined();
  // Neither the choice nor the cancelling may leave its input in the page.
  expect(document.querySelector('input')).toBeNull();
  botao.remove();
});
