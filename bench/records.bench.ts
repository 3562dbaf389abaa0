import { comPadrao, dataHora, inteiro, lista, modelo, opcional, real, registro, texto } from '#/base/modelo';
import { compare, time } from './compare';

class Valor extends modelo('Valor', { valorBase: comPadrao(real(), 0), total: opcional(real()) }) {}

class Despesa extends modelo('Despesa', {
  id: inteiro(),
  nome: texto(),
  valor: registro(() => Valor),
  valorOriginal: opcional(registro(() => Valor)),
  valorConferido: opcional(registro(() => Valor)),
  moeda: opcional(texto()),
  data: dataHora(),
  dataFim: opcional(dataHora()),
  status: texto(),
  idPlano: opcional(inteiro()),
  idOffline: opcional(inteiro()),
  cambio: opcional(real()),
}) {}

class Plano extends modelo('Plano', {
  id: inteiro(),
  titulo: texto({ json: 'nome' }),
  inicio: dataHora({ json: 'dataInicio' }),
  despesas: comPadrao(
    lista(() => Despesa),
    [],
  ),
}) {}

const despesa = (id: number) => ({
  id,
  nome: 'Almoço com cliente',
  valor: { valorBase: 132.4, total: 132.4 },
  valorOriginal: { total: 132.4 },
  moeda: 'BRL',
  data: '2024-05-31T13:45:00.000',
  status: 'Criado',
  idPlano: 132,
  cambio: 1,
});
const reply = JSON.stringify(
  Array.from({ length: 1000 }, (_, id) => ({
    id,
    nome: 'Treinamento em Curitiba',
    dataInicio: '2024-05-31T00:00:00.000',
    despesas: Array.from({ length: 30 }, (_, i) => despesa(id * 30 + i)),
  })),
);

const json = JSON.parse(reply) as unknown[];
compare(
  'A reply of 1,000 plans with 30 expenses each, into records',
  time(() => json.map((plano) => Plano.fromJson(plano))),
  'JSON.parse of the same reply',
  time(() => JSON.parse(reply)),
);
