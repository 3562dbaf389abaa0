/** Fingers tap or swipe, never both. */
export const engolirClique = (): void => undefined;
