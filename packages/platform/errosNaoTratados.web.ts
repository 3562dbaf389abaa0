import type { ErrosNaoTratados } from './errosNaoTratados.tipos';

export const errosNaoTratados: ErrosNaoTratados = {
  ouvir(ouvinte) {
    window.addEventListener('error', ({ error }) => {
      // Events without an error are remarks of the browser itself.
      if (error) ouvinte(error);
    });
    window.addEventListener('unhandledrejection', ({ reason }) => ouvinte(reason));
  },
};
