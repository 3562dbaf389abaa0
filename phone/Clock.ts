/**
 * The time of a made-up phone. It stands still while a test does something. While the test waits, it jumps from one event
 * to the next: waiting takes no time, and a busy machine changes nothing.
 */
export class Clock {
  now = Date.now();
  readonly #events = new Map<number, { readonly due: number; readonly happen: () => void }>();
  #last = 0;
  /** Work outside of the phone, such as the back-end's. The clock stands still until it has ended. */
  readonly #outside = new Set<Promise<unknown>>();

  after(happen: () => void, ms = 0): number {
    this.#events.set(++this.#last, { due: this.now + Math.max(0, ms || 0), happen });
    return this.#last;
  }

  cancel(id: number): void {
    this.#events.delete(id);
  }

  /** For the phone's own parts: ends after this time. */
  in(ms: number): Promise<void> {
    return new Promise((done) => {
      this.after(done, ms);
    });
  }

  outside<T>(work: Promise<T>): Promise<T> {
    const ended: Promise<unknown> = work.catch(() => undefined).finally(() => this.#outside.delete(ended));
    this.#outside.add(ended);
    return work;
  }

  /** For tests: lets this time pass. */
  async pass(ms: number): Promise<void> {
    const end = this.now + ms;
    for (;;) {
      // Promises go on first, then what comes from outside.
      await new Promise(setImmediate);
      if (this.#outside.size > 0) {
        await Promise.race(this.#outside);
        continue;
      }
      const [next] = [...this.#events].sort(([, a], [, b]) => a.due - b.due);
      if (!next || next[1].due > end) break;
      const [id, { due, happen }] = next;
      this.#events.delete(id);
      this.now = Math.max(this.now, due);
      happen();
    }
    this.now = end;
  }
}
