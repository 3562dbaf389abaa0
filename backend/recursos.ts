import type { Recurso } from './nucleo/rotas';
import { assistencia } from './rotas/assistencia';
import { autorizacoes } from './rotas/autorizacoes';
import { busca } from './rotas/busca';
import { comprovantes } from './rotas/comprovantes';
import { consultas } from './rotas/consultas';
import { conversas } from './rotas/conversas';
import { corridas } from './rotas/corridas';
import { despesas } from './rotas/despesas';
import { disponibilidade } from './rotas/disponibilidade';
import { empresas } from './rotas/empresas';
import { eventos } from './rotas/eventos';
import { imagens } from './rotas/imagens';
import { licenciados } from './rotas/licenciados';
import { mapas } from './rotas/mapas';
import { pagamentos } from './rotas/pagamentos';
import { paginas } from './rotas/paginas';
import { pedidos } from './rotas/pedidos';
import { planos } from './rotas/planos';
import { push } from './rotas/push';
import { quilometragem } from './rotas/quilometragem';
import { ranking } from './rotas/ranking';
import { relatorios } from './rotas/relatorios';
import { sessao } from './rotas/sessao';
import { usuarios } from './rotas/usuarios';

/**
 * All resources of the back-end. To add one, write its first records in `dados/` (see `nucleo/dados.ts`) and its routes
 * in `rotas/`, and name it here:
 *
 *   export const moedas: Recurso = ({ rotas, dados }) => {
 *     rotas.get('/api/core.1/moedas', ['Moeda'], () => dados.ler(todas));
 *   };
 */
export const recursos: readonly Recurso[] = [
  sessao,
  usuarios,
  licenciados,
  empresas,
  consultas,
  planos,
  despesas,
  quilometragem,
  comprovantes,
  autorizacoes,
  pagamentos,
  pedidos,
  corridas,
  assistencia,
  disponibilidade,
  mapas,
  eventos,
  busca,
  conversas,
  ranking,
  imagens,
  push,
  relatorios,
  // Must be the last, since it answers all remaining addresses of web pages.
  paginas,
];
