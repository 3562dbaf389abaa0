import { type Engine, granted, type Part } from './Engine';
import type { Phone } from './Phone';

/** expo-notifications, and Android's permission for exact alarms. */
export class Reminders implements Part {
  /** Whether Android sets alarms exactly. Otherwise they may come up to an hour late. */
  exactly = true;
  /** By their names, whether each was set exactly. */
  readonly planned = new Map<string, boolean>();

  constructor(private readonly phone: Phone) {}

  start(engine: Engine) {
    const allowed = () => ({ ...granted, android: { importance: 4 } });
    return {
      system: {
        RNPermissions: engine.native({
          canScheduleExactAlarms: () => this.exactly,
          openSettings: (page: string) => this.openSettings(page),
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

  /** People go to the settings, allow what the page is for, and come back. */
  private async openSettings(page: string): Promise<void> {
    this.phone.cover();
    if (page === 'alarms') this.exactly = true;
    this.phone.clock.after(() => this.phone.comeBack(), 3000);
  }
}
