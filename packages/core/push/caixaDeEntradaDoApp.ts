import { armazemDoApp } from '#/core/store/armazemDoApp';
import { CaixaDeEntrada } from './CaixaDeEntrada';

/** The app's one `CaixaDeEntrada`: messages may come before there is a scope or a screen. */
export const caixaDeEntradaDoApp = new CaixaDeEntrada(armazemDoApp);
