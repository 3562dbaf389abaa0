/** Settings of a build. They come from environment variables named `EXPO_PUBLIC_…`. */
export interface Ajustes {
  /**
   * Scheme and host of the back-end, without a path, from EXPO_PUBLIC_BACKEND. When not given, the browser takes the
   * address that served the page, and a phone the developer's machine.
   */
  readonly enderecoDoBackend: string;

  /**
   * Scheme and host of the map services, from EXPO_PUBLIC_MAPS. When not given, those of Google Maps Platform, or
   * the local back-end's own.
   */
  readonly enderecoDosMapas: string;

  /** The key of the map services, from EXPO_PUBLIC_MAPS_KEY, on iOS EXPO_PUBLIC_MAPS_KEY_IOS. Empty when not given. */
  readonly chaveApiMapas: string;

  /** The XML namespace of requests to the booking engine, from EXPO_PUBLIC_BOOKING_SCHEMA. */
  readonly esquemaDeReservas: string;
}
