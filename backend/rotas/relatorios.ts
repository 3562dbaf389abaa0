import { textoParaLog } from '#/base/textoParaLog';
import { relatorios as recebidos } from '../dados/relatorios';
import type { Recurso } from '../nucleo/rotas';

/** Takes the crash reports of the browser build, for which there is no other service. */
export const relatorios: Recurso = ({ abertas, dados }) => {
  abertas.post('/relatorios', (r) => {
    const relatorio = r.corpo('qualquer');
    dados.ler(recebidos).push(relatorio);
    // Any web page can send this. Control characters would let it write all over the terminal.
    const linha = textoParaLog(relatorio).replace(/[\s\p{C}]+/gu, ' ');
    console.log(`Relatório do app: ${linha.slice(0, 300)}`);
  });
};
