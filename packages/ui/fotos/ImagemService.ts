import { DataHora } from '#/base/DataHora';
import { ArquivoDeImagem } from '#/models/despesas';
import { ajustes } from '#/platform/ajustes';
import { imagens } from '#/platform/imagens';
import type { ImagemObtida } from '#/platform/imagens.tipos';

/** Opens the camera. Gives an upright picture, or nothing if people cancel. */
export const capturarDaCamera = async (usarCameraFrontal: boolean): Promise<ArquivoDeImagem | undefined> =>
  comNomeProprio(await imagens.fotografar({ frontal: usarCameraFrontal }));

export const capturarDaGaleria = async (): Promise<ArquivoDeImagem | undefined> =>
  comNomeProprio(await imagens.escolher());

/** The picture that was lost because the system ended the app while the camera was open. Ask at each start. */
export const capturaInterrompida = async (): Promise<ArquivoDeImagem | undefined> =>
  comNomeProprio(await imagens.interrompida());

/** Adds the time to the name: cameras give several pictures the same one. */
const comNomeProprio = (obtida: ImagemObtida | undefined): ArquivoDeImagem | undefined =>
  obtida && new ArquivoDeImagem({ name: `${DataHora.agora()}_${obtida.nome}`, imagem: obtida.bytes });

/** Turns a picture clockwise and gives a new JPEG. A picture that the device can't read stays as it is. */
export const rotacionarImagem = async (quartosDeVolta: number, bytes: Uint8Array): Promise<Uint8Array> =>
  (await imagens.tratar(bytes, { quartosDeVolta })) ?? bytes;

/** The address of a picture in the back-end: of a receipt, or of a person. */
export const urlImagemComprovante = (id: number): string =>
  `${ajustes.enderecoDoBackend}/api/core.1/expense/comprovantes/${id}/imagem?`;
