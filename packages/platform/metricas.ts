/*
 * Loads the Firebase metrics with `require` only where Firebase is available; elsewhere measuring
 * does nothing.
 */
import { firebaseDisponivel } from './firebase';
import type { Metricas } from './metricas.tipos';

const semMetricas: Metricas = { medir: () => () => {} };

export const metricas: Metricas = firebaseDisponivel
  ? (require('./metricas.firebase') as typeof import('./metricas.firebase')).metricas
  : semMetricas;
