/*
 * Searches plans, travel orders and expenses at once and gives them in one common shape. The
 * user's visible plans and orders are collected first, then filtered by text and cut into pages,
 * so the pages count matches and not raw records.
 */
import { pedidos, tituloDoPedido } from '../dados/pedidos';
import { podeVer } from '../dados/plano';
import { planos } from '../dados/planos';
import { contem } from '../nucleo/contem';
import type { Registro } from '../nucleo/formas';
import type { Recurso } from '../nucleo/rotas';
import { podeVerPedido } from './pedidos';

/**
 * Serves as both `tipo` and `tipoServico` of an expense.
 */
const ITEM = 'Item de Planejamento';

export const busca: Recurso = ({ rotas, dados }) => {
  // The results are plans first, then travel orders, then expenses.
  rotas.get('/api/core.1/busca/universal', ['ResultadoDaBuscaUniversal'], (r) => {
    // Used twice, for the plans and for their expenses, so an expense can't appear unless its plan
    // is visible to the user.
    const vistos = [...dados.ler(planos).values()].filter((plano) => podeVer(plano, r.usuario));
    const resultados: Registro<'ResultadoDaBuscaUniversal'>[] = [
      ...vistos.map(({ id, nome }) => ({
        idRegistro: id,
        idPlano: id,
        tipo: 'Plano',
        tipoServico: 'PD',
        descricao: nome,
      })),
      ...dados
        .ler(pedidos)
        .filter((pedido) => podeVerPedido(pedido, r.usuario))
        .map((pedido) => ({
          idRegistro: pedido.id,
          idPedido: pedido.id,
          tipo: 'Servico',
          tipoServico: pedido.tipoServico,
          descricao: tituloDoPedido(pedido),
        })),
      ...vistos.flatMap(({ id: idPlano, despesas }) =>
        despesas.map(({ id, nome }) => ({
          idRegistro: id,
          idPlano,
          idDespesa: id,
          tipo: ITEM,
          tipoServico: ITEM,
          descricao: nome,
        })),
      ),
    ];
    const filtro = r.query('filtro');
    // The ID is compared as text as well, so a record can also be found by its number.
    return r.pagina(
      resultados.filter(
        ({ idRegistro, descricao = '' }) => contem(descricao, filtro) || contem(String(idRegistro), filtro),
      ),
    );
  });
};
