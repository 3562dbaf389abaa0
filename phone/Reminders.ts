import { type Engine, granted, type Part } from './Engine';
import type { Phone } from './Phone';

/** expo-notifications, and Android's permission for exact alarms. */
export class Reminders implements Part {
  /** Whether Android sets alarms exactly. Otherwise they may come up to an hour late. */
  exactly = true;
  /** Whether people come back from the first page of the settings without having allowed anything. */
  hesitate = false;
  /** By their names, whether each was set exactly. */
  readonly planned = new Map<string, boolean>();

  constructor(private readonly phone: Phone) {}

  start(engine: Engine) {
    const allowed = () => ({ ...granted, android: { importance: 4 } });
    return {
      system: {
        RNPermissions: engine.native({
          canScheduleExactAlarms: () => this.exactly,
          openSettings: () => this.openSettings(),
        }),
      },
      expo: {
        ExpoNotificationPermissionsModule: engine.native({
          getPermissionsAsync: allowed,
          requestPermissionsAsync: allowed,
        }),
        ExpoNotificationScheduler: engine.native({
          getAllScheduledNotificationsAsync: () =>
            [...this.planned.keys()].map((identifier) => ({ identifier, content: { title: '' } })),
          cancelScheduledNotificationAsync: (name: string) => void this.planned.delete(name),
          scheduleNotificationAsync: (name: string) => {
            this.planned.set(name, this.exactly);
            return name;
          },
        }),
      },
    };
  }

  /** People go to the settings, allow exact alarms, and come back. The app hears at once that the settings open. */
  openSettings(): void {
    this.phone.clock.after(() => this.phone.cover(), 50);
    this.phone.clock.after(() => {
      this.exactly = !this.hesitate;
      this.hesitate = false;
      this.phone.comeBack();
    }, 3000);
  }
}
