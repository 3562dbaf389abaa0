import type { Metricas } from './metricas.tipos';

/** Shows the metrics among the browser's own timings. Nothing leaves the device. */
export const metricas: Metricas = {
  medir({ metodo, endereco, cliente }) {
    const inicio = performance.now();
    return (resposta) => {
      const nome = `${metodo} ${endereco.replace(/\?.*/, '')}`;
      performance.measure(nome, { start: inicio, detail: { cliente, ...resposta } });
      // Developer tools have the entry by now. Delete it, or the browser keeps it until the page closes.
      performance.clearMeasures(nome);
    };
  },
};
