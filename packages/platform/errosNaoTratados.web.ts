import type { ErrosNaoTratados } from './errosNaoTratados.tipos';

export const errosNaoTratados: ErrosNaoTratados = {
  ouvir(ouvinte) {
    window.addEventListener('error', ({ error }) => {
      // Without an error it is a remark of the browser's own.
      if (error) ouvinte(error);
    });
    window.addEventListener('unhandledrejection', ({ reason }) => ouvinte(reason));
  },
};
