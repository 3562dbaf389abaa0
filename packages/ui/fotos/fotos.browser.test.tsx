/*
 * Checks in a browser how people choose, turn and share pictures, by tapping the real buttons and
 * reading the texts on the screen. Spies stand in for the camera, the gallery and the sharing,
 * while the turning tests load a drawn receipt through a cache in memory. Most tests keep the
 * promise of the sheet or page they open, act on it and only then await it, since it settles when
 * the sheet or page closes.
 */
import { cleanup, fireEvent, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Escopo } from '#/base/Escopo';
import { SemEspacoException } from '#/base/falhas';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { ImagemEmCacheStore } from '#/core/store/caixas';
import { compartilhamento } from '#/platform/compartilhamento';
import { imagens } from '#/platform/imagens';
import { ImagemEmCacheRepository } from '#/ui/avatares/ImagemEmCacheRepository';
import type { ImagensDataSource } from '#/ui/avatares/ImagensDataSource';
import { fecharSobreposicoes, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { abrirRotacaoDeImagem } from './abrirRotacaoDeImagem';
import { abrirVisualizadorDeImagem } from './abrirVisualizadorDeImagem';
import { escolherImagem } from './escolherImagem';

// Overlays are closed while the tree that shows them is still mounted, and `cleanup` takes that
// tree away afterwards.
afterEach(async () => {
  vi.restoreAllMocks();
  await fecharSobreposicoes();
  cleanup();
});

/**
 * These three bytes are no real JPEG. The camera test only expects them to come back unchanged.
 */
const foto = { nome: 'IMG_1.jpg', bytes: new Uint8Array([1, 2, 3]) };
/**
 * Waits for the option to appear before it taps, since the sheet may not be drawn yet when
 * `escolherImagem` returns.
 */
const escolher = async (origem: string) =>
  userEvent.click(await screen.findByRole('menuitem', { name: origem }));

test('two photos with the same name from the camera get different names', async () => {
  const fotografar = vi.spyOn(imagens, 'fotografar').mockResolvedValue(foto);
  renderComSobreposicoes();
  const nomes: (string | undefined)[] = [];
  // Both rounds get the same `foto`, so a difference between the names can only come from what the
  // code adds.
  for (const _ of [1, 2]) {
    const escolhida = escolherImagem({ usarCameraFrontal: true });
    await escolher('Câmera');
    const imagem = await escolhida;
    expect(imagem?.imagem).toEqual(foto.bytes);
    nomes.push(imagem?.name);
    await fecharSobreposicoes();
  }
  // The name is a date and time, an underscore and the camera's own name.
  expect(nomes[0]).toMatch(/^\d{4}-\d\d-\d\dT[\d:.]+_IMG_1\.jpg$/);
  expect(nomes[1]).not.toBe(nomes[0]);
  expect(fotografar).toHaveBeenCalledWith({ frontal: true });
});

/**
 * Giving up is a normal result without a picture, while `falhar` rejects. Only the second may lead
 * to an explanation.
 */
const desistir = () => Promise.resolve(undefined);
const falhar = () => Promise.reject(new Error());

// Each row holds the option to tap, how the platform answers and the text that must appear, where
// undefined means no text.
test.each([
  ['people give up the gallery', 'Galeria', desistir, undefined],
  ['the gallery fails, such as offline', 'Galeria', falhar, 'Imagem indisponível'],
  ['the camera is refused', 'Câmera', falhar, 'Abrir ajustes'],
] as const)('nothing comes back if %s; only a failure is explained', async (_, origem, abrir, explicacao) => {
  vi.spyOn(imagens, 'escolher').mockImplementation(abrir);
  vi.spyOn(imagens, 'fotografar').mockImplementation(abrir);
  renderComSobreposicoes();
  const escolhida = escolherImagem({ usarCameraFrontal: false });
  await escolher(origem);
  expect(await escolhida).toBeUndefined();
  await waitFor(() => expect(screen.queryByRole('menuitem')).toBeNull());
  // Both texts are counted in every row, so a refused camera must open its dialog without also
  // showing the gallery's message.
  for (const texto of ['Imagem indisponível', 'Abrir ajustes']) {
    expect(screen.queryAllByText(texto)).toHaveLength(texto === explicacao ? 1 : 0);
  }
});

test('people whose phone is too full for a photo hear that, not that the app may not use the camera', async () => {
  // A plain error from the camera would open the permission dialog, as in the table above. Lack of
  // space has to win over that.
  vi.spyOn(imagens, 'fotografar').mockRejectedValue(new SemEspacoException());
  renderComSobreposicoes();
  const escolhida = escolherImagem({ usarCameraFrontal: false });
  await escolher('Câmera');
  expect(await escolhida).toBeUndefined();
  await screen.findByText(/^O aparelho está sem espaço/);
  expect(screen.queryByText('Abrir ajustes')).toBeNull();
});

test('a file with nothing in it doesn’t count as a photo, and people hear that', async () => {
  // The platform succeeds here but gives 0 bytes, so the message comes from the length check in
  // `ouExplicar`, not from its `catch`.
  vi.spyOn(imagens, 'escolher').mockResolvedValue({ ...foto, bytes: new Uint8Array() });
  renderComSobreposicoes();
  const escolhida = escolherImagem({ usarCameraFrontal: false });
  await escolher('Galeria');
  expect(await escolhida).toBeUndefined();
  await screen.findByText('Imagem indisponível');
});

/** Draws a receipt that lies on its side. */
async function desenharRecibo(): Promise<Uint8Array> {
  // The sides differ so that a quarter turn can be measured: 80 by 40 becomes 40 by 80.
  const tela = new OffscreenCanvas(80, 40);
  tela.getContext('2d')?.fillRect(0, 0, 80, 40);
  const jpeg = await tela.convertToBlob({ type: 'image/jpeg' });
  return new Uint8Array(await jpeg.arrayBuffer());
}

const medidas = async (imagem: Uint8Array) => {
  // Decoding also proves that the saved bytes are still a readable picture.
  const { width, height } = await createImageBitmap(new Blob([new Uint8Array(imagem)]));
  return [width, height];
};

/**
 * Two turns to the left and six to the right. The count goes 3, 2, 3, 0, 1, 2, 3, 0, so it passes
 * 0 in both directions and ends there.
 */
const SEM_GIRO = [-1, -1, 1, 1, 1, 1, 1, 1];

// Each row holds the turns, the answer to tap and the width and height of what is saved. Without
// an answer, no question may come.
test.each([
  ['a turned picture is saved', [1], 'Sim', [40, 80]],
  ['a turned picture isn’t saved if people say no', [-1], 'Não', undefined],
  ['people who turn a picture back aren’t asked', SEM_GIRO, undefined, undefined],
])('%s', async (_, giros, resposta, salva) => {
  const rede = { baixar: desenharRecibo } as unknown as ImagensDataSource;
  const imagens = new ImagemEmCacheRepository(rede, new ImagemEmCacheStore(armazemEmMemoria()));
  renderComSobreposicoes(
    null,
    new Escopo().prover(ImagemEmCacheRepository, () => imagens),
  );
  const aoConfirmar = vi.fn();
  const pagina = abrirRotacaoDeImagem({ url: 'recibo', aoConfirmar });
  // The bar's order is back, left, right. No options are given, so no menu button follows.
  const [voltar, esquerda, direita] = await screen.findAllByRole('button');
  // The buttons are disabled until the picture has loaded, and earlier clicks would be lost.
  await waitFor(() => expect(direita?.ariaDisabled).not.toBe('true'));
  // The clicks don't wait for the turned bytes, so the page is also left while a turn may still be
  // running.
  for (const giro of giros) fireEvent.click((giro > 0 ? direita : esquerda) as Element);
  fireEvent.click(voltar as Element);
  if (resposta) fireEvent.click(await screen.findByText(resposta));
  // In the row without an answer, an unexpected question would keep the page open and this would
  // never settle.
  await pagina;
  // The page closes before the turned bytes are handed over, so the call may come a little after
  // `pagina` settles.
  await waitFor(() => expect(aoConfirmar).toHaveBeenCalledTimes(salva ? 1 : 0));
  if (salva) expect(await medidas(aoConfirmar.mock.lastCall?.[0])).toEqual(salva);
});

test('a picture that could not be turned stays as it was, and people hear why', async () => {
  vi.spyOn(imagens, 'tratar').mockRejectedValue(new SemEspacoException());
  const rede = { baixar: desenharRecibo } as unknown as ImagensDataSource;
  // Not named `imagens` as in the test above, because here that name must mean the platform module
  // whose `tratar` fails.
  const guardadas = new ImagemEmCacheRepository(rede, new ImagemEmCacheStore(armazemEmMemoria()));
  renderComSobreposicoes(
    null,
    new Escopo().prover(ImagemEmCacheRepository, () => guardadas),
  );
  const aoConfirmar = vi.fn();
  const pagina = abrirRotacaoDeImagem({ url: 'recibo', aoConfirmar });
  const [voltar, , direita] = await screen.findAllByRole('button');
  await waitFor(() => expect(direita?.ariaDisabled).not.toBe('true'));
  fireEvent.click(direita as Element);
  await screen.findByText(/^O aparelho está sem espaço/);
  // People aren't asked whether to save it.
  fireEvent.click(voltar as Element);
  // Settles only if the failed turn put the count back to 0. Otherwise `sair` would wait for an
  // answer that nobody gives.
  await pagina;
  expect(aoConfirmar).not.toHaveBeenCalled();
});

test('a picture that could not be shared can be shared again', async () => {
  const compartilhar = vi
    .spyOn(compartilhamento, 'compartilhar')
    .mockRejectedValueOnce(new Error('sem espaço'))
    .mockResolvedValue();
  renderComSobreposicoes();
  // Given as bytes, since the share button is missing for an address. The page isn't awaited, as
  // it stays open for the second tap.
  abrirVisualizadorDeImagem({ imagem: await desenharRecibo() });
  const botao = await screen.findByRole('button', { name: 'Compartilhar' });
  await userEvent.click(botao);
  await screen.findByText('Algo deu errado. Tente novamente.');
  await userEvent.click(botao);
  // A button that stayed disabled would ignore the second tap and leave the count at 1.
  await waitFor(() => expect(compartilhar).toHaveBeenCalledTimes(2));
});
