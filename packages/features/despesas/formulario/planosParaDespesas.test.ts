/*
 * Checks in which order planosParaDespesas lists the plans on the device, with a fake repository
 * and days counted from today.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { plano as exemplo } from '#/models/exemplos';
import { Plano } from '#/models/planos';
import { planosParaDespesas } from './planosParaDespesas';

test('plans of today come first, from their first to their last day, and then the newest', async () => {
  const hoje = DataHora.agora().inicioDoDia;
  const modelo = Plano.fromJson({
    ...exemplo,
    status: 'Aberto',
    dataPrestacaoDeContas: null,
    permiteAdicionarNovaDespesa: true,
  });
  const plano = (id: number, de: number, ate: number) =>
    modelo.copyWith({ id, inicio: hoje.mais({ dias: de }), fim: hoje.mais({ dias: ate }) });
  // Plan 1 starts today, 2 ends today, 3 ended yesterday and 4 starts tomorrow. So 1 and 2 are of
  // today, and in both groups the higher id goes first: 2, 1, then 4, 3.
  const todos = [plano(1, 0, 3), plano(2, -3, 0), plano(3, -3, -1), plano(4, 1, 3)];
  const planos = { consultarTodos: async () => todos } as unknown as PlanoRepository;
  // Takes only the first place, which searches the device.
  const [noAparelho] = planosParaDespesas(planos, {} as ConnectivityService, modelo.favorecido.id);
  const achados = (await noAparelho?.('', AbortSignal.any([]))) as readonly Plano[];
  expect(achados.map(({ id }) => id)).toEqual([2, 1, 4, 3]);
});
