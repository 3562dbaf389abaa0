/*
 * Checks the agenda and the universal search against the demo data. The agenda is counted by type
 * for several people, read in pages and periods, and compared with the plans and orders that its
 * events point to. The search is compared by type, service and record number, for users with
 * different access.
 */
import { expect, test } from 'vitest';
import { backendDeTeste, entrar } from '../testes/cliente';

interface Evento {
  readonly idEvento: number;
  readonly idPai: number;
  readonly tipoEvento: string;
}
/**
 * Types without events get no key, so an empty agenda gives `{}` and a type that a row doesn't
 * expect makes it fail.
 */
const contar = (eventos: readonly Evento[]) => {
  const total: Record<string, number> = {};
  for (const { tipoEvento } of eventos) total[tipoEvento] = (total[tipoEvento] ?? 0) + 1;
  return total;
};

// The two rows for gabriela differ only in the flag: her own agenda is empty, and her agenda as a
// consultant is full.
test.each([
  ['carla', 'false', { EventoDeAutorizacao: 3 }],
  ['diego', 'false', { EventoDeConferencia: 2 }],
  ['iara', 'false', { EventoDeServico: 10, EventoDeReserva: 1 }],
  ['gabriela', 'false', {}],
  ['gabriela', 'true', { EventoDeServico: 61, EventoDeReserva: 1 }],
])('the agenda of %s (consultant: %s) holds %j', async (login, isConsultor, esperados) => {
  const cliente = await entrar(await backendDeTeste(), login);
  expect(contar((await cliente.get(`/api/core.1/eventos?isConsultor=${isConsultor}`)).json)).toEqual(
    esperados,
  );
});

test('the agenda comes in pages of a period, and each event leads to its record', async () => {
  const ana = await entrar(await backendDeTeste(), 'ana');
  const { hoje } = ana.servidor.dados;
  // The period reaches 365 days to either side of today plus `dias`. With -730 it runs from 1095
  // to 365 days ago, so it touches the first period only at its edge.
  const pagina = async (dias: number, $skip: number): Promise<Evento[]> => {
    const periodo = `inicio=${hoje.mais({ dias: dias - 365 })}&fim=${hoje.mais({ dias: dias + 365 })}`;
    return (await ana.get(`/api/core.1/eventos?$top=50&$skip=${$skip}&${periodo}&isConsultor=false`)).json;
  };
  const eventos = await pagina(0, 0);
  expect(eventos).toHaveLength(50);
  expect(await pagina(0, 50)).toHaveLength(50);
  expect(await pagina(-730, 0)).not.toEqual([]);
  expect(await pagina(-1500, 0)).toEqual([]);

  const planos = (await ana.get('/api/core.1/expense/planos')).json;
  const pedidos = (await ana.get('/api/core.1/pedidos')).json;
  // For each type of event, the records that `idPai` refers to and the key that holds the
  // children. Events of other types are skipped below.
  const listas: Readonly<Record<string, [pais: unknown[], filhos: string]>> = {
    EventoDeItemDePlano: [planos, 'despesas'],
    EventoDePagamento: [planos, 'pagamentos'],
    EventoDeServico: [pedidos, 'reservaEscolhida'],
  };
  for (const { tipoEvento, idPai, idEvento } of eventos) {
    const [pais, chave] = listas[tipoEvento] ?? [];
    if (!pais || !chave) continue;
    const pai = pais.find((cada) => (cada as { id: number }).id === idPai) as Record<string, unknown>;
    // An order keeps its children one level deeper, in the `itens` of the chosen reservation.
    const filhos = chave === 'reservaEscolhida' ? (pai[chave] as { itens: unknown }).itens : pai[chave];
    expect(filhos).toContainEqual(expect.objectContaining({ id: idEvento }));
  }
});

test('the search finds plans, orders and expenses by title or number, but only those that the user may see', async () => {
  const servidor = await backendDeTeste();
  // Logs in again for each search, but on the same server, so all searches see the same data.
  const buscar = async (login: string, filtro: string) => {
    const { json } = await (await entrar(servidor, login)).get(
      `/api/core.1/busca/universal?filtro=${filtro}&$top=10`,
    );
    return json.map(({ tipo, tipoServico, idRegistro }: Record<string, unknown>) => [
      tipo,
      tipoServico,
      idRegistro,
    ]);
  };
  expect(await buscar('ana', 'coqueiral')).toEqual([
    ['Servico', 'Hotel', 503],
    ['Servico', 'Hotel', 513],
  ]);
  expect(await buscar('ana', 'visita%20a%20cli')).toEqual([['Plano', 'PD', 131]]);
  expect(await buscar('ana', '1001')).toEqual([['Item de Planejamento', 'Item de Planejamento', 1001]]);
  // Bruno gets an empty list, not a refusal.
  expect(await buscar('bruno', 'recife')).toEqual([]);
  // One letter matches plenty of records, so this shows that `$top` limits the result.
  expect(await buscar('ana', 'a')).toHaveLength(10);
});
