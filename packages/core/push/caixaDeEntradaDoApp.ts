import { armazemDoApp } from '#/core/store/armazemDoApp';
import { CaixaDeEntrada } from './CaixaDeEntrada';

/** The one of this run of the app: it takes messages before there is a scope, or a screen. */
export const caixaDeEntradaDoApp = new CaixaDeEntrada(armazemDoApp);
