/*
 * Checks how a plan is read from the back-end's JSON, stored, sent and queried, mostly on one
 * example that is parsed once and shared by the tests. Where another plan is needed, the test
 * spreads its changes over that JSON, or over `minimo`, which holds just the keys without which
 * reading throws. The class-by-class survey of filled fields shows which ones the example never
 * fills.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { iguais } from '#/base/igualdade';
import type { Objeto } from '#/base/leitura';
import { Modelo } from '#/base/modelo';
import { plano as json } from './exemplos';
import { CampoExtra, ItemDeCampoExtra, Plano } from './planos';

const plano = Plano.fromJson(json);

/** The fields of all records inside, by whether they ever hold more than nothing or their default. */
function usoDosCampos(valor: unknown, uso = new Map<string, boolean>()): Map<string, boolean> {
  // One map is passed down and filled in place, so all records of a class pool their results under
  // the same keys.
  if (Array.isArray(valor)) for (const item of valor) usoDosCampos(item, uso);
  if (valor instanceof Modelo) {
    for (const { nome, padrao } of valor.definicao.campos) {
      const conteudo = (valor as unknown as Objeto)[nome];
      const chave = `${valor.definicao.nome}.${nome}`;
      // A field without a default is compared with undefined. A value equal to its default counts
      // as empty, as `permiteAdicionarNovaDespesa` does when true. The `||` keeps an earlier true,
      // so a later record that lacks the field can't undo it.
      uso.set(chave, uso.get(chave) || !iguais(conteudo, padrao?.()));
      usoDosCampos(conteudo, uso);
    }
  }
  return uso;
}

test('whatever the back-end knows of a plan arrives; only what the device adds stays empty', () => {
  const vazios = [...usoDosCampos(plano)].flatMap(([campo, usado]) => (usado ? [] : campo));
  // The map is in order of first visit, so sorting frees the list from the order of the fields. A
  // class with no record in the example leaves no key at all and can't show up here.
  expect(vazios.sort()).toEqual([
    'Comprovante.file',
    'Comprovante.idDespesaOffline',
    'Despesa.imagemComprovante',
    'Despesa.moedaDoPlano',
    'Despesa.motivoFalhaUltimaSincronizacao',
    'Justificativa.isDigitada',
    'PoliticaDoPlano.idViagem',
  ]);
  expect(plano).toMatchObject({
    titulo: 'Treinamento em Curitiba',
    totalDespesas: 264.8,
    totalPlanejamento: 300,
    inicio: DataHora.de(2024, 5, 20),
    fim: DataHora.de(2024, 5, 24),
    atividade: 'Visita',
    projeto: 'Obra 12',
    motivo: 'Treinamento',
    fornecedor: 'Escola do Mar',
  });
});

test('a plan comes out of the store as it went in', () => {
  expect(Plano.fromMap(plano.toMap())).toEqual(plano);
});

test('a new plan is sent with nine keys', () => {
  const { favorecido, solicitante, nome, moeda, dataInicio, dataFim, status, tipo } = json;
  // Users are sent with three keys only, however much more the example says of them.
  const quem = ({ id, nome, usuarioAgencia }: typeof favorecido) => ({ id, nome, usuarioAgencia });
  // `toEqual` fails on an extra key that holds a value, so a tenth key let through by
  // `Plano.toJson` shows up here.
  expect(plano.toJson()).toEqual({
    favorecido: quem(favorecido),
    solicitante: quem(solicitante),
    nome,
    moeda,
    dataInicio,
    dataFim,
    status,
    empresa: plano.empresa.toJson(),
    tipo: { ...tipo, perfilPolitica: plano.tipoPlano.perfilPolitica?.toJson() },
  });
});

test('payments, returns and extra fields know the plan that they came with', () => {
  const { despesas, planejamento, empresa } = plano;
  // The lists are copied from the plan only where the record's own JSON has `despesas` and
  // `itensDePlanejamento`, so every example payment and return must carry both keys.
  for (const acerto of [...plano.pagamentos, ...plano.devolucoes]) {
    expect(acerto).toMatchObject({ idPlano: 132, despesas, planejamento });
  }
  // `empresa` and `idsPlanos` are never read from the field's own JSON. They come from the fields
  // of the plan that were read before it.
  expect(plano.camposExtras).toEqual([
    new CampoExtra({
      id: 4,
      nome: 'Centro',
      itens: [new ItemDeCampoExtra({ nome: 'Norte' })],
      empresa,
      idsPlanos: [132],
      obrigatorio: true,
    }),
  ]);
  // Without a "valor" object the id and the name are read from the top level, and without a plan
  // around it there is no company and no plan id.
  const avulso = CampoExtra.fromJson({ id: 4, nome: 'Centro' });
  expect([avulso.id, avulso.nome, avulso.empresa, avulso.idsPlanos]).toEqual([4, 'Centro', undefined, []]);
});

