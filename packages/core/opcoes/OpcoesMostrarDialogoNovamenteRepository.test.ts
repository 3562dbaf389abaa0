/*
 * Checks, on an in-memory store, when the repository says yes to a suggestion and when it holds
 * back. In each test one instance gives the answers in a row, because a yes sets the date that the
 * next call is measured against.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { SemEspacoException } from '#/base/falhas';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { OpcoesMostrarDialogoNovamenteStore } from '#/core/store/caixas';
import { OpcoesMostrarDialogoNovamenteRepository } from './OpcoesMostrarDialogoNovamenteRepository';

afterEach(() => {
  vi.useRealTimers();
});

test('a rating is suggested from the second day on, once a day, until there is one', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const opcoes = new OpcoesMostrarDialogoNovamenteRepository(
    new OpcoesMostrarDialogoNovamenteStore(armazemEmMemoria()),
  );
  const depoisDe = (horas: number) => {
    vi.setSystemTime(Date.now() + horas * 3_600_000);
    return opcoes.sugerirAvaliacao();
  };
  vi.setSystemTime(new Date(2027, 2, 5, 9));
  await opcoes.consultarOpcoesMostrarDialogo();
  // The hours add up: 23 is short of a day, 25 is past it. That yes restarts the count, so the
  // next two steps give the same pair.
  const respostas = [await depoisDe(23), await depoisDe(2), await depoisDe(23), await depoisDe(2)];
  expect(respostas).toEqual([false, true, false, true]);
  await opcoes.atualizarOpcoesMostrarDialogo({ jaAvaliouApp: true });
  expect(await depoisDe(100)).toBe(false);
});

test('people are reminded of their profile on the first day, and then every other week', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const opcoes = new OpcoesMostrarDialogoNovamenteRepository(
    new OpcoesMostrarDialogoNovamenteStore(armazemEmMemoria()),
  );
  const depoisDe = (dias: number) => {
    vi.setSystemTime(Date.now() + dias * 86_400_000);
    return opcoes.lembrarDoPerfil();
  };
  // The first call creates the options with a date 31 days back, so it passes at once. Then 14
  // days are too few, 16 are enough, and one more day isn't.
  expect([await depoisDe(0), await depoisDe(14), await depoisDe(2), await depoisDe(1)]).toEqual([
    true,
    false,
    true,
    false,
  ]);
});

test('on a full phone, people can still answer, and aren’t asked again at once', async () => {
  const store = new OpcoesMostrarDialogoNovamenteStore(armazemEmMemoria());
  // The options are kept in memory before they are stored, so the second call sees the first one's
  // date.
  vi.spyOn(store, 'put').mockRejectedValue(new SemEspacoException());
  const opcoes = new OpcoesMostrarDialogoNovamenteRepository(store);
  expect([await opcoes.lembrarDoPerfil(), await opcoes.lembrarDoPerfil()]).toEqual([true, false]);
});
