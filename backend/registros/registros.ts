import { conversas } from './conversas';
import { despesas } from './despesas';
import { pessoas } from './pessoas';
import { planos } from './planos';
import { viagens } from './viagens';

/**
 * Every record that goes over the wire, with exactly the keys that a back-end sends. Written apart from the
 * app's own records, so that a wrong key on either side shows. The notation stands in `nucleo/formas.ts`.
 */
export const registros = { ...pessoas, ...planos, ...despesas, ...viagens, ...conversas };
