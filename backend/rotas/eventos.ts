/*
 * Serves the user's agenda, or the consultant's, in pages. The period is applied before paging, so
 * `$skip` counts only events inside it.
 */
import { DataHora } from '#/base/DataHora';
import { eventosDe } from '../dados/eventos';
import type { Recurso } from '../nucleo/rotas';

export const eventos: Recurso = ({ rotas, dados }) => {
  rotas.get('/api/core.1/eventos', ['Evento'], (r) => {
    const [inicio, fim] = [r.query('inicio'), r.query('fim')].map((texto) => DataHora.ler(texto ?? ''));
    const todos = eventosDe(dados, r.usuario, r.query('isConsultor') === 'true');
    // Both limits are inclusive, and a missing one leaves its side open.
    return r.pagina(
      todos.filter(
        ({ data }) => (!inicio || data.comparar(inicio) >= 0) && (!fim || data.comparar(fim) <= 0),
      ),
    );
  });
};
