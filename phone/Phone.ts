import { existsSync, readdirSync } from 'node:fs';
import { Clock } from './Clock';
import { type Disk, Engine, type View } from './Engine';
import { generated } from './generated';
import { Keyboard } from './Keyboard';
import { Launcher, type Tap } from './Launcher';
import { Location } from './Location';
import { Network } from './Network';
import { Pictures } from './Pictures';
import { Reminders } from './Reminders';
import { Safe } from './Safe';
import { WebPages } from './WebPages';

export type System = 'android' | 'ios';
type Label = string | RegExp;

/** The app's code for a system. */
function bundleFor(system: System): string {
  const folder = `dist/phone/code/_expo/static/js/${system}`;
  const [file] = existsSync(folder) ? readdirSync(folder) : [];
  if (!file) throw new Error('Build the phones’ code first: npm run phones');
  return `${folder}/${file}`;
}

/**
 * A phone with the app on it: the app's own bundle for this system, on parts that keep the rules of the real ones. Each
 * is known from the libraries' own Kotlin, Java, Swift and Objective-C.
 */
export class Phone {
  readonly isAndroid: boolean;
  readonly clock = new Clock();
  readonly disk: Disk = {};
  readonly launcher = new Launcher(this);
  readonly location = new Location(this);
  readonly pictures = new Pictures(this);
  readonly reminders = new Reminders(this);
  readonly keyboard = new Keyboard();
  readonly network: Network;
  readonly web: WebPages;
  /** What nothing in the app has caught. */
  readonly crashes: string[] = [];
  /** Whether the app is on the screen. */
  inFront = false;
  readonly #safe = new Safe();
  #engine: Engine | undefined;
  #hasScreens = true;
  #suspension = 0;

  constructor(
    private readonly system: System,
    backend: string,
  ) {
    this.isAndroid = system === 'android';
    this.network = new Network(this, backend);
    this.web = new WebPages(this, backend);
  }

