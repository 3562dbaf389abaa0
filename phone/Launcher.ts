import type { Engine, Part } from './Engine';
import { generated } from './generated';
import type { Phone } from './Phone';

/** What people tap to open the app: a link, the title of one of the icon's shortcuts, or just the icon. */
export interface Tap {
  readonly link?: string;
  readonly shortcut?: string;
  /** Whether they choose the app among the recent ones instead. */
  readonly inRecentApps?: boolean;
}

/** Opens the app, and what the app wants to open elsewhere: React Native's `Linking` and expo-quick-actions. */
export class Launcher implements Part {
  /** The addresses that the app has opened elsewhere. */
  readonly opened: string[] = [];
  /** The names of the icon's shortcuts, by their titles. */
  readonly #shortcuts = new Map<string, string>();
  /** What the app finds when it starts. */
  #found: Tap = {};
  /** What has opened the screens that Android keeps for an ended app. */
  #kept: Tap | undefined;

  constructor(private readonly phone: Phone) {}

  start(engine: Engine) {
    const { link, shortcut } = this.#found;
    const links = engine.native({
      getInitialURL: () => link ?? null,
      canOpenURL: () => true,
      openURL: (address: string) => this.opened.push(address) > 0,
      openSettings: () => this.phone.reminders.openSettings(),
    });
    const initial = shortcut ? engine.own({ id: this.#shortcuts.get(shortcut) }) : undefined;
    const setItems = (items: readonly { readonly id: string; readonly title: string }[]) => {
      for (const { id, title } of items) this.#shortcuts.set(title, id);
    };
    return {
      system: { IntentAndroid: links, LinkingManager: links },
      expo: { ExpoQuickActions: { initial, ...engine.native({ setItems }) } },
    };
  }

  /** People tap this, and the app has to start. */
  find(tap: Tap): void {
    this.#found = this.phone.isAndroid && this.#kept ? this.inKeptScreens(this.#kept, tap) : tap;
    this.#kept ??= tap;
  }

  /**
   * Android opens the screens of an ended app with what first opened them, unless our own activity forgets that
   * (`onCreate`). What people have tapped now comes before any JavaScript runs (`onNewIntent`), so only the activity can
   * keep it. The list of recent apps taps nothing.
   */
  private inKeptScreens(first: Tap, now: Tap): Tap {
    const activity = generated('MainActivity.kt');
    if (now.inRecentApps) return /savedInstanceState != null.*\) intent = /.test(activity) ? {} : first;
    const onNewIntent = /fun onNewIntent\(.*?\n {2}\}/s.exec(activity)?.[0] ?? '';
    const { link } = onNewIntent.includes('setIntent(') ? now : first;
    const { shortcut } = onNewIntent.includes('launchAction =') ? now : first;
    return { ...(link && { link }), ...(shortcut && { shortcut }) };
  }

  /** People have swiped the app away, with the screens that Android kept. */
  forget(): void {
    this.#kept = undefined;
  }

  /** People tap this while the app runs. */
  tell({ link, shortcut }: Tap): void {
    if (link) this.phone.app.emit('url', { url: link });
    if (shortcut) {
      this.phone.app.emitExpo('ExpoQuickActions', 'onQuickAction', { id: this.#shortcuts.get(shortcut) });
    }
  }
}
