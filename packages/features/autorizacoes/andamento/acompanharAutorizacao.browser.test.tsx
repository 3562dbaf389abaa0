/*
 * Runs `acompanharAutorizacao` with a real bloc over a hand-made source, so that each test decides
 * when and how the back-end answers. A helper starts the approval of plan 143 and waits until the
 * screen shows it in progress. The tests then let the wait run out or make the request fail, and
 * check what is on the screen.
 */
import { cleanup, screen, waitFor } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, expect, test, vi } from 'vitest';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { fecharSobreposicoes, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { removerTodas } from '#/ui/sobreposicoes/sobreposicoes';
import { AutorizacaoBloc } from './AutorizacaoBloc';
import { acompanharAutorizacao } from './acompanharAutorizacao';

afterEach(async () => {
  vi.useRealTimers();
  await fecharSobreposicoes();
  cleanup();
});

/** Approves a plan. The back-end answers once the test says so. */
async function autorizar() {
  let responder = (_: string) => {};
  let falhar = (_: Error) => {};
  const fonte = {
    autorizar: () =>
      new Promise<string>((pronto, recusado) => {
        responder = pronto;
        falhar = recusado;
      }),
    retirar: async () => {},
    sincronizar: async () => {},
  };
  const rede = { cabecalhos: {}, tipo: async () => 'wifi' as const, ouvir: () => () => {} };
  const bloc = new AutorizacaoBloc(fonte, 9, new ConnectivityService(rede), () => []);
  renderComSobreposicoes(<Text>Minha lista</Text>);

  acompanharAutorizacao(bloc, { id: 143 }, ({ caso }) => <Text>{`plano ${caso}`}</Text>);
  await screen.findByText('plano emCurso');
  // Read only at this point, since a call of the source's `autorizar` replaces both functions.
  // Copies taken earlier would be the empty ones, which settle nothing.
  return { bloc, responder, falhar };
}

test('if an approval takes too long, people can go on, and see the result when it comes', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
  const { responder } = await autorizar();
  // One second more than the 20,000 ms of `MAIOR_ESPERA`, so the waiting screen closes by itself.
  await vi.advanceTimersByTimeAsync(21_000);
  await waitFor(() => expect(screen.queryByText(/^plano/)).toBeNull());
  responder('Feito');
  await screen.findByText('plano feito');
  expect(screen.getAllByText(/^plano/)).toHaveLength(1);
});

test('an approval that fails because people were logged out opens nothing over the login page', async () => {
  const { bloc, falhar } = await autorizar();
  const visto = vi.fn();
  bloc.ouvir(({ caso }) => visto(caso));
  // As at every logout: what is open closes at once, and the login's objects do so a moment later.
  removerTodas();
  // Queued before the failure, so the bloc is closed by the time the listener's own `setTimeout`
  // looks at `fechado`.
  setTimeout(() => bloc.fechar());
  falhar(new Error('Sessão expirada.'));
  await vi.waitFor(() => expect(bloc.fechado).toBe(true));
  await new Promise((passou) => setTimeout(passou, 50));
  // Shows that the failure did reach listeners; without that, an empty screen would prove nothing.
  expect(visto).toHaveBeenCalledWith('falha');
  expect(screen.queryByText(/^plano/)).toBeNull();
});
