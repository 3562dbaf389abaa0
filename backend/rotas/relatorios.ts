import { textoParaLog } from '#/base/textoParaLog';
import { relatorios as recebidos } from '../dados/relatorios';
import type { Recurso } from '../nucleo/rotas';

/** Takes the crash reports of the browser build, for which there is no other service. */
export const relatorios: Recurso = ({ abertas, dados }) => {
  abertas.post('/relatorios', (r) => {
    const relatorio = r.corpo('qualquer');
    dados.ler(recebidos).push(relatorio);
    console.log(`Relatório do app: ${textoParaLog(relatorio).replace(/\s+/g, ' ').slice(0, 300)}`);
  });
};
