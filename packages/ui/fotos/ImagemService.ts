import { DataHora } from '#/base/DataHora';
import { ArquivoDeImagem } from '#/models/despesas';
import { ajustes } from '#/platform/ajustes';
import { imagens } from '#/platform/imagens';
import type { ImagemObtida } from '#/platform/imagens.tipos';

/** Nothing when the user takes no picture. It comes out upright. */
export const capturarDaCamera = async (usarCameraFrontal: boolean): Promise<ArquivoDeImagem | undefined> =>
  comNomeProprio(await imagens.fotografar({ frontal: usarCameraFrontal }));

export const capturarDaGaleria = async (): Promise<ArquivoDeImagem | undefined> =>
  comNomeProprio(await imagens.escolher());

/** What the app was waiting for when the system ended it behind the camera; ask at each start. */
export const capturaInterrompida = async (): Promise<ArquivoDeImagem | undefined> =>
  comNomeProprio(await imagens.interrompida());

/** Cameras give the same name again and again: the time tells one picture from the other. */
const comNomeProprio = (obtida: ImagemObtida | undefined): ArquivoDeImagem | undefined =>
  obtida && new ArquivoDeImagem({ name: `${DataHora.agora()}_${obtida.nome}`, imagem: obtida.bytes });

/** A new JPEG, turned clockwise; a picture that the device can't read stays as it is. */
export const rotacionarImagem = async (quartosDeVolta: number, bytes: Uint8Array): Promise<Uint8Array> =>
  (await imagens.tratar(bytes, { quartosDeVolta })) ?? bytes;

/** Where the back-end keeps a receipt's picture, and people's own. */
export const urlImagemComprovante = (id: number): string =>
  `${ajustes.enderecoDoBackend}/api/core.1/expense/comprovantes/${id}/imagem?`;
