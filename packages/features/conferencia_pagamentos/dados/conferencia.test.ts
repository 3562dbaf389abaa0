import { expect, test } from 'vitest';
import { apiDe } from '#/features/autenticacao/testes/apiDe';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { ConferenciaDataSource } from './ConferenciaDataSource';

test('an auditor approves one item and returns another; a second decision on them is refused with a reason', async () => {
  const api = await apiDe('diego', await backendDeTeste());
  const [planos, conferencia] = [new PlanosDataSource(api), new ConferenciaDataSource(api)];
  const almoco = { idItem: 1030, observacoes: 'Sem a gorjeta', valorConferido: 90.5 };
  await conferencia.conferirItens(136, [almoco]);
  await conferencia.devolverItens(136, [{ idItem: 1031, observacoes: '' }]);

  const plano = await planos.consultarPorId(136);
  expect([1030, 1031, 1032].map((id) => plano.itemDoPlanoPorId(id)?.status)).toEqual([
    'Autorizado',
    'Criado',
    'Conferencia',
  ]);
  expect(plano.itemDoPlanoPorId(1030)?.valorConferido?.valorBase).toBe(90.5);
  const recusa = { rootException: { message: 'Este item não está em conferência.' } };
  await expect(conferencia.conferirItens(136, [almoco])).rejects.toMatchObject(recusa);
  await expect(conferencia.devolverItens(136, [{ idItem: 1030, observacoes: '' }])).rejects.toMatchObject(
    recusa,
  );
});
