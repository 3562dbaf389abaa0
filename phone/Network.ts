/*
 * Carries the app's requests to the test's back-end with Node's own `fetch`. Both ways in, Expo's
 * request objects and React Native's numbered requests with events, end in `send`, which waits on
 * the phone's clock and then holds that clock still until the real answer has come. A connection
 * stays in one shared set while its request is under way, so that `cut` can break them all
 * together. Answers go back through the engine, which makes them values of the app's own kind.
 */
import type { Engine, Part } from './Engine';
import type { Phone } from './Phone';

/** The back-end's address in the bundles. They are built once, and each test has a back-end of its own. */
const BUILT_FOR = 'http://backend';

interface Request {
  readonly method: string;
  readonly headers: readonly (readonly [string, string])[];
  readonly body?: Uint8Array<ArrayBuffer> | string | undefined;
}

/** The network: `expo/fetch` for most requests, React Native's own module for files. */
export class Network implements Part {
  #type: 'wifi' | 'none' = 'wifi';
  /** How long a file takes. */
  uploadMs = 0;
  readonly #open = new Set<AbortController>();

  constructor(
    private readonly phone: Phone,
    private readonly backend: string,
  ) {}

  /** The phone finds a network, or loses it. */
  change(type: 'wifi' | 'none'): void {
    // The type changes first, so a request that the app starts on hearing of the loss fails in
    // `send` before any waiting.
    this.#type = type;
    if (type === 'none') this.cut();
    this.phone.app.emit('netInfo.networkStatusDidChange', this.state());
  }

  private state() {
    return { type: this.#type, isConnected: this.#type !== 'none', details: {} };
  }

  /** The system has suspended or ended the app: its connections die. */
  cut(): void {
    for (const connection of this.#open) connection.abort();
  }

  private async send(url: string, { method, headers, body }: Request, connection: AbortController, ms = 0) {
    // Added before the wait, so `cut` also reaches a request that hasn't left yet.
    this.#open.add(connection);
    const { signal } = connection;
    try {
      if (this.#type === 'none') throw new Error('The network connection was lost.');
      // An abort doesn't shorten this wait: a file with `uploadMs` 1000 that is cut after 400
      // fails at 1000.
      await this.phone.clock.in(ms);
      signal.throwIfAborted();
      const answer = this.phone.clock.outside(
        (async () => {
          const given = await fetch(url.replace(BUILT_FOR, this.backend), {
            method,
            signal,
            body: body ?? null,
            // Node makes this header by itself.
            headers: Object.fromEntries(headers.filter(([name]) => name !== 'keep-alive')),
          });
          // The bytes are read inside the outside work too, or the clock could jump on while they
          // are still coming.
          return { given, bytes: new Uint8Array(await given.arrayBuffer()) };
        })(),
      );
      const { given, bytes } = await answer;
      signal.throwIfAborted();
      return { status: given.status, url: given.url, headers: [...given.headers], bytes };
    } finally {
      this.#open.delete(connection);
    }
  }

  start(engine: Engine) {
    const { SharedObject } = engine.globals.ExpoCore;
    const send = this.send.bind(this);
    const { isAndroid } = this.phone;
    type Answer = Awaited<ReturnType<typeof send>>;
    class NativeResponse extends SharedObject {
      /**
       * Undefined until `start` has succeeded: till then the getters give undefined, and
       * `startStreaming` gives no bytes.
       */
      answer: Answer | undefined;
      get _rawHeaders() {
        return engine.own(this.answer?.headers);
      }
      get status() {
        return this.answer?.status;
      }
      get url() {
        return this.answer?.url;
      }
      readonly statusText = '';
      readonly redirected = false;
      /** Gives all bytes at once, as the system does if they are there by then. */
      startStreaming() {
        return engine.globals.Promise.resolve(new engine.globals.Uint8Array(this.answer?.bytes ?? []));
      }
    }
    class NativeRequest extends SharedObject {
      readonly #connection = new AbortController();
      constructor(readonly response: NativeResponse) {
        super();
      }
      start(url: string, { method, headers }: Request, body: Uint8Array | null) {
        const { start } = engine.native({
          start: async () => {
            const sent = { method, headers: [...headers], body: body ? Buffer.from(body) : undefined };
            // The response is filled before the app's promise is fulfilled, so its status is there
            // when the app goes on.
            this.response.answer = await send(url, sent, this.#connection);
          },
        });
        return start?.();
      }
      cancel() {
        this.#connection.abort();
      }
    }
    const uploads = new Map<number, AbortController>();
    const upload = async (
      id: number,
      url: string,
      method: string,
      headers: Request['headers'],
      data: { readonly uri?: string; readonly string?: string },
    ) => {
      const connection = new AbortController();
      uploads.set(id, connection);
      // While the app is suspended, the engine keeps these events for its return; once the app has
      // ended, they are dropped.
      const tell = (event: string, ...of: unknown[]) => engine.emit(event, [id, ...of]);
      try {
        const body = data.uri ? this.phone.disk[data.uri] : data.string;
        const answer = await send(url, { method, headers, body }, connection, this.uploadMs);
        const length = body?.length ?? 0;
        // The app hears nothing until the whole answer is there. Then its parts come in this
        // order, with the completion last.
        tell('didSendNetworkData', length, length);
        tell('didReceiveNetworkResponse', answer.status, Object.fromEntries(answer.headers), answer.url);
        tell('didReceiveNetworkData', Buffer.from(answer.bytes).toString('base64'));
        tell('didCompleteNetworkResponse', null, false);
      } catch {
        // No network, a cut and an abort by the app all end with this same error. Nobody awaits
        // `upload`, so a failed request has to end here as an event.
        tell('didCompleteNetworkResponse', 'The network connection was lost.', false);
      }
    };
    let last = 0;
    type Data = { readonly uri?: string; readonly string?: string };
    // On Android the app brings the id itself. On an iPhone the id is made here and given through
    // `tellId`, before any event that carries it.
    const sendRequest = isAndroid
      ? (method: string, url: string, id: number, headers: [string, string][], data: Data) =>
          void upload(id, url, method, [...headers], data)
      : (
          { method, url, headers, data }: { method: string; url: string; headers: object; data: Data },
          tellId: (id: number) => void,
        ) => {
          tellId(++last);
          void upload(last, url, method, Object.entries(headers), data);
        };
    return {
      system: {
        Networking: { sendRequest, abortRequest: (id: number) => uploads.get(id)?.abort() },
        RNCNetInfo: engine.native({
          getCurrentState: () => this.state(),
        }),
      },
      expo: { ExpoFetchModule: { NativeRequest, NativeResponse } },
    };
  }
}
