import { Armazem } from './Armazem';

/** For tests: nothing outlives it, and each has its own. */
export const armazemEmMemoria = (): Armazem => new Armazem();
