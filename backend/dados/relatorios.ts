/** The crash reports that the browser build has sent, unchanged. */
export const relatorios = (): unknown[] => [];
