import type { Engine, Part, View } from './Engine';

interface Field {
  text: string;
  /** How many keys it has got. */
  keys: number;
}

/**
 * The keyboard. Each key changes the text that a field really holds, and then the app hears of it. What the app answers is
 * shown only if no key has come meanwhile (`canUpdateWithEventCount` in `ReactEditText.java`).
 */
export class Keyboard implements Part {
  /** How long the app needs to hear of a key, and its answer to come back. */
  lateMs = 0;
  readonly #fields = new WeakMap<object, Field>();
  #engine: Engine | undefined;

  start(engine: Engine) {
    this.#engine = engine;
    return {};
  }

  /** The app sets a field's text, as an answer to the key with this number. */
  answer(view: View, [key, text]: readonly [number, string | null | undefined]): void {
    this.#engine?.clock.after(() => {
      const field = this.field(view);
      if (typeof text === 'string' && key >= field.keys) field.text = text;
    }, this.lateMs / 2);
  }

  shows(view: View): string {
    return this.field(view).text;
  }

  /** People change the text: with a key, with a word that the keyboard suggests, or by pasting. */
  change(view: View, edit: (text: string) => string): void {
    const field = this.field(view);
    field.text = edit(field.text);
    const event = { text: field.text, eventCount: ++field.keys, timeStamp: this.#engine?.clock.now };
    this.#engine?.clock.after(() => this.#engine?.tell(view, 'topChange', event), this.lateMs / 2);
  }

  private field({ family }: View): Field {
    const { text } = family.latest.props;
    const field = this.#fields.get(family) ?? { text: typeof text === 'string' ? text : '', keys: 0 };
    this.#fields.set(family, field);
    return field;
  }
}
