/*
 * Picks once, at load, between the Firebase reports and an object that ignores each call, so
 * callers needn't ask which they have.
 */
import { firebaseDisponivel } from './firebase';
import type { Relatorios } from './relatorios.tipos';

const semRelatorios: Relatorios = {
  coletaAtiva: false,
  ativarColeta() {},
  identificarUsuario() {},
  definirChave() {},
  registrarLinha() {},
  registrarErro() {},
  enviarPendentes() {},
};

export const relatorios: Relatorios = firebaseDisponivel
  ? (require('./relatorios.firebase') as typeof import('./relatorios.firebase')).relatorios
  : semRelatorios;
