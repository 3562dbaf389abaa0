import { readFileSync } from 'node:fs';
import vm from 'node:vm';
import { buildSync } from 'esbuild';
import type { Clock } from './Clock';

/** A view on the screen. Each change of it by the app makes a new object in the same family. */
export interface View {
  readonly name: string;
  readonly props: Readonly<Record<string, unknown>>;
  readonly children: readonly View[];
  readonly family: { readonly latest: View };
}

interface Device {
  /** Called with each view that the app makes or changes. */
  onView: (view: View) => void;
  onCommand: (view: View, command: string, data: readonly unknown[]) => void;
  find(is: (view: View) => boolean): View[];
  readonly root: readonly View[];
  textOf(view: View): string;
  labelOf(view: View): string;
  /** What the app has given to a view, with its functions. */
  propsOf(view: View): Readonly<Record<string, unknown>>;
  happen(view: View, event: string, data: unknown): void;
  tap(view: View): void;
  expoModule(name: string): { emit(event: string, data: unknown): void };
  emit(event: string, data: unknown): void;
  openScreens(): void;
  closeScreens(): void;
}

/** What the app's engine has of its own: a value from outside would be no `Promise` or `Error` to the app. */
interface Globals {
  readonly Promise: PromiseConstructor;
  readonly Error: ErrorConstructor;
  readonly JSON: JSON;
  readonly Uint8Array: Uint8ArrayConstructor;
  readonly ExpoCore: { readonly SharedObject: new () => object };
  readonly ErrorUtils?: { getGlobalHandler(): (error: unknown, isFatal: boolean) => void };
  readonly makeDevice: (of: object) => Device;
}

/** Modules by their names, each with its functions. */
export type Modules = Readonly<Record<string, object>>;
/** A part of the phone's system. */
export interface Part {
  /** The app starts. Gives the modules by which it asks this part. */
  start(engine: Engine): { readonly system?: Modules; readonly expo?: Modules };
}
/** The system's answer about something that people have allowed. */
export const granted = { granted: true, status: 'granted', canAskAgain: true, expires: 'never' };
export type Disk = Record<string, Uint8Array<ArrayBuffer>>;

const scripts = new Map<string, vm.Script>();
/** Compiles a file of code once, however many phones run it. */
function script(file: string, read = () => readFileSync(file, 'utf8')): vm.Script {
  const compiled = scripts.get(file) ?? new vm.Script(read(), { filename: file });
  scripts.set(file, compiled);
  return compiled;
}

/** The base classes of Expo's modules, which phones have in native code. */
const expoCore = () =>
  buildSync({
    entryPoints: ['./node_modules/expo-modules-core/src/polyfill/CoreModule.ts'],
    bundle: true,
    write: false,
    globalName: 'ExpoCore',
  }).outputFiles[0]?.text ?? '';

/** What the phones' engine has, and a context of Node lacks. */
const LIKE_ON_PHONES = `
  HermesInternal = { hasPromise: () => true, useEngineQueue: () => true, enablePromiseRejectionTracker() {}, getRuntimeProperties: () => ({}) };
  {
    const OfNode = Date;
    Date = class extends OfNode {
      constructor(...of) { super(...(of.length ? of : [now()])); }
      static now() { return now(); }
    };
  }
  TextEncoder = class {
    encode(text = '') { return new Uint8Array(utf8(String(text))); }
    encodeInto(text, into) {
      const bytes = utf8(text).subarray(0, into.length);
      into.set(bytes);
      return { read: text.length, written: bytes.length };
    }
  };
`;

/** The app's code, running. It hears of the system only through this object, and nothing more once the system has ended it. */
export class Engine {
  readonly globals: Globals;
  readonly device: Device;
  /**
   * Android holds back timers, but not events, while the app isn't in front (`JavaTimerManager.kt`). iPhones suspend the
   * app: what it should have heard comes when it goes on.
   */
  #state: 'runs' | 'without timers' | 'suspended' | 'ended' = 'runs';
  #late: (() => void)[] = [];