/** What no plan is without. */
const minimo = Object.fromEntries(
  'id nome favorecido solicitante totalDeDespesas totalPlanejado quantidadePoliticasCumpridas quantidadePoliticasVioladas moeda dataInicio dataFim status empresa tipo'
    .split(' ')
    .map((chave) => [chave, (json as Objeto)[chave]]),
);

test('what the back-end leaves out has its default', () => {
  // Nothing comes in several spellings: the text 'null', a real null, the date of year 1 and an
  // empty currency. The payment and the history entry are there for what they lack, `despesas` and
  // `usuario`.
  const vazio = Plano.fromJson({
    ...minimo,
    autorizacoes: 'null',
    descricao: null,
    dataPrestacaoDeContas: '0001-01-01T00:00:00',
    tipo: { ...json.tipo, moeda: '' },
    permiteAdicionarNovaDespesa: null,
    historicos: [{ id: 1, data: '2024-05-02', operacao: 'Plano criado' }],
    pagamentos: [{ id: 1, tipo: 'Reembolso', valor: 10, moeda: 'BRL', status: 'Pendente' }],
  });
  expect(vazio).toMatchObject({
    despesas: [],
    planejamento: [],
    servicos: [],
    autorizacoes: [],
    devolucoes: [],
    politicas: [],
    centrosDeCusto: [],
    camposExtras: [],
    permiteAdicionarNovaDespesa: true,
    historico: [{ usuarioPlano: { id: 0, nome: 'Desconhecido', grupos: [], usuarioAgencia: false } }],
  });
  const { descricao, atividade, dataCriacao, dataPrestacaoDeContas, tipoPlano, pagamentos } = vazio;
  // The payment gets undefined and not the plan's empty list, because its JSON has no `despesas`
  // key.
  expect([descricao, atividade, dataCriacao, pagamentos[0]?.despesas]).toEqual(Array(4).fill(undefined));
  expect([dataPrestacaoDeContas, tipoPlano.moeda]).toEqual([undefined, undefined]);
});

// These are JSON keys, not field names: `nome` fills `titulo` and `tipo` fills `tipoPlano`.
test.each(Object.keys(minimo))('a plan without "%s" is refused', (chave) => {
  expect(() => Plano.fromJson({ ...minimo, [chave]: undefined })).toThrow('esperava');
});

test('the counts of policies make no other plan; the company of an extra field counts by its identity', () => {
  const igual = Plano.fromJson({ ...minimo, quantidadePoliticasVioladas: 99 });
  expect(igual.igualA(Plano.fromJson(minimo))).toBe(true);
  const campo = plano.camposExtras[0] as CampoExtra;
  const empresa = (mudanca: object) => campo.copyWith({ empresa: plano.empresa.copyWith(mudanca) });
  expect(campo.igualA(empresa({ nome: 'Tamarindo' }))).toBe(true);
  expect(campo.igualA(empresa({ id: 42 }))).toBe(false);
  // Without the group its id reads as undefined, which differs from the id of the example's group.
  expect(campo.igualA(empresa({ grupo: undefined }))).toBe(false);
});

// Planned items decide first. In the second row a created item makes it a first request although
// an expense already awaits approval; in the third, 'Pago' is neither state, so the expense
// decides. In the last row the plan is closed, so no item counts as pending and the answer falls
// back to the first request.
test.each([
  ['Aberto', 'Criado', 'Autorizacao', 'ReenvioSolicitacaoAutorizacao', false],
  ['ABERTO', 'Autorizacao', 'Criado', 'SolicitacaoAutorizacao', false],
  ['Aberto', 'Autorizacao', 'Pago', 'ReenvioSolicitacaoAutorizacao', true],
  ['Fechado', 'Autorizacao', 'Autorizacao', 'SolicitacaoAutorizacao', true],
])(
  'a plan "%s" with expenses "%s" and planned items "%s" asks for %s',
  (status, despesa, item, tipo, semPendente) => {
    const pedido = Plano.fromJson({
      ...json,
      status,
      despesas: [{ ...json.despesas[0], status: despesa }],
      itensDePlanejamento: [{ ...json.itensDePlanejamento[0], status: item }],
    });
    expect([pedido.tipoDeSolicitacao, pedido.semPlanejamentoPendente]).toEqual([tipo, semPendente]);
    expect(pedido.temDespesaCriada).toBe(status !== 'Fechado' && despesa === 'Criado');
  },
);

test('an item of a plan is found among its expenses, then among its planned items', () => {
  // The id 9 is in neither list, so both searches give undefined.
  expect([501, 602, 9].map((id) => plano.itemDoPlanoPorId(id)?.nome)).toEqual([
    'Almoço com cliente',
    'Adiantamento',
    undefined,
  ]);
});
