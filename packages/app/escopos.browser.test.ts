import { expect, test, vi } from 'vitest';
import { UsuarioBloc, type UsuarioState } from '#/features/autenticacao/usuario/UsuarioBloc';
import { TrackingBloc } from '#/features/despesas/quilometragem/TrackingBloc';
import { escopoDoApp, escopoDoLogin } from './escopos';

test('the objects of a login outlive its screens, until the login ends', async () => {
  const ouvir = vi.spyOn(escopoDoApp.ler(UsuarioBloc), 'ouvir');
  const trajeto = escopoDoLogin('121/7').ler(TrackingBloc);
  expect(escopoDoLogin('121/7').ler(TrackingBloc)).toBe(trajeto);
  const saiu: UsuarioState = { caso: 'inicial', statusAutenticacao: 'naoAutenticado' };
  ouvir.mock.calls[0]?.[0](saiu, saiu);
  expect(escopoDoLogin('121/7').ler(TrackingBloc)).not.toBe(trajeto);
  await vi.waitFor(() => expect(trajeto.fechado).toBe(true));
});
