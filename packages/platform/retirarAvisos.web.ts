/** Browsers take notifications away by themselves, after a few seconds. */
export const retirarAvisos = async (): Promise<void> => {};
