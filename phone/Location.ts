import { type Engine, granted, type Part } from './Engine';
import type { Phone } from './Phone';

interface ForegroundService {
  readonly killServiceOnDestroy?: boolean;
}

/** expo-location and expo-task-manager. People have allowed precise positions while they use the app. */
export class Location implements Part {
  /** How long the phone looks for its first position. */
  searchMs = 1000;
  /** Whether the location is turned off. People turn it on when the system asks them. */
  isOff = false;
  /** Whether the phone finds no position. */
  inGarage = false;
  /** How long it takes to find the address of a position. */
  addressMs = 300;
  #engine: Engine | undefined;
  readonly #place = { latitude: -23.55, longitude: -46.63 };
  /** What the app has asked to record. */
  #task:
    | {
        readonly foregroundService: ForegroundService | undefined;
        /** Whether an iPhone also gives positions in the background. */
        readonly inBackground: boolean;
        /** Android gives none, and doesn't say so, if the location was off at the start (`LocationTaskConsumer.kt`). */
        readonly getsPositions: boolean;
      }
    | undefined;
  /** Android's `LocationTaskService`, with its notification while it is in the foreground. */
  #service: { inForeground: boolean } | undefined;

  constructor(private readonly phone: Phone) {}

  start(engine: Engine) {
    this.#engine = engine;
    const { phone } = this;
    const allowed = () => ({ ...granted, android: { accuracy: 'fine' }, ios: { accuracy: 'full' } });
    return {
      expo: {
        ExpoTaskManager: {
          EVENT_NAME: 'TaskManager.executeTask',
          ...engine.native({
            notifyTaskFinishedAsync: () => {},
            isTaskRegisteredAsync: () => !!this.#task,
            isAvailableAsync: () => true,
          }),
        },
        ExpoLocation: engine.native({
          getForegroundPermissionsAsync: allowed,
          requestForegroundPermissionsAsync: allowed,
          hasServicesEnabledAsync: () => !this.isOff,
          enableNetworkProviderAsync: () => this.askToTurnOn(),
          getCurrentPositionAsync: async () => {
            if (phone.isAndroid) await this.askToTurnOn();
            await phone.clock.in(this.searchMs);
            if (this.inGarage || this.isOff) throw new Error('Current location is unavailable');
            return this.position();
          },
          reverseGeocodeAsync: async () => {
            if (phone.isAndroid && !phone.inFront) throw new Error('Geocoder is not running');
            await phone.clock.in(this.addressMs);
            return [];
          },
          startLocationUpdatesAsync: (_task: string, how: { foregroundService?: ForegroundService }) =>
            this.record(how),
          stopLocationUpdatesAsync: () => this.end(),
        }),
      },
    };
  }

  /**
   * The question takes the app from the front. Its answer (`onActivityResult`) comes before the app is there again
   * (`onResume`).
   */
  private async askToTurnOn(): Promise<null> {
    if (!this.isOff) return null;
    this.phone.cover();
    await this.phone.clock.in(2000);
    this.isOff = false;
    this.phone.clock.after(() => this.phone.comeBack(), 5);
    return null;
  }

  /** `LocationModule.kt` startLocationUpdatesAsync, `EXLocationTaskConsumer.m` */
  private record({ foregroundService }: { readonly foregroundService?: ForegroundService }): void {
    const { isAndroid, inFront } = this.phone;
    if (isAndroid && !inFront && foregroundService)
      throw new Error('Foreground service cannot be started when the application is in the background');
    this.#task = { foregroundService, inBackground: !isAndroid && inFront, getsPositions: !this.isOff };
    this.resume();
  }

  /** Whether the app's code runs on while people use another app. */
  get keepsAwake(): boolean {
    return !!(this.#task?.inBackground || this.#service?.inForeground);
  }

  /** The app is in front again (`LocationTaskConsumer.kt` onHostResume). */
  resume(): void {
    if (this.phone.isAndroid && this.#task?.foregroundService) this.#service ??= { inForeground: true };
  }

  /**
   * The service leaves the foreground, but goes on, since the task holds it: so it isn't started anew, either
   * (`LocationTaskService.kt` onTaskRemoved).
   */
  swipeAway(): void {
    if (this.#service && this.#task?.foregroundService?.killServiceOnDestroy)
      this.#service.inForeground = false;
  }

  end(): void {
    this.#task = this.#service = undefined;
  }

  private position() {
    const coords = { ...this.#place, accuracy: 5, speed: 17, altitude: 0, heading: 0 };
    return { coords, timestamp: this.phone.clock.now };
  }

  /** People drive on, at 60 km/h. The app hears of it if it may. */
  async drive(km: number): Promise<void> {
    for (let i = 0; i < km * 9; i++) {
      this.#place.latitude += 0.001;
      if (this.#task?.getsPositions && !this.inGarage && (this.phone.inFront || this.keepsAwake)) {
        const executionInfo = { eventId: String(i), taskName: 'percurso', appState: 'active' };
        const event = { data: { locations: [this.position()] }, error: null, executionInfo };
        this.#engine?.emitExpo('ExpoTaskManager', 'TaskManager.executeTask', event);
      }
      await this.phone.clock.pass(6700);
    }
  }
}
