/** Nothing to do on phones: there a finger that pulls something doesn't tap it as well. */
export const engolirClique = (): void => undefined;
