import { beforeEach, expect, test, vi } from 'vitest';
import { GeneralException } from '#/base/falhas';
import { relatorios } from '#/platform/relatorios';
import { AppBlocObserver } from './AppBlocObserver';

// Vitest moves this above the imports, so the observer already gets these fakes when it loads.
vi.mock('#/platform/relatorios', () => ({
  relatorios: {
    coletaAtiva: true,
    registrarLinha: vi.fn(),
    definirChave: vi.fn(),
    registrarErro: vi.fn(),
    enviarPendentes: vi.fn(),
  },
}));

class LoginBloc {
  readonly state = { caso: 'LoginState', usuario: 'ana', senha: 'Senha1' };
}
/**
 * Adds nothing to `LoginBloc`: the class name is all that can make the observer treat it
 * differently.
 */
class TrackingBloc extends LoginBloc {}

const log = vi.spyOn(console, 'log').mockImplementation(() => undefined);
// This forgets earlier calls but keeps `console.log` silent, so each test counts only its own
// lines.
beforeEach(() => vi.clearAllMocks());
const observador = new AppBlocObserver();

test.each([
  ['an exception', new GeneralException('sem rede'), 'Exception', true],
  ['a fault of our own', new TypeError('x is not a function'), 'TypeError', false],
])('%s is logged and reported with the bloc’s state, without its password', (_, erro, name, fatal) => {
  observador.aoFalhar(new LoginBloc(), erro);
  expect(relatorios.registrarErro).toHaveBeenCalledWith(expect.objectContaining({ name }), {
    motivo: 'String',
    fatal,
  });
  expect(relatorios.definirChave).toHaveBeenCalledWith('area', 'LoginBloc');
  // Console and report lines are searched as one text, so a password in either would fail the
  // test.
  const tudo = JSON.stringify([log.mock.calls, vi.mocked(relatorios.registrarLinha).mock.calls]);
  expect(tudo).toContain('usuario: ana');
  expect(tudo).toContain(erro.message);
  expect(tudo).not.toContain('Senha1');
});

test('a thrown text is logged only', () => {
  observador.aoFalhar(new LoginBloc(), 'ops');
  expect(log).toHaveBeenCalled();
  expect(relatorios.registrarErro).not.toHaveBeenCalled();
});

test('only the recording of trips is followed event by event', () => {
  observador.aoReceberEvento(new LoginBloc(), { caso: 'X' });
  observador.aoMudarEstado(new LoginBloc(), { caso: 'A' }, { caso: 'B' });
  expect(log).not.toHaveBeenCalled();
  observador.aoReceberEvento(new TrackingBloc(), { caso: 'X' });
  observador.aoMudarEstado(new TrackingBloc(), { caso: 'A' }, { caso: 'B' });
  // The whole list is compared: one line for the event, one for the change from `A` to `B`, and
  // none from `LoginBloc`.
  expect(log.mock.calls).toEqual([['TrackingBloc {caso: X}'], ['A:->>>> {caso: B}']]);
});
