/*
 * Builds one made-up plan as a constant, so an example can be shown without fetching anything.
 */
import { DataHora } from '#/base/DataHora';
import { Despesa, ValorConvertido } from '#/models/despesas';
import { Empresa } from '#/models/empresas';
import { Plano, TipoDePlano } from '#/models/planos';
import { UsuarioExpense } from '#/models/usuarios';

const inicio = DataHora.de(2024, 3, 4);
const favorecido = new UsuarioExpense({
  id: 0,
  nome: 'PrimeiroNome Sobrenome',
  primeiroNome: 'PrimeiroNome',
  sobrenome: 'Sobrenome',
});
/**
 * Both expenses take the start of the plan as their date.
 */
const despesa = (id: number, nome: string, total: number) =>
  new Despesa({
    id,
    nome,
    valor: new ValorConvertido({ total }),
    data: inicio,
    status: 'Autorizacao',
  });

/**
 * The total is written by hand and must follow the expenses: 12 + 8 = 20. The same person asks for
 * the plan and benefits from it.
 */
export const planoDeExemplo = new Plano({
  id: 12345,
  titulo: 'Viagem para São Paulo',
  favorecido,
  solicitante: favorecido,
  moeda: 'BRL',
  inicio,
  fim: DataHora.de(2024, 3, 8),
  status: 'Aberto',
  despesas: [despesa(1, 'Almoço', 12), despesa(2, 'Metrô', 8)],
  totalDespesas: 20,
  totalPlanejamento: 0,
  quantidadePoliticasCumpridas: 5,
  quantidadePoliticasVioladas: 0,
  empresa: new Empresa({ id: 0, nome: '' }),
  tipoPlano: new TipoDePlano({ id: 0, nome: '' }),
});
