import { expect, test, vi } from 'vitest';
import type { Imagens } from './imagens.tipos';

const { fotos, camera } = vi.hoisted(() => ({ fotos: new Map<string, number>(), camera: vi.fn() }));

vi.mock('expo-crypto', () => ({}));
vi.mock('expo-image-picker', () => ({
  CameraType: {},
  requestCameraPermissionsAsync: vi.fn(),
  launchCameraAsync: camera,
}));
// This device can't turn any picture, so pictures stay as they are.
vi.mock('expo-image-manipulator', () => ({
  ImageManipulator: { manipulate: () => ({ renderAsync: () => Promise.reject(new Error()) }) },
}));
vi.mock('expo-file-system', () => {
  class File {
    constructor(readonly name: string) {}
    get size() {
      return fotos.get(this.name);
    }
    bytes = async () => new Uint8Array(this.size ?? 0);
    delete = () => fotos.delete(this.name);
  }
  class Directory {
    exists = true;
    list = () => [...fotos.keys()].map((nome) => new File(nome));
  }
  return { File, Directory, Paths: {} };
});

test('the camera’s files are deleted once they are read, so what is left at the next start is the lost photo', async () => {
  // A fixed path would load the browser's version of this module.
  const doTelefone = './imagens.ts';
  const { imagens } = (await import(/* @vite-ignore */ doTelefone)) as { imagens: Imagens };
  fotos.set('vazia.jpeg', 0).set('perdida.jpeg', 9);
  expect(await imagens.interrompida()).toEqual({ nome: 'perdida.jpeg', bytes: new Uint8Array(9) });
  expect(fotos.size).toBe(0);

  fotos.set('nova.jpeg', 5);
  expect(await imagens.interrompida()).toBeUndefined();
  camera.mockResolvedValue({ assets: [{ uri: 'nova.jpeg', fileName: 'IMG_1.jpg' }] });
  expect(await imagens.fotografar({ frontal: false })).toEqual({
    nome: 'IMG_1.jpg',
    bytes: new Uint8Array(5),
  });
  expect(fotos.size).toBe(0);
});