  /** @param crashes Gets what nothing in the app has caught. */
  constructor(
    readonly clock: Clock,
    bundle: string,
    disk: Disk,
    parts: readonly Part[],
    private readonly crashes: string[],
  ) {
    const now = () => clock.now;
    const log = process.env['LOGS'] ? console.log : () => {};
    const context = vm.createContext({
      now,
      performance: { now },
      nativePerformanceNow: now,
      ...this.timers(),
      utf8: (text: string) => Buffer.from(text),
      atob,
      btoa,
      console: { log, info: log, warn: log, debug: log, error: log, assert() {} },
    });
    vm.runInContext(LIKE_ON_PHONES, context);
    script('ExpoCore', expoCore).runInContext(context);
    script('phone/device.js').runInContext(context);
    this.globals = vm.runInContext('globalThis', context) as Globals;
    const modules = parts.map((part) => part.start(this));
    this.device = this.globals.makeDevice({
      after: (task: () => void, ms?: number) => clock.after(() => this.run(task), ms),
      cancel: (id: number) => clock.cancel(id),
      soon: (task: () => void) => void this.globals.Promise.resolve().then(() => this.run(task)),
      aside: (work: () => unknown) => work(),
      disk,
      system: Object.assign({}, ...modules.map(({ system }) => system)),
      expo: Object.assign({}, ...modules.map(({ expo }) => expo)),
    });
    this.run(() => script(bundle).runInContext(context));
    this.run(() => this.device.openScreens());
  }

  set state(state: 'runs' | 'without timers' | 'suspended' | 'ended') {
    this.#state = state;
    if (state !== 'runs') return;
    const late = this.#late;
    this.#late = [];
    // Whoever waits for the app's return hears of it first.
    for (const task of late) this.clock.after(task);
  }

  /** Runs a task in the app. */
  run(task: () => unknown): void {
    if (this.#state === 'ended') return;
    if (this.#state === 'suspended') return void this.#late.push(() => this.run(task));
    try {
      task();
    } catch (error) {
      this.crashes.push(String((error as Error).stack ?? error));
      this.globals.ErrorUtils?.getGlobalHandler()(error, true);
    }
  }

  /** The same value, made in the app's engine. */
  own<T>(value: T): T {
    return value === undefined ? value : (this.globals.JSON.parse(JSON.stringify(value)) as T);
  }

  /** Functions as native code has them: they give promises, records and errors of the app's engine. */
  native(functions: Readonly<Record<string, (...of: never[]) => unknown>>) {
    const { Promise: Own, Error: OwnError } = this.globals;
    const asNative =
      (work: (...of: never[]) => unknown) =>
      (...of: never[]) =>
        new Own((done, fail) => {
          new Promise((result) => result(work(...of))).then(
            (value) => this.run(() => done(this.own(value))),
            ({ message, code }) => this.run(() => fail(Object.assign(new OwnError(message), { code }))),
          );
        });
    return Object.fromEntries(Object.entries(functions).map(([name, work]) => [name, asNative(work)]));
  }

  /** Tells the app of an event of a view. */
  tell(view: View, event: string, data: object): void {
    this.device.happen(view, event, this.own(data));
  }

  /** Tells the app of an event of the system. */
  emit(event: string, data: unknown): void {
    this.run(() => this.device.emit(event, this.own(data)));
  }

  /** Tells the app of an event of one of Expo's modules. */
  emitExpo(module: string, event: string, data: unknown): void {
    this.run(() => this.device.expoModule(module).emit(event, this.own(data)));
  }

  private timers() {
    const running = new Map<number, number>();
    let last = 0;
    const start = (task: () => void, ms = 0, repeats = false) => {
      const id = ++last;
      const ring = () => {
        if (!running.has(id)) return;
        if (this.#state !== 'runs') return void this.#late.push(ring);
        if (repeats) running.set(id, this.clock.after(ring, Math.max(1, ms)));
        else running.delete(id);
        this.run(task);
      };
      running.set(id, this.clock.after(ring, ms));
      return id;
    };
    const stop = (id: number) => {
      this.clock.cancel(running.get(id) ?? 0);
      running.delete(id);
    };
    type Task = (...of: unknown[]) => void;
    return {
      setTimeout: (task: Task, ms?: number, ...of: unknown[]) => start(() => task(...of), ms),
      setInterval: (task: Task, ms?: number, ...of: unknown[]) => start(() => task(...of), ms, true),
      requestAnimationFrame: (task: Task) => start(() => task(this.clock.now), 16),
      clearTimeout: stop,
      clearInterval: stop,
      cancelAnimationFrame: stop,
    };
  }
}
