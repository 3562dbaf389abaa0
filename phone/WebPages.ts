import type { Engine, Part, View } from './Engine';
import type { Phone } from './Phone';

const isWebView = ({ name }: View): boolean => name === 'RNCWebView';

/**
 * Web pages in the app: react-native-webview and the cookie library. Of the pages' own scripts, only those that the app
 * puts there run. The back-end answers for every site.
 */
export class WebPages implements Part {
  /** The source of the page that is open. */
  source = '';
  /** The files that people got to share, by their names. */
  readonly shared = new Map<string, Uint8Array>();
  #address = '';
  /** By the sites that have set them. */
  readonly #cookies = new Map<string, string>();
  readonly #opened = new WeakSet<object>();

  constructor(
    private readonly phone: Phone,
    private readonly backend: string,
  ) {}

  start(engine: Engine) {
    return {
      system: {
        CookieManager: engine.native({
          clearAllStores: () => this.#cookies.clear(),
          getCookieHeader: (address: string, ofWebKit: boolean) =>
            (ofWebKit && this.#cookies.get(new URL(address).host)) || '',
        }),
      },
      expo: {
        ExpoSharing: engine.native({
          shareAsync: (address: string) => {
            const name = decodeURIComponent(address.slice(address.lastIndexOf('/') + 1));
            this.shared.set(name, this.phone.disk[address] ?? new Uint8Array());
          },
        }),
      },
    };
  }

  /** Whether people see the page, and no cover over it. */
  get isShown(): boolean {
    const seen = (views: readonly View[]): View[] =>
      views
        .filter(({ props }) => !props['accessibilityElementsHidden'])
        .flatMap((view) => [view, ...seen(view.children)]);
    return seen(this.phone.app.device.root).some(isWebView);
  }

  /** People wait until the page is there. */
  untilShown(): Promise<unknown> {
    return this.phone.until(
      () => this.isShown,
      () => 'The page stays covered',
    );
  }

  /** The app has made or changed a view. A new web view opens its first page. */
  notice(view: View): void {
    if (!isWebView(view) || this.#opened.has(view.family)) return;
    this.#opened.add(view.family);
    const { uri } = view.props['newSource'] as { readonly uri: string };
    this.phone.clock.after(() => void this.load(view, uri), 100);
  }

  /** People tap a file that WebKit can't show (`decidePolicyForNavigationResponse` in `RNCWebViewImpl.m`). */
  async tapFile(path: string): Promise<void> {
    const [view] = this.phone.app.device.find(isWebView);
    if (!view) throw new Error('No web page is open');
    const downloadUrl = new URL(path, this.#address).href;
    this.tell(view, 'topLoadingStart', downloadUrl);
    await this.phone.clock.pass(200);
    // Without this, the library says nothing more.
    if (view.props['hasOnFileDownload']) this.phone.app.tell(view, 'topFileDownload', { downloadUrl });
    await this.phone.clock.pass(2000);
  }

  /** The app runs a script in the open page. */
  run(view: View, script: string): void {
    const { origin } = new URL(this.#address);
    const location = { origin, replace: (address: string) => void this.load(view, address) };
    const console = { log: (text: string) => this.tell(view, 'topMessage', this.#address, { data: text }) };
    const fetch = (address: string, init: RequestInit) => this.request(address, this.#address, init);
    const page = { location, console, fetch, window: undefined, parent: undefined };
    new Function(...Object.keys(page), script)(...Object.values(page));
  }

  private async load(view: View, address: string): Promise<void> {
    this.tell(view, 'topLoadingStart', address);
    const source = await (await this.request(address, address)).text();
    Object.assign(this, { source });
    this.#address = address;
    this.tell(view, 'topLoadingFinish', address);
  }

  /** A page neither sends nor gets cookies of other sites. Android lets only those through that allow it. */
  private request(address: string, page: string, init: RequestInit = {}): Promise<Response> {
    const { host, pathname, search } = new URL(address);
    const isOwn = host === new URL(page).host;
    const cookie = isOwn && this.#cookies.get(host);
    const headers = { ...(init.headers as Record<string, string>), ...(cookie && { cookie }) };
    const answer = fetch(this.backend + pathname + search, { ...init, headers }).then((given) => {
      const [set] = given.headers.getSetCookie();
      if (set && isOwn) this.#cookies.set(host, set.replace(/;.*/, ''));
      return given;
    });
    return this.phone.clock.outside(answer);
  }

  private tell(view: View, event: string, url: string, more = {}): void {
    const page = {
      url,
      loading: event === 'topLoadingStart',
      title: '',
      canGoBack: false,
      canGoForward: false,
    };
    this.phone.app.tell(view, event, { ...page, lockIdentifier: 0, navigationType: 'other', ...more });
  }
}
