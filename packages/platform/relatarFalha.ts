import { relatorios } from './relatorios';

/** Reports a failure with which the app goes on: `await store.put(novo).catch(relatarFalha)`. */
export function relatarFalha(erro: unknown): undefined {
  relatorios.registrarErro(erro, { fatal: false });
}
