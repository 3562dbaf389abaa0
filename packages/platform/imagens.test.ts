/*
 * Tests what the phone's picture code does with files that the camera leaves behind, when a photo
 * was lost, the disk is full or a photo ends the app. `fotos` plays the disk, as a map from names
 * to sizes, and the mocked libraries read and change it. `religar` loads the code again while that
 * disk stays. The tests share the disk and the mocks, so the later ones clear or replace what they
 * need.
 */
import { expect, test, vi } from 'vitest';
import { SemEspacoException } from '#/base/falhas';
import type { Imagens } from './imagens.tipos';

/**
 * Vitest moves `vi.mock` above the imports, so what its factories use must be hoisted as well.
 */
const { fotos, camera, renderAsync } = vi.hoisted(() => ({
  fotos: new Map<string, number>(),
  camera: vi.fn(),
  renderAsync: vi.fn(),
}));

vi.mock('expo-crypto', () => ({}));
vi.mock('expo-image-picker', () => ({
  CameraType: {},
  requestCameraPermissionsAsync: vi.fn(),
  launchCameraAsync: camera,
}));
vi.mock('expo-image-manipulator', () => {
  // One object serves for both reading and changing, so `renderAsync` decides how either step
  // ends.
  const leitura = { crop: () => leitura, resize: () => leitura, renderAsync, release: vi.fn() };
  return { ImageManipulator: { manipulate: () => leitura }, SaveFormat: {} };
});
vi.mock('expo-file-system', () => {
  class File {
    name: string;
    constructor(...caminho: readonly unknown[]) {
      // Only the last part of a path counts, so a uri and a file in a folder meet under the same
      // name.
      this.name = String(caminho.at(-1));
    }
    get size() {
      return fotos.get(this.name);
    }
    /**
     * The contents are zeros, as many as the size says.
     */
    bytes = async () => new Uint8Array(this.size ?? 0);
    delete = () => fotos.delete(this.name);
    /** From then on, this object stands for the file at its new place. */
    moveSync({ name }: File) {
      fotos.set(name, this.size ?? 0);
      this.delete();
      this.name = name;
    }
  }
  class Directory {
    exists = true;
    list = () => [...fotos.keys()].map((nome) => new File(nome));
  }
  return { File, Directory, Paths: {} };
});

// A fixed path would load the browser's version of this module.
const doTelefone = './imagens.ts';
const carregar = async (): Promise<Imagens> => (await import(/* @vite-ignore */ doTelefone)).imagens;
const imagens = await carregar();
/** Starts the app again. */
const religar = () => {
  // `procurada` is false again in the new module, but `fotos` lives outside it, as a disk outlives
  // the app.
  vi.resetModules();
  return carregar();
};

test('the camera’s files are deleted once they are read, so what is left at the next start is the lost photo', async () => {
  // This device can't turn any picture, so pictures stay as they are.
  renderAsync.mockRejectedValue(new Error());
  fotos.set('vazia.jpeg', 0).set('perdida.jpeg', 9);
  expect(await imagens.interrompida()).toEqual({ nome: 'perdida.jpeg', bytes: new Uint8Array(9) });
  expect(fotos.size).toBe(0);

  fotos.set('de quem saiu.jpeg', 7);
  await imagens.esquecerInterrompida();
  expect(fotos.size).toBe(0);

  // The search has already run since this start, so a new photo isn't taken for a lost one.
  fotos.set('nova.jpeg', 5);
  expect(await imagens.interrompida()).toBeUndefined();
  camera.mockResolvedValue({ assets: [{ uri: 'nova.jpeg', fileName: 'IMG_1.jpg' }] });
  expect(await imagens.fotografar({ frontal: false })).toEqual({
    nome: 'IMG_1.jpg',
    bytes: new Uint8Array(5),
  });
  expect(fotos.size).toBe(0);
});

test.each([
  ['ends after half the picture', () => Promise.resolve({ uri: 'metade.jpg' })],
  ['fails', () => Promise.reject(new Error())],
])(
  'if the disk is full and saving %s, people hear of it, and the camera’s file stays for the next start',
  async (_, salvar) => {
    const saveAsync = () => {
      // Seven zeros lack the end of a JPEG, which is how a half-saved picture is noticed.
      fotos.set('metade.jpg', 7);
      return salvar();
    };
    renderAsync.mockResolvedValue({ width: 1, height: 1, saveAsync, release: vi.fn() });
    fotos.set('nova.jpeg', 9);
    camera.mockResolvedValue({ assets: [{ uri: 'nova.jpeg' }] });
    await expect(imagens.fotografar({ frontal: false })).rejects.toThrow(SemEspacoException);
    // The failure comes before the camera's file would be deleted.
    expect(fotos.has('nova.jpeg')).toBe(true);
  },
);

test('a lost photo that is too large for the phone ends the app only once', async () => {
  fotos.clear();
  fotos.set('enorme.jpeg', 9);
  // A promise that never settles stands for an app that ended while unpacking. The reset also sets
  // the count of calls back to zero.
  renderAsync.mockReset().mockReturnValueOnce(new Promise(() => {}));
  void (await religar()).interrompida();
  // By now the file bears the mark of a tried one.
  await vi.waitFor(() => expect(renderAsync).toHaveBeenCalledOnce());
  // The second start deletes the marked file without unpacking it, so the count stays at 1.
  expect(await (await religar()).interrompida()).toBeUndefined();
  expect([renderAsync.mock.calls.length, fotos.size]).toEqual([1, 0]);
});

test('a lost photo for which the disk has no room is there again at the next start', async () => {
  fotos.clear();
  fotos.set('perdida.jpeg', 9);
  const saveAsync = () => Promise.reject(new Error());
  renderAsync.mockResolvedValue({ width: 1, height: 1, saveAsync, release: vi.fn() });
  // Compares the name, since the reloaded modules have a class of their own, for which
  // `toThrow(SemEspacoException)` would fail.
  await expect((await religar()).interrompida()).rejects.toMatchObject({ name: 'SemEspacoException' });
  renderAsync.mockRejectedValue(new Error());
  // The failure gave the file its old name back; under the marked one, this start would have
  // deleted it.
  expect(await (await religar()).interrompida()).toMatchObject({ nome: 'perdida.jpeg' });
});
