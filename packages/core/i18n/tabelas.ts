import { enGb } from './enGb';
import { esEs } from './esEs';
import { ptBr } from './ptBr';

/**
 * Every text of the app. The compiler refuses a key that is not there, and a language that lacks one. A language
 * that nobody speaks costs nothing at the start.
 */
export const tabelas = {
  get 'pt-br'() {
    return ptBr;
  },
  get 'en-gb'() {
    return enGb;
  },
  get 'es-es'() {
    return esEs;
  },
} satisfies Readonly<Record<string, Readonly<Record<keyof typeof ptBr, string>>>>;
