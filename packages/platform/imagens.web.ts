/*
 * Lets a page take or choose a picture, and redraws pictures as JPEGs. Both `fotografar` and
 * `escolher` wait for a file from a hidden input and send its bytes through `tratar`, which
 * decodes them and then cuts, turns and shrinks the picture on a canvas. If the browser can't
 * decode the file, `tratar` gives nothing and the file's own bytes are handed on.
 */
import { GeneralException } from '#/base/falhas';
import { naBorda } from './borda';
import type { ImagemObtida, Imagens, Tratamento } from './imagens.tipos';
import { medidasDaImagem } from './medidasDaImagem';

export const imagens: Imagens = {
  fotografar: ({ frontal }) => obter(frontal ? 'user' : 'environment'),

  escolher: () => obter(),

  // Browsers don't end a page while the camera is open.
  async interrompida() {
    return undefined;
  },
  async esquecerInterrompida() {},

  tratar: (bytes, tratamento = {}) =>
    naBorda(async () => {
      const imagem = await ler(bytes);
      return imagem && desenhar(imagem, tratamento);
    }),
};

async function desenhar(imagem: ImageBitmap, tratamento: Tratamento): Promise<Uint8Array> {
  const { quartosDeVolta = 0, qualidade = 1 } = tratamento;
  // Compared with 0 because turns to the left count too: -1 % 2 is -1 in JavaScript, not 1.
  const deitada = quartosDeVolta % 2 !== 0;
  // The cut and the size limit refer to the picture after its turn. A 4000 × 3000 picture turned
  // once is measured as 3000 × 4000.
  const [largura, altura] = deitada ? [imagem.height, imagem.width] : [imagem.width, imagem.height];
  const medidas = medidasDaImagem(largura, altura, tratamento);
  const { origem } = medidas;
  const tela = document.createElement('canvas');
  tela.width = medidas.largura;
  tela.height = medidas.altura;
  const desenho = tela.getContext('2d');
  if (!desenho) throw new GeneralException('O navegador não desenha imagens');
  desenho.imageSmoothingQuality = 'high';
  // JPEGs have no transparency: without a white ground, transparent parts would turn black.
  desenho.fillStyle = 'white';
  desenho.fillRect(0, 0, tela.width, tela.height);
  // Canvas steps take effect in reverse order: the picture is centred on the origin, turned there,
  // moved so that the cut's corner lies at 0, 0, and scaled last. So `translate` counts in pixels
  // of the picture, not of the result.
  desenho.scale(medidas.largura / origem.largura, medidas.altura / origem.altura);
  desenho.translate(largura / 2 - origem.x, altura / 2 - origem.y);
  desenho.rotate((quartosDeVolta * Math.PI) / 2);
  desenho.drawImage(imagem, -imagem.width / 2, -imagem.height / 2);
  // The canvas has its own copy of the pixels by now, so the decoded picture can give back its
  // memory before the slow encoding.
  imagem.close();
  const jpeg = await new Promise<Blob | null>((pronto) => tela.toBlob(pronto, 'image/jpeg', qualidade));
  if (!jpeg) throw new GeneralException(`Imagem grande demais: ${tela.width} × ${tela.height}`);
  return new Uint8Array(await jpeg.arrayBuffer());
}

const obter = (camera?: 'user' | 'environment'): Promise<ImagemObtida | undefined> =>
  naBorda(async () => {
    const arquivo = await pedirArquivo(camera);
    if (!arquivo) return undefined;
    const bytes = new Uint8Array(await arquivo.arrayBuffer());
    // Without a treatment the picture keeps its size; it only gets upright and becomes a JPEG.
    return { nome: arquivo.name, bytes: (await imagens.tratar(bytes)) ?? bytes };
  });

function pedirArquivo(camera?: 'user' | 'environment'): Promise<File | undefined> {
  // Without a recent tap the browser opens nothing and never answers.
  if (!navigator.userActivation.isActive) {
    return Promise.reject(new GeneralException('O navegador só abre imagens logo depois de um toque'));
  }
  return new Promise((pronto) => {
    const entrada = document.createElement('input');
    entrada.type = 'file';
    entrada.accept = 'image/*';
    entrada.hidden = true;
    if (camera) entrada.capture = camera;
    // Serves both events. After a cancel the list of files is empty, so the promise still settles,
    // with undefined.
    const responder = () => {
      entrada.remove();
      pronto(entrada.files?.[0]);
    };
    entrada.addEventListener('change', responder);
    entrada.addEventListener('cancel', responder);
    document.body.append(entrada);
    entrada.click();
  });
}

/** Reads a picture and turns it as the camera's note says. Gives nothing if the browser can't read it. */
const ler = (bytes: Uint8Array): Promise<ImageBitmap | undefined> =>
  createImageBitmap(new Blob([new Uint8Array(bytes)]), { imageOrientation: 'from-image' }).catch(
    () => undefined,
  );
