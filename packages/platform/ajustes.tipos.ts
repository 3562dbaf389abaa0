/** What a build is told from outside, through environment variables named `EXPO_PUBLIC_…`. */
export interface Ajustes {
  /**
   * Scheme and host, without a path. EXPO_PUBLIC_BACKEND points the app at any back-end. Without it the
   * browser takes the address that served the page, and a phone the developer's machine.
   */
  readonly enderecoDoBackend: string;

  /**
   * Scheme and host of the maps services. Without EXPO_PUBLIC_MAPS those of Google Maps Platform, or the
   * local back-end's own.
   */
  readonly enderecoDosMapas: string;

  /** EXPO_PUBLIC_MAPS_KEY, on iOS EXPO_PUBLIC_MAPS_KEY_IOS; an empty text when not given. */
  readonly chaveApiMapas: string;

  /** The XML namespace of what the booking engine is sent. EXPO_PUBLIC_BOOKING_SCHEMA. */
  readonly esquemaDeReservas: string;
}
