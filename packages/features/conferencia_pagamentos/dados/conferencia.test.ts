/*
 * Plays the auditor's work against the test back-end, signed in as "diego". The first test calls
 * the data sources directly: it decides on single items of plan 136 and then reads the plan again
 * to see what the back-end stored. The second works one level higher, with the repositories:
 * `sincronizar` fetches, and `consultar` then gives the list that people would see.
 */
import { expect, test } from 'vitest';
import { apiDe } from '#/features/autenticacao/testes/apiDe';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { TabelaDeEventosRepository } from '#/features/viagens/dados/TabelaDeEventosRepository';
import { planos as planosDoBackend } from '../../../../backend/dados/planos';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { ConferenciaDataSource } from './ConferenciaDataSource';
import { PlanoConferenciaRepository } from './PlanoConferenciaRepository';

const DIEGO = 10;

test('an auditor approves one item and returns another; a second decision on them is refused with a reason', async () => {
  const api = await apiDe('diego', await backendDeTeste());
  const [planos, conferencia] = [new PlanosDataSource(api), new ConferenciaDataSource(api)];
  const almoco = { idItem: 1030, observacoes: 'Sem a gorjeta', valorConferido: 90.5 };
  await conferencia.conferirItens(136, [almoco]);
  await conferencia.devolverItens(136, [{ idItem: 1031, observacoes: '' }]);

  const plano = await planos.consultarPorId(136);
  // Item 1032 was in neither call, so it must still wait: a decision touches the items it names
  // and not the rest of the plan.
  expect([1030, 1031, 1032].map((id) => plano.itemDoPlanoPorId(id)?.status)).toEqual([
    'Autorizado',
    'Criado',
    'Conferencia',
  ]);
  expect(plano.itemDoPlanoPorId(1030)?.valorConferido?.valorBase).toBe(90.5);
  const recusa = { rootException: { message: 'Este item não está em conferência.' } };
  await expect(conferencia.conferirItens(136, [almoco])).rejects.toMatchObject(recusa);
  // Item 1030 is "Autorizado" by now. Returning it fails with the same message as approving it
  // again, so the first decision stands.
  await expect(conferencia.devolverItens(136, [{ idItem: 1030, observacoes: '' }])).rejects.toMatchObject(
    recusa,
  );
});

test('a plan that a colleague has audited leaves the list, even if the agenda doesn’t know that yet', async () => {
  const { backend, ler } = await aparelhoDeTeste('diego');
  const lista = ler(PlanoConferenciaRepository);
  const ids = async () => (await lista.consultar()).itens.map(({ id }) => id);
  // The agenda is loaded just this once. It isn't loaded again after the change below, so the
  // second `sincronizar` has to find out about plan 136 in another way.
  await ler(TabelaDeEventosRepository).sincronizarTabelaDeEventos(false);
  await lista.sincronizar(DIEGO);
  expect(await ids()).toEqual([136, 137]);
  // Changes the back-end's data directly, as a colleague's decision would. With no expense left in
  // "Conferencia", plan 136 has to go, while 137 stays.
  for (const despesa of backend.dados.ler(planosDoBackend).get(136)?.despesas ?? []) {
    despesa.status = 'Autorizado';
  }
  await lista.sincronizar(DIEGO);
  expect(await ids()).toEqual([137]);
});
