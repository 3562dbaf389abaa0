/*
 * Feeds what the test back-end answers to the app's own model classes, so that a key or a type on
 * which the two sides disagree shows up as a failing `fromJson`. Requests go through a client that
 * has logged in. The list and profile tests ask twice, once with absent keys left out and once
 * with them sent as null, as the models have to read both.
 */
import { expect, test } from 'vitest';
import { Aeroporto, Evento } from '#/models/assistencia';
import { ResultadoDaBuscaUniversal } from '#/models/busca';
import { Conversa } from '#/models/conversas';
import { CorridaDeTaxi } from '#/models/corridas';
import { Empresa, PerfilDeAcesso } from '#/models/empresas';
import { Licenciado, SingleSignOn } from '#/models/licenciado';
import { PlanoPendenteParaPagamento } from '#/models/pagamentos';
import { Pedido } from '#/models/pedidos';
import { CampoExtra, Moeda, Plano, TipoDePlano } from '#/models/planos';
import { Justificativa, TipoDeItemDePlano } from '#/models/politicas';
import { RankingItem } from '#/models/ranking';
import {
  AutorizadorDelegado,
  InstituicaoBancaria,
  Nacionalidade,
  Usuario,
  UsuarioExpense,
  UsuarioLogado,
} from '#/models/usuarios';
import { backendDeTeste, entrar } from './testes/cliente';

/**
 * The static side of a model class. The table holds the classes themselves, not instances, so one
 * test body can read any of them.
 */
interface Leitor {
  readonly name: string;
  fromJson(json: unknown): { toJson(): unknown };
}

// Columns: who asks, the path, the class that reads each record, and the fewest records expected.
// Ids in the paths follow the logins: elisa stands at index 4 of `PESSOAS`, so she asks with
// `idPagador=11`.
test.each<[login: string, caminho: string, classe: Leitor, minimo: number]>([
  ['ana', '/api/core.1/expense/planos?idSolicitanteOuFavorecido=7', Plano, 45],
  ['fabio', '/api/core.1/expense/planos', Plano, 53],
  [
    'elisa',
    '/api/core.1/expense/planos?idPagador=11&statusPagamento=Pendente,Agendado&statusDevolucao=Pendente',
    PlanoPendenteParaPagamento,
    2,
  ],
  ['ana', '/api/core.1/pedidos?idPassageiro=7', Pedido, 25],
  ['heitor', '/api/core.1/travel/pedidos/pendenteAutorizacao/15', Pedido, 25],
  ['ana', '/api/core.1/eventos?isConsultor=false', Evento, 150],
  ['ana', '/api/core.1/taxi/corridas', CorridaDeTaxi, 25],
  ['ana', '/api/core.1/busca/universal?filtro=a', ResultadoDaBuscaUniversal, 100],
  ['ana', '/api/core.1/blogs/getconversas', Conversa, 2],
  ['ana', '/api/reports.1/ranking/0/GetRanking?categoria=todas', RankingItem, 12],
  ['ana', '/api/core.1/moedas', Moeda, 6],
  ['ana', '/api/core.1/expense/tiposPlano?categoria=PlanoDeDespesa', TipoDePlano, 3],
  ['ana', '/api/core.1/expense/camposextras?idEmpresa=42', CampoExtra, 1],
  ['ana', '/api/core.1/expense/tiposItemPlano?top=50', TipoDeItemDePlano, 6],
  ['ana', '/api/core.1/expense/justificativasPlano?=&$select=id,descricao,tipo', Justificativa, 4],
  [
    'ana',
    '/api/core.1/travel/justificativas?idEmpresa=41&tipoServico=Aereo&tipo=MenorTarifa',
    Justificativa,
    3,
  ],
  ['ana', '/api/core.1/empresas', Empresa, 3],
  ['ana', '/api/core.1/licenciados?$select=id,nome,usaExpense,parametros', Licenciado, 2],
  ['ana', '/api/core/singlesignon?idLicenciado=121', SingleSignOn, 1],
  ['ana', '/api/core.1/usuarios?nome=a&autorizador=true', AutorizadorDelegado, 2],
  ['ana', '/api/core.1/paises?nome=', Nacionalidade, 12],
  ['ana', '/api/core.1/instituicoesBancarias?descricao=', InstituicaoBancaria, 2],
])('the app reads all that %s gets from %s', async (login, caminho, classe, minimo) => {
  const cliente = await entrar(await backendDeTeste(), login);
  // The switch is looked up for each answer, so one login serves both rounds.
  for (const nullForAbsent of [false, true]) {
    cliente.servidor.nullForAbsent = nullForAbsent;
    const { json } = await cliente.get(caminho);
    // Without a minimum, an empty list would pass, since the loop below would then check nothing.
    expect(json.length).toBeGreaterThanOrEqual(minimo);
    for (const registro of json) expect(() => classe.fromJson(registro)).not.toThrow();
  }
});

/** The people's logins in the order of their ids, which begin at 7. */
const PESSOAS = 'ana bruno carla diego elisa fabio gabriela hugo heitor iara joao karina lucas'.split(' ');

// A person's id comes from the position in `PESSOAS`: ana is 7 + 0 = 7 and lucas 7 + 12 = 19. A
// login inserted in the middle would shift all ids after it.
test('the app reads everybody who logs in, with their access profile', async () => {
  const servidor = await backendDeTeste();
  for (const [indice, login] of PESSOAS.entries()) {
    const cliente = await entrar(servidor, login);
    for (const nullForAbsent of [false, true]) {
      servidor.nullForAbsent = nullForAbsent;
      const usuario = Usuario.fromJson((await cliente.get(`/api/core.1/usuarios/${7 + indice}`)).json);
      // `UsuarioLogado` reads what `Usuario` writes, not the server's answer, so `toJson` has to
      // keep all that the second class needs.
      expect(UsuarioLogado.fromJson(usuario.toJson())).toMatchObject({ nome: usuario.nome });
      const perfil = usuario.perfilAcesso;
      // Somebody without a profile has nothing more to compare; this goes on to the next round,
      // not to the next person.
      if (!perfil) continue;
      const { json } = await cliente.get(`/api/core.1/perfisAcesso/${perfil.id}`);
      expect(PerfilDeAcesso.fromJson(json).nome).toBe(perfil.nome);
    }
  }
});

test('the app reads single records, too', async () => {
  const ana = await entrar(await backendDeTeste(), 'ana');
  const ler = async (caminho: string, classe: Leitor) => classe.fromJson((await ana.get(caminho)).json);
  expect(await ler('/api/core.1/usuarios/7', UsuarioExpense)).toMatchObject({ nome: 'Ana Beatriz Moreira' });
  // Despite its query, this path answers with one object instead of a list, so the whole JSON goes
  // to `fromJson`.
  expect(await ler('/api/core.1/aeroportos?codAeroporto=GRU', Aeroporto)).toMatchObject({
    cidade: 'São Paulo',
  });
  expect(await ler('/api/core.1/expense/planos/132', Plano)).toMatchObject({ totalDespesas: 215.8 });
});
