import { Nome } from '#/base/Escopo';

/** The number of the licensee that this app serves. */
export const idDoLicenciado = new Nome<number>('idDoLicenciado');
