import { type Engine, granted, type Part } from './Engine';
import type { Phone } from './Phone';

/** How the app wants a drive to be recorded. */
interface Options {
  /** Android's lasting notice, with which it records on in the background. */
  readonly foregroundService?: { readonly killServiceOnDestroy?: boolean };
}

/** expo-location and expo-task-manager. People allow precise positions while they use the app, once they are asked. */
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
  #allowed = false;
  readonly #place = { latitude: -23.55, longitude: -46.63 };
  /** What the app has asked to record. */
  #task:
    | {
        readonly options: Options;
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
    // If the system had ended the app, it records on (`restoreTasks` in `TaskService.java`, `EXTaskService.m`).
    if (this.#task) this.record(this.#task.options);
    const permission = () => ({
      ...granted,
      granted: this.#allowed,
      status: this.#allowed ? 'granted' : 'undetermined',
      android: { accuracy: 'fine' },
      ios: { accuracy: 'full' },
    });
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
          getForegroundPermissionsAsync: permission,
          requestForegroundPermissionsAsync: async () => {
            if (!this.#allowed) await phone.ask();
            this.#allowed = true;
            return permission();
          },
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
          startLocationUpdatesAsync: (_task: string, options: Options) => this.record(options),
          stopLocationUpdatesAsync: () => {
            this.#task = this.#service = undefined;
          },
        }),
      },
    };
  }

  private async askToTurnOn(): Promise<null> {
    if (this.isOff) await this.phone.ask();
    this.isOff = false;
    return null;
  }

  /** `LocationModule.kt` startLocationUpdatesAsync, `EXLocationTaskConsumer.m` */
  private record(options: Options): void {
    const { isAndroid, inFront } = this.phone;
    if (isAndroid && !inFront && options.foregroundService)
      throw new Error('Foreground service cannot be started when the application is in the background');
    this.#task = { options, inBackground: !isAndroid && inFront, getsPositions: !this.isOff };
    this.resume();
  }

  /** Whether the app's code runs on while people use another app. */
  get keepsAwake(): boolean {
    return !!(this.#task?.inBackground || this.#service?.inForeground);
  }

  /** The app is in front again (`LocationTaskConsumer.kt` onHostResume). */
  resume(): void {
    if (this.phone.isAndroid && this.#task?.options.foregroundService)
      this.#service ??= { inForeground: true };
  }

  /**
   * The service leaves the foreground, but goes on, since the task holds it: so it isn't started anew, either
   * (`LocationTaskService.kt` onTaskRemoved).
   */
  swipeAway(): void {
    if (this.#service && this.#task?.options.foregroundService?.killServiceOnDestroy)
      this.#service.inForeground = false;
  }

  /** The system has ended the app. */
  interrupt(): void {
    this.#service = undefined;
    if (this.#task) this.#task = { ...this.#task, inBackground: false };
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
