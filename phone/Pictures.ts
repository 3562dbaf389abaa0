import { type Engine, granted, type Part } from './Engine';
import type { Phone } from './Phone';

const JPEG = new Uint8Array(300_000).fill(7);
JPEG.set([0xff, 0xd8]);
JPEG.set([0xff, 0xd9], JPEG.length - 2);
const SIZE = { width: 3000, height: 4000 };

/** The camera and the gallery: expo-image-picker, expo-camera and expo-image-manipulator. */
export class Pictures implements Part {
  /** What people answer when the system asks for the camera. */
  allowCamera = true;
  /** How often the system has asked. After two refusals Android asks no more, iPhones after one. */
  questions = 0;
  /** Whether the gallery's photos lie on the phone, and not only in the cloud. */
  onPhone = true;
  /** Whether Android ends the app while the camera is open. The photo is taken all the same. */
  endsApp = false;
  #allowed = false;

  constructor(private readonly phone: Phone) {}

  start(engine: Engine) {
    const { phone } = this;
    let last = 0;
    const file = (folder: string) => {
      const uri = `file:///cache/${folder}/${++last}.jpeg`;
      phone.disk[uri] = JPEG;
      return uri;
    };
    const ask = {
      getCameraPermissionsAsync: () => this.state(),
      requestCameraPermissionsAsync: () => this.ask(),
    };
    const take = async () => {
      // Android has another app for this. An iPhone shows the camera inside ours.
      if (phone.isAndroid) phone.cover();
      await phone.clock.in(3000);
      const uri = file('ImagePicker');
      if (this.endsApp) phone.end();
      // The photo comes before the app is in front again.
      else if (phone.isAndroid) phone.clock.after(() => phone.comeBack(), 5);
      return { canceled: false, assets: [{ ...SIZE, uri, type: 'image' }] };
    };
    const release = () => {};
    const image = () => ({
      ...SIZE,
      release,
      ...engine.native({ saveAsync: () => ({ ...SIZE, uri: file('ImageManipulator') }) }),
    });
    const context = () => {
      const self = { release, renderAsync: () => engine.globals.Promise.resolve(image()) };
      return Object.assign(self, { rotate: () => self, crop: () => self, resize: () => self });
    };
    return {
      expo: {
        ExpoCamera: engine.native(ask),
        ExponentImagePicker: engine.native({
          ...ask,
          launchCameraAsync: () => {
            // `ImagePickerModule.kt` asks for the camera by itself, `ImagePickerModule.swift` doesn't.
            if (phone.isAndroid) this.ask();
            if (!this.#allowed) throw new Error('User rejected permissions');
            return take();
          },
          launchImageLibraryAsync: () => {
            if (!this.onPhone) throw new Error('Failed to read an image');
            return take();
          },
        }),
        ExpoImageManipulator: { manipulate: context },
      },
    };
  }

  private get forGood(): boolean {
    return !this.#allowed && this.questions >= (this.phone.isAndroid ? 2 : 1);
  }

  private ask() {
    if (!this.#allowed && !this.forGood) {
      this.questions++;
      this.#allowed = this.allowCamera;
    }
    return this.state();
  }

  private state() {
    const status = this.#allowed ? 'granted' : 'denied';
    return { ...granted, granted: this.#allowed, status, canAskAgain: !this.forGood };
  }
}
