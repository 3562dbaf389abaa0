import { conversas } from './conversas';
import { despesas } from './despesas';
import { pessoas } from './pessoas';
import { planos } from './planos';
import { viagens } from './viagens';

/**
 * The notation of every record that is sent, with exactly the back-end's keys. It is written independently of the app's
 * own records, so that a wrong key on either side is noticed. `nucleo/formas.ts` explains it.
 */
export const registros = { ...pessoas, ...planos, ...despesas, ...viagens, ...conversas };
