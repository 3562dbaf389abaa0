import type { Metricas } from './metricas.tipos';

/** Shown among the browser's own timings; nothing leaves the device. */
export const metricas: Metricas = {
  medir({ metodo, endereco, cliente }) {
    const inicio = performance.now();
    return (resposta) => {
      const nome = `${metodo} ${endereco.replace(/\?.*/, '')}`;
      performance.measure(nome, { start: inicio, detail: { cliente, ...resposta } });
      // Observers and developer tools have it by now; the browser would keep it until the page closes.
      performance.clearMeasures(nome);
    };
  },
};
