/*
 * Opens the list of rides, loads more and compares both states.
 */
import { expect, test, vi } from 'vitest';
import { aparelhoComPerfil } from '#/features/testes/aparelhoComPerfil';
import { CorridasDeTaxiBloc } from './CorridasDeTaxiBloc';

test('rides are still sorted by date after more are loaded, the latest first', async () => {
  const { ler } = await aparelhoComPerfil('ana');
  const bloc = ler(CorridasDeTaxiBloc);
  // Sends the event, then waits until neither it nor a sync is running, so that the dates it
  // returns are settled.
  const apos = async (caso: 'AbrirListaEvent' | 'CarregarMaisEvent') => {
    bloc.enviar({ caso });
    await vi.waitFor(() =>
      expect(bloc.emCurso('AbrirListaEvent', 'SincronizarListaEvent', caso)).toBe(false),
    );
    return bloc.state.itens.map(({ inicio }) => inicio.data.relogio);
  };
  const pagina = await apos('AbrirListaEvent');
  const todas = await apos('CarregarMaisEvent');
  expect([pagina.length, todas.length]).toEqual([20, 25]);
  expect(todas).toEqual(todas.toSorted((a, b) => b - a));
  // Loading more must not move the rides that were already shown.
  expect(todas.slice(0, 20)).toEqual(pagina);
});
