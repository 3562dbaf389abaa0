/*
 * Offers the functions with which the first plans are filled. They share one map of plans and
 * write pictures into the common map of comprovantes. A plan has to be made first, because the
 * other functions change the plan they are given. Approvals are asked for last, since they look at
 * the items that are already there. Ids inside a plan come from a number for the kind of record
 * and a position, so they depend on the order of the calls.
 */
import type { Dados } from '../nucleo/dados';
import type { Registro } from '../nucleo/formas';
import { comprovante, comprovantes } from './comprovantes';
import { cotacao } from './cotacao';
import { imagem } from './imagens';
import { pedidos } from './pedidos';
import { type Pessoa, pessoaPorId } from './pessoas';
import {
  centavos,
  criarPlano,
  type Despesa,
  idNoPlano,
  itensDe,
  type Plano,
  registrarNoHistorico,
  type StatusDoItem,
  vincularPedido,
} from './plano';
import { tiposDeItem } from './tiposDeItem';
import { tiposDePlano } from './tiposDePlano';

export type Tipo = keyof ReturnType<typeof tiposDeItem>;
export type Recibo = 'almoco' | 'hotel' | 'taxi';

interface DadoDaDespesa extends Partial<Despesa> {
  /** The price; for mileage, the kilometres. */
  readonly total: number;
  /** When it happened, counted from the plan's first day. */
  readonly em?: readonly [dias: number, horas: number];
  readonly recibo?: Recibo;
}
/**
 * Without the id, which politicas derives from the position in the list.
 */
export type Politica = Omit<Registro<'PoliticaDoPlano'>, 'id'>;

