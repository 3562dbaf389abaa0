/** The crash reports that the browser build sent, as they came. */
export const relatorios = (): unknown[] => [];
