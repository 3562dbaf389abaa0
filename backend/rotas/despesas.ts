import type { DataHora } from '#/base/DataHora';
import { comprovantes } from '../dados/comprovantes';
import { cotacao } from '../dados/cotacao';
import { centavos, type Despesa, type Plano, participa } from '../dados/plano';
import { planos } from '../dados/planos';
import { tiposDeItem } from '../dados/tiposDeItem';
import { comId } from '../nucleo/comId';
import type { Dados } from '../nucleo/dados';
import type { Registro, Valor } from '../nucleo/formas';
import type { Requisicao } from '../nucleo/Requisicao';
import { naoEncontrado, Recusa, semPermissao, semPlanoValido } from '../nucleo/recusas';
import type { Recurso } from '../nucleo/rotas';
import { despesas as registros } from '../registros/despesas';
import { planoPedido } from './planos';

/** The keys of an expense that the app sends. The back-end sets all others. */
const ENVIADA = {
  id: 'i',
  nome: 't',
  valor: 'ValorConvertido',
  'valorSolicitado?': 'ValorConvertido',
  data: 'dt',
  'dataFim?': 'dt',
  'tipo?': { id: 'i' },
  'moeda?': 't',
  'cambio?': 'd',
  'unidade?': 't',
  'idOffline?': 'i',
  'formaPagto?': 't',
  'comprovante?': { id: 'i' },
  'origem?': registros.Despesa['origem?'],
  'destino?': registros.Despesa['destino?'],
  'reembolsavel?': 'b',
  'centrosDeCusto?': ['RateioCentroDeCusto'],
} as const;
/** A change sends the whole expense, so keys that are missing in it must be emptied. */
const EM_BRANCO = Object.fromEntries(
  Object.keys(ENVIADA).map((chave) => [chave.replace('?', ''), undefined]),
);

function exigirQueRegistre({ usuario }: Requisicao, plano?: Plano): void {
  const { financeiro, solicitante } = usuario.expense ?? {};
  const proprio = !plano || participa(plano, usuario.id);
  if (!financeiro && !(proprio && solicitante && usuario.registraDespesa)) throw semPermissao();
}

const recebeDespesas = ({ status, recusaDespesas }: Plano): boolean => status === 'Aberto' && !recusaDespesas;

/** The user's newest plan that accepts the expense, for expenses that are sent without a plan. */
export function planoMaisNovo(dados: Dados, r: Requisicao): Plano {
  exigirQueRegistre(r);
  const [plano] = [...dados.ler(planos).values()]
    .filter((cada) => cada.favorecido.id === r.usuario.id && recebeDespesas(cada))
    .sort((a, b) => b.dataInicio.comparar(a.dataInicio));
  if (!plano) throw semPlanoValido();
  return plano;
}

/** Completes an amount: calculates the total from the price per unit, and converts it with the exchange rate. */
export function valorCompleto(
  { valorBase = 0, total = valorBase }: Registro<'ValorConvertido'>,
  cambio: number,
  tipo?: Registro<'TipoDeItemDePlano'>,
): Registro<'ValorConvertido'> {
  const inteiro = tipo?.valorUnitario ? centavos(valorBase * tipo.valorUnitario) : total;
  return { valorBase, total: inteiro, totalConvertido: centavos(inteiro * cambio) };
}

/** Adds a new expense to a plan. Missing values are taken from its type and its plan. */
export function registrarDespesa(
  dados: Dados,
  plano: Plano,
  valor: Registro<'ValorConvertido'>,
  dado: Partial<Despesa> & { readonly tipo: Registro<'TipoDeItemDePlano'>; readonly data: DataHora },
): Despesa {
  const nova: Despesa = {
    nome: dado.tipo.nome,
    moeda: plano.moeda,
    cambio: 1,
    ...dado,
    id: dados.novoId(),
    idPlano: plano.id,
    status: 'Criado',
    valor,
    valorOriginal: valor,
    valorSolicitado: valor,
  };
  plano.despesas.push(nova);
  return nova;
}

export const despesas: Recurso = ({ rotas, dados }) => {
  const planoQueRecebe = (r: Requisicao): Plano => {
    const plano = planoPedido(dados, r, 'idPlano');
    exigirQueRegistre(r, plano);
    if (!recebeDespesas(plano)) throw new Recusa(412, 'Este plano não recebe despesas.');
    return plano;
  };

  const gravar = (plano: Plano, enviada: Valor<typeof ENVIADA>): Despesa => {
    const { id, idOffline, valor, ...resto } = enviada;
    const tipo = comId(dados.ler(tiposDeItem), enviada.tipo?.id ?? dados.ler(tiposDeItem).refeicao.id);
    const moeda = enviada.moeda ?? plano.moeda;
    const cambio = enviada.cambio ?? cotacao(dados, moeda, plano.moeda);
    // A changed expense has its new amount in `valorSolicitado`; `valor` is still the old one.
    const calculado = valorCompleto((id && enviada.valorSolicitado) || valor, cambio, tipo);
    const mudancas = {
      ...resto,
      tipo,
      moeda,
      cambio,
      valor: calculado,
      valorSolicitado: calculado,
      comprovante: dados.ler(comprovantes).get(enviada.comprovante?.id ?? 0),
      idOffline: idOffline === undefined ? undefined : String(idOffline),
      reembolsavel: ['Dinheiro', 'CartaoPessoal'].includes(enviada.formaPagto ?? ''),
    };
    if (id) return Object.assign(comId(plano.despesas, id), EM_BRANCO, mudancas, { id });
    return registrarDespesa(dados, plano, calculado, mudancas);
  };

  /** Moves an expense from another plan of the user, if it was sent to this one. */
  const trazer = (r: Requisicao, plano: Plano): void => {
    for (const outro of dados.ler(planos).values()) {
      const posicao = outro.despesas.findIndex(({ id }) => id === r.id());
      if (posicao < 0 || outro === plano || !participa(outro, r.usuario.id)) continue;
      for (const despesa of outro.despesas.splice(posicao, 1)) {
        plano.despesas.push(Object.assign(despesa, { idPlano: plano.id }));
      }
    }
  };

  rotas.post('/api/core.1/expense/planos/:idPlano/despesas/:id', 'Despesa', (r) => {
    const plano = planoQueRecebe(r);
    trazer(r, plano);
    return gravar(plano, { ...r.corpo(ENVIADA), id: r.id() });
  });

  // Takes all expenses that were captured offline, in one request. They are always new.
  rotas.post('/api/core.1/expense/planos/:idPlano/processadespesasoffline', (r) => {
    const plano = planoQueRecebe(r);
    for (const enviada of r.corpo([ENVIADA])) gravar(plano, { ...enviada, id: 0 });
  });

  // This address also deletes planned items.
  rotas.delete('/api/core.1/expense/planos/:idPlano/despesas/:id', (r) => {
    const plano = planoPedido(dados, r, 'idPlano');
    exigirQueRegistre(r, plano);
    for (const itens of [plano.despesas, plano.itensDePlanejamento]) {
      const posicao = itens.findIndex(({ id }) => id === r.id());
      if (posicao < 0) continue;
      itens.splice(posicao, 1);
      return;
    }
    throw naoEncontrado();
  });
};
