import { corridas as todas } from '../dados/corridas';
import type { Recurso } from '../nucleo/rotas';

export const corridas: Recurso = ({ rotas, dados }) => {
  rotas.get('/api/core.1/taxi/corridas', ['CorridaDeTaxi'], (r) => {
    const ids = r.ids('identificadores');
    const suas = dados.ler(todas).filter(({ idUsuario }) => idUsuario === r.usuario.id);
    return r.pagina(suas.filter(({ id }) => !ids || ids.has(id)));
  });
};