  /** The running app. */
  get app(): Engine {
    if (!this.#engine) throw new Error('The app doesn’t run');
    return this.#engine;
  }

  // The app is opened, left and ended

  async open(tap: Tap = {}): Promise<void> {
    this.inFront = true;
    if (this.#engine) {
      if (!this.#hasScreens) this.app.run(() => this.app.device.openScreens());
      this.launcher.tell(tap);
      this.comeBack();
    } else {
      this.launcher.find(tap);
      const parts = [
        this.launcher,
        this.location,
        this.pictures,
        this.reminders,
        this.keyboard,
        this.network,
        this.web,
        this.#safe,
      ];
      this.#engine = new Engine(this.clock, bundleFor(this.system), this.disk, parts, this.crashes);
      this.#engine.device.onCommand = (view, command, data) => {
        if (command === 'setTextAndSelection')
          this.keyboard.answer(view, data as Parameters<Keyboard['answer']>[1]);
        if (command === 'injectJavaScript') this.web.run(view, String(data[0]));
      };
      this.#engine.device.onView = (view) => this.web.notice(view);
    }
    this.#hasScreens = true;
    await this.clock.pass(2000);
  }

  /** Something else covers the app: another one, or on Android also a page or a question of the system. */
  cover(): void {
    this.inFront = false;
    this.app.emit('appStateDidChange', { app_state: 'background' });
    if (this.isAndroid) this.app.state = 'without timers';
  }

  /** The system asks people something. The app hears their answer before it is in front again. */
  async ask(): Promise<void> {
    if (this.isAndroid) this.cover();
    else this.app.emit('appStateDidChange', { app_state: 'inactive' });
    await this.clock.in(2000);
    this.clock.after(() => this.comeBack(), 5);
  }

  /** People go to another app, or lock the phone. */
  async leave(): Promise<void> {
    this.cover();
    if (!this.isAndroid) {
      const asksForTime = generated('AppDelegate.swift').includes('application.beginBackgroundTask');
      this.#suspension = this.clock.after(() => this.suspend(), asksForTime ? 30_000 : 5000);
    }
    await this.clock.pass(1000);
  }

  /** iPhones suspend an app that people have left, unless it records positions. */
  private suspend(): void {
    if (this.location.keepsAwake) return;
    this.app.state = 'suspended';
    this.network.cut();
  }

  comeBack(): void {
    this.inFront = true;
    this.clock.cancel(this.#suspension);
    this.app.state = 'runs';
    this.app.emit('appStateDidChange', { app_state: 'active' });
    this.location.resume();
  }

  /** The system ends the app, which people have left, as it needs the memory. */
  end(): void {
    this.app.state = 'ended';
    this.#engine = undefined;
    this.inFront = false;
    this.clock.cancel(this.#suspension);
    this.network.cut();
    this.location.interrupt();
  }

  /** People swipe the app out of the recent apps. Android lets it run on without its screens if it shows a lasting notice. */
  async swipeAway(): Promise<void> {
    await this.leave();
    const runsOn = this.isAndroid && this.location.keepsAwake;
    this.location.swipeAway();
    this.launcher.forget();
    if (!runsOn) this.end();
    else {
      this.app.device.closeScreens();
      this.#hasScreens = false;
    }
  }

  // People read, tap and type

  /** The view that lies above all others: a dialog, or the front screen. */
  private get front(): View | undefined {
    const { device } = this.app;
    const dialog = ({ props }: View) =>
      props['role'] === 'dialog' && props['pointerEvents'] !== 'none' && props['display'] !== 'none';
    return device.find(dialog).at(-1) ?? device.find(({ name }) => name === 'RNSScreen').at(-1);
  }

  /** What people read in front. */
  get screen(): string {
    const { device } = this.app;
    const read = (view: View): string[] =>
      /Paragraph|RCTText/.test(view.name) ? [device.textOf(view)] : view.children.flatMap(read);
    return this.front ? read(this.front).join(' | ') : '';
  }

  /** The message below all screens, such as of a failure. */
  get message(): string {
    const { device } = this.app;
    return device
      .find(({ props }) => props['testID'] === 'mensagem')
      .map(device.labelOf)
      .join();
  }

  async until<T>(find: () => T | undefined | false, otherwise: () => string, ms = 30_000): Promise<T> {
    for (const end = this.clock.now + ms; ; await this.clock.pass(100)) {
      const found = find();
      if (found) return found;
      if (this.clock.now > end) throw new Error(otherwise());
    }
  }

  see(text: RegExp): Promise<unknown> {
    return this.until(
      () => text.test(this.screen),
      () => `No ${text}, but: ${this.screen}`,
    );
  }

  /** The last view of a kind in front with this name, once it is there. */
  private find(kind: (view: View) => boolean, label: Label): Promise<View> {
    const { device } = this.app;
    const within = (view: View): View[] => [...(kind(view) ? [view] : []), ...view.children.flatMap(within)];
    const all = () => (this.front ? within(this.front) : []);
    const fits = (name: string) => (label instanceof RegExp ? label.test(name) : label === name);
    return this.until(
      () => all().findLast((view) => fits(device.labelOf(view))),
      () => `No ${label}, but: ${all().map(device.labelOf).filter(Boolean).join(' | ')}`,
    );
  }

  async tap(label: Label): Promise<void> {
    const { device } = this.app;
    device.tap(await this.find((view) => typeof device.propsOf(view)['onClick'] === 'function', label));
    await this.clock.pass(500);
  }

  field(label: Label): Promise<View> {
    return this.find(({ name }) => /TextInput/.test(name), label);
  }

  /** People type key by key, at the end of the text or in place of all of it. */
  async type(
    label: Label,
    keys: string,
    { replacing = false, everyMs = 150, restMs = 500 } = {},
  ): Promise<void> {
    const field = await this.field(label);
    this.app.tell(field, 'topFocus', {});
    for (const [i, key] of [...keys].entries()) {
      this.keyboard.change(field, (text) => (replacing && i === 0 ? key : text + key));
      await this.clock.pass(everyMs);
    }
    await this.clock.pass(restMs);
  }

  async text(label: Label): Promise<string> {
    return this.keyboard.shows(await this.field(label));
  }

  async login(user: string): Promise<void> {
    await this.type('Usuário', user);
    await this.type('Senha', 'Senha1');
    await this.tap('Login');
    await this.until(
      () => !/Login/.test(this.screen),
      () => 'People stay at the login',
    );
    await this.clock.pass(2000);
  }
}
