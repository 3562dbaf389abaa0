import { randomUUID } from 'expo-crypto';
import { Directory, File, Paths } from 'expo-file-system';
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import {
  CameraType,
  type ImagePickerResult,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
} from 'expo-image-picker';
import { Platform } from 'react-native';
import { SemEspacoException } from '#/base/falhas';
import { temporarios } from './arquivos';
import { naBorda } from './borda';
import type { ImagemObtida, Imagens, Tratamento } from './imagens.tipos';
import { medidasDaImagem } from './medidasDaImagem';

/**
 * The folder where the camera and the library put pictures for the app. It deletes them as soon as it has read them.
 */
const obtidas = new Directory(Paths.cache, 'ImagePicker');
/** The name of a lost photo begins with this once the app has tried to unpack it. */
const TENTADA = 'tentada-';
let procurada = false;

const FIM_DO_JPEG = [0xff, 0xd9];

export const imagens: Imagens = {
  fotografar: ({ frontal }) =>
    obter(async () => {
      // On iPhones, the library opens the camera only if it was allowed before. On Android it asks by itself, and who
      // refuses would be asked again at once: a second refusal is for good.
      if (Platform.OS === 'ios') await requestCameraPermissionsAsync();
      return launchCameraAsync({ cameraType: frontal ? CameraType.front : CameraType.back });
    }),

  escolher: () => obter(launchImageLibraryAsync),

  interrompida: () =>
    naBorda(async () => {
      // Search only once, at the start: later a file could belong to a photo that is just being taken.
      if (procurada) return undefined;
      procurada = true;
      const deixadas = listarObtidas();
      // An empty file is left when people close the camera without taking a picture. One that was tried before is too
      // large for this phone, which ended the app over it.
      const foto = deixadas.find(({ name, size }) => size && !name.startsWith(TENTADA));
      for (const outra of deixadas) if (outra !== foto) outra.delete();
      if (!foto) return undefined;
      const { name } = foto;
      foto.moveSync(new File(obtidas, TENTADA + name));
      return retirar(foto, name).catch((erro) => {
        // The next start tries it again, such as when the disk was full.
        foto.moveSync(new File(obtidas, name));
        throw erro;
      });
    }),

  esquecerInterrompida: () =>
    naBorda(() => {
      for (const foto of listarObtidas()) foto.delete();
    }),

  tratar: (bytes, tratamento = {}) =>
    naBorda(async () => {
      const nome = randomUUID();
      await temporarios.gravar(nome, bytes);
      try {
        return await tratarArquivo(await temporarios.uri(nome), tratamento);
      } finally {
        await temporarios.apagar(nome);
      }
    }),
};

/** The files of pictures that the app hasn't read. */
const listarObtidas = (): readonly File[] =>
  obtidas.exists ? obtidas.list().filter((item) => item instanceof File) : [];

const obter = (abrir: () => Promise<ImagePickerResult>): Promise<ImagemObtida | undefined> =>
  naBorda(async () => {
    const imagem = (await abrir()).assets?.[0];
    return imagem && retirar(new File(imagem.uri), imagem.fileName ?? undefined);
  });

async function retirar(arquivo: File, nome = arquivo.name): Promise<ImagemObtida> {
  const bytes = (await tratarArquivo(arquivo.uri, {})) ?? (await arquivo.bytes());
  arquivo.delete();
  return { nome, bytes };
}

/**
 * Each object of the library is released once it is done. Unless something here still refers to it, Android may end its
 * work halfway; and unpacked photos take some 50 MB each.
 */
async function tratarArquivo(uri: string, tratamento: Tratamento): Promise<Uint8Array | undefined> {
  const { quartosDeVolta = 0, qualidade = 1 } = tratamento;
  const leitura = ImageManipulator.manipulate(uri);
  if (quartosDeVolta) leitura.rotate(quartosDeVolta * 90);
  // Loading turns the picture upright. If it fails, it is no picture, or of a kind that this device can't read.
  const imagem = await leitura.renderAsync().catch(() => undefined);
  leitura.release();
  if (!imagem) return undefined;

  const { origem, largura, altura } = medidasDaImagem(imagem.width, imagem.height, tratamento);
  const mudanca = ImageManipulator.manipulate(imagem)
    .crop({ originX: origem.x, originY: origem.y, width: origem.largura, height: origem.altura })
    .resize({ width: largura, height: altura });
  const final = await mudanca.renderAsync();
  mudanca.release();
  imagem.release();
  // On a full disk, saving fails on iOS. Android then saves only the first part of the picture, and reports no failure.
  const { uri: salva } = await final
    .saveAsync({ format: SaveFormat.JPEG, compress: qualidade })
    .catch((cause) => Promise.reject(new SemEspacoException({ cause })));
  final.release();
  const arquivo = new File(salva);
  try {
    const bytes = await arquivo.bytes();
    const inteira = FIM_DO_JPEG.every((byte, i) => byte === bytes.at(i - FIM_DO_JPEG.length));
    if (!inteira) throw new SemEspacoException();
    return bytes;
  } finally {
    arquivo.delete();
  }
}
