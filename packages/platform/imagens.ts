import { randomUUID } from 'expo-crypto';
import { File, Paths } from 'expo-file-system';
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import {
  CameraType,
  getPendingResultAsync,
  type ImagePickerErrorResult,
  type ImagePickerResult,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
} from 'expo-image-picker';
import { GeneralException } from '#/base/falhas';
import { naBorda } from './borda';
import type { ImagemObtida, Imagens, Tratamento } from './imagens.tipos';
import { medidasDaImagem } from './medidasDaImagem';

export const imagens: Imagens = {
  fotografar: ({ frontal }) =>
    obter(async () => {
      // On iPhones the camera stays closed unless the picker itself has asked.
      await requestCameraPermissionsAsync();
      return launchCameraAsync({ cameraType: frontal ? CameraType.front : CameraType.back });
    }),

  escolher: () => obter(launchImageLibraryAsync),

  interrompida: () => obter(getPendingResultAsync),

  tratar: (bytes, tratamento = {}) =>
    naBorda(async () => {
      const arquivo = new File(Paths.cache, randomUUID());
      try {
        arquivo.write(bytes);
        return await tratarArquivo(arquivo.uri, tratamento);
      } finally {
        if (arquivo.exists) arquivo.delete();
      }
    }),
};

type Resposta = ImagePickerResult | ImagePickerErrorResult | null;

const obter = (abrir: () => Promise<Resposta>): Promise<ImagemObtida | undefined> =>
  naBorda(async () => {
    const resposta = await abrir();
    if (resposta && 'code' in resposta) throw new GeneralException(resposta.message);
    const imagem = resposta?.assets?.[0];
    if (!imagem) return undefined;
    const arquivo = new File(imagem.uri);
    return {
      nome: imagem.fileName ?? arquivo.name,
      bytes: (await tratarArquivo(imagem.uri, {})) ?? (await arquivo.bytes()),
    };
  });

async function tratarArquivo(uri: string, tratamento: Tratamento): Promise<Uint8Array | undefined> {
  const { quartosDeVolta = 0, qualidade = 1 } = tratamento;
  const leitura = ImageManipulator.manipulate(uri);
  if (quartosDeVolta) leitura.rotate(quartosDeVolta * 90);
  // Loading turns it upright; what fails here is no picture, or none that this device knows.
  const imagem = await leitura.renderAsync().catch(() => undefined);
  if (!imagem) return undefined;

  const { origem, largura, altura } = medidasDaImagem(imagem.width, imagem.height, tratamento);
  const final = await ImageManipulator.manipulate(imagem)
    .crop({ originX: origem.x, originY: origem.y, width: origem.largura, height: origem.altura })
    .resize({ width: largura, height: altura })
    .renderAsync();
  const arquivo = new File((await final.saveAsync({ format: SaveFormat.JPEG, compress: qualidade })).uri);
  try {
    return await arquivo.bytes();
  } finally {
    arquivo.delete();
  }
}
