import { cleanup, screen, waitFor } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, expect, test, vi } from 'vitest';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { fecharSobreposicoes, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { AutorizacaoBloc } from './AutorizacaoBloc';
import { acompanharAutorizacao } from './acompanharAutorizacao';

afterEach(async () => {
  vi.useRealTimers();
  await fecharSobreposicoes();
  cleanup();
});

test('if an approval takes too long, people can go on, and see the result when it comes', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
  let responder = (_: string) => {};
  const fonte = {
    autorizar: () => new Promise<string>((pronto) => (responder = pronto)),
    retirar: async () => {},
    sincronizar: async () => {},
  };
  const rede = { cabecalhos: {}, tipo: async () => 'wifi' as const, ouvir: () => () => {} };
  const bloc = new AutorizacaoBloc(fonte, 9, new ConnectivityService(rede), () => []);
  renderComSobreposicoes(<Text>Minha lista</Text>);

  acompanharAutorizacao(bloc, { id: 143 }, ({ caso }) => <Text>{`plano ${caso}`}</Text>);
  await screen.findByText('plano emCurso');
  await vi.advanceTimersByTimeAsync(21_000);
  await waitFor(() => expect(screen.queryByText(/^plano/)).toBeNull());
  responder('Feito');
  await screen.findByText('plano feito');
  expect(screen.getAllByText(/^plano/)).toHaveLength(1);
});