/** Makes the first plans and their contents. Days count from today, and most plans belong to Ana. */
export function construtorDePlanos(dados: Dados) {
  const ana = pessoaPorId(dados)(7);
  const { nacional } = dados.ler(tiposDePlano);
  const todos = new Map<number, Plano>();

  type Extras = Partial<Parameters<typeof criarPlano>[0]>;
  // The first and last day are counted from today. The extras are spread last, so they replace the
  // defaults, for example Ana or the currency.
  const plano = (id: number, nome: string, [inicio, fim]: readonly [number, number], extras: Extras = {}) => {
    const dataInicio = dados.hoje.mais({ dias: inicio });
    // Eight days before the start, but yesterday at the latest, so that no plan is created in the
    // future. A start in 3 days gives 5 days ago; a start in 20 days gives yesterday, at nine in
    // both cases.
    const dataCriacao = dados.hoje.mais({ dias: Math.min(inicio - 8, -1), horas: 9 });
    const novo = criarPlano({
      id,
      nome,
      favorecido: ana,
      tipo: nacional,
      moeda: 'BRL',
      dataInicio,
      dataFim: dados.hoje.mais({ dias: fim }),
      dataCriacao,
      ...extras,
    });
    registrarNoHistorico(novo, 'Plano criado', dataCriacao, novo.solicitante);
    todos.set(id, novo);
    return novo;
  };

  // The 3 stands for pictures. Expenses use 4, routes 5, approvals 6 and policies 7, which keeps
  // records at the same position apart.
  const foto = (de: Plano, nome: string, posicao: number) => {
    const nova = comprovante({
      id: idNoPlano(de, 3, posicao),
      nome: `${nome}.png`,
      contentType: 'image/png',
      dataCriacao: de.dataInicio.mais({ horas: 21 }),
      idPlano: de.id,
      bytes: imagem(nome),
    });
    dados.ler(comprovantes).set(nova.id, nova);
    return nova;
  };

  // Adds an expense to the plan and returns it, so that the caller can still change it. Fields in
  // the data that have no special handling here replace the defaults, such as the status or the
  // form of payment.
  const despesa = (de: Plano, nome: string, tipo: Tipo, dado: DadoDaDespesa): Despesa => {
    // Without a time, the expense happens at noon on the plan's first day.
    const { total: quantidade, em: [dias, horas] = [0, 12], recibo, moeda = 'BRL', ...resto } = dado;
    const cambio = cotacao(dados, moeda, de.moeda);
    // Must be read before the push below: it is the index that the expense will have, and the ids
    // of its picture and route use it too.
    const posicao = de.despesas.length;
    const tipoDoItem: Registro<'TipoDeItemDePlano'> = dados.ler(tiposDeItem)[tipo];
    // Types with a unit price multiply it by the quantity: at 1.50 per kilometre, 40 km would make
    // 60. For the others the quantity is already the price.
    const total = centavos(quantidade * (tipoDoItem.valorUnitario ?? 1));
    // The total is in the expense's currency, the converted one in the plan's: 100 USD in a plan
    // in BRL become 552.
    const valor = { valorBase: quantidade, total, totalConvertido: centavos(total * cambio) };
    const nova: Despesa = {
      id: idNoPlano(de, 4, posicao),
      nome,
      tipo: tipoDoItem,
      valor,
      valorOriginal: valor,
      valorSolicitado: valor,
      moeda,
      cambio,
      data: de.dataInicio.mais({ dias, horas }),
      status: 'Criado',
      idPlano: de.id,
      formaPagto: 'CartaoPessoal',
      reembolsavel: true,
      conciliado: false,
      comprovante: recibo && foto(de, `recibo-${recibo}`, posicao),
      ...resto,
    };
    // Runs after the defaults and the caller's fields, so the map takes the place of a receipt.
    // Both pictures would have the same id anyway, as they share the position.
    if (tipoDoItem.unidade)
      Object.assign(nova, rota(de, posicao, quantidade), { unidade: tipoDoItem.unidade });
    de.despesas.push(nova);
    return nova;
  };

  /** The start and the end of a drive, with a picture of the map. */
  const rota = (de: Plano, posicao: number, km: number): Partial<Despesa> => {
    // The same picture serves as the expense's receipt and as the map of the suggested route.
    const mapaEstatico = foto(de, 'rota', posicao);
    return {
      comprovante: mapaEstatico,
      origem: {
        endereco: 'Rua Araucária, 88 - Batel, Curitiba - PR',
        latitude: -25.4431,
        longitude: -49.2885,
      },
      destino: {
        endereco: 'Estrada da Ribeira, km 12 - Colombo - PR',
        latitude: -25.3211,
        longitude: -49.1697,
      },
      rotaSugeridaParaReferencia: {
        id: idNoPlano(de, 5, posicao),
        idPlano: de.id,
        mapaEstatico,
        distanciaKmSugerida: km,
        duracaoSegundosSugerido: Math.round(km * 75),
      },
    };
  };

  // Adds an advance to the plan. Its amount is in the plan's own currency, so the converted total
  // equals the total. Unlike for expenses, the caller chooses the id.
  const planejar = (de: Plano, id: number, nome: string, total: number, status: StatusDoItem = 'Criado') => {
    const valor = { valorBase: total, total, totalConvertido: total };
    const tipo = { id: 117, nome: 'Adiantamento', categoria: 'Adiantamento' };
    const comum = { valor, valorSolicitado: valor, moeda: de.moeda, data: de.dataInicio, idPlano: de.id };
    const item: Registro<'ItemDePlanejamento'> = {
      id,
      nome,
      tipo,
      status,
      adiantamentoPago: false,
      ...comum,
    };
    de.itensDePlanejamento.push(item);
    return item;
  };

  /** Asks somebody to approve all items that wait for an approval. */
  const pedirAutorizacao = (de: Plano, autorizador: Pessoa, tokenAutorizacao: string) => {
    // Items added after this call get no approval, and a second call replaces the list of the
    // first.
    const itens = itensDe(de).filter(({ status }) => status === 'Autorizacao');
    de.autorizacoes = itens.map(({ id }, i) => ({
      id: idNoPlano(de, 6, i),
      idItem: id,
      tokenAutorizacao,
      autorizadorNotificado: autorizador,
    }));
    // Fifteen hours before today begins is yesterday at nine, the latest creation time that plano
    // works out, so the request doesn't come before it.
    registrarNoHistorico(de, 'Autorização solicitada', dados.hoje.mais({ horas: -15 }), de.solicitante);
  };

  const vincular = (de: Plano, idPedido: number, idDoItem?: number) => {
    const pedido = dados.ler(pedidos).find(({ id }) => id === idPedido);
    // Stops at once on a wrong id, instead of leaving a plan without its order.
    if (!pedido) throw new Error(`não há pedido ${idPedido}`);
    vincularPedido(dados, de, pedido, idDoItem);
  };

  const politicas = (de: Plano, lista: readonly Politica[]) => {
    // Replaces the plan's whole list, so all its policies must come in one call.
    de.politicas = lista.map((politica, i) => ({ id: idNoPlano(de, 7, i), ...politica }));
  };

  return { todos, plano, despesa, planejar, pedirAutorizacao, vincular, politicas };
}
export type ConstrutorDePlanos = ReturnType<typeof construtorDePlanos>;
