/*
 * These tests drive a `Carteiro` over two fake outboxes and count how often each is asked to send.
 * A fake network type and a fake `rescaldo` decide whether a round may start and whether another
 * follows. Rounds start from an outbox signal, a network change or a direct call. Where waiting
 * matters, fake timers stand in for the clock and must be installed before the first send.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { Emissor } from '#/base/Emissor';
import { GeneralException } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { relatarCamadas } from '#/core/reporting/relatarCamadas';
import type { TipoDeRede } from '#/platform/rede.tipos';
import { Carteiro } from './Carteiro';

vi.mock('#/core/reporting/relatarCamadas', () => ({ relatarCamadas: vi.fn() }));

function preparar() {
  let tipo: TipoDeRede = 'wifi';
  let aoMudar = (_: TipoDeRede) => {};
  const ouvir = (ouvinte: typeof aoMudar) => {
    aoMudar = ouvinte;
    return () => {};
  };
  const caixas = [0, 1].map(() => ({
    pendencias: new Emissor(),
    entregas: new Emissor(),
    sincronizar: vi.fn(async () => {}),
  }));
  // With 0, no follow-up round is scheduled, so the counts contain only rounds that a test starts
  // itself.
  const rescaldo = vi.fn(async () => 0);
  const conexao = new ConnectivityService({ cabecalhos: {}, tipo: async () => tipo, ouvir });
  return {
    carteiro: new Carteiro(caixas, conexao, { rescaldo }),
    caixas,
    rescaldo,
    mudarRede(nova: TipoDeRede) {
      // The type must change before the listener runs, because a round asks for the connection
      // again before it sends.
      tipo = nova;
      aoMudar(nova);
    },
    capturar: () => caixas[0]?.pendencias.emitir(),
    envios: () => caixas.map(({ sincronizar }) => sincronizar.mock.calls.length),
  };
}

test('unsent records are sent after a change and when there is a connection again, but not offline', async () => {
  const { carteiro, mudarRede, capturar, envios } = preparar();
  capturar();
  await vi.waitFor(() => expect(envios()).toEqual([1, 1]));
  mudarRede('nenhuma');
  capturar();
  await carteiro.enviar();
  expect(envios()).toEqual([1, 1]);
  mudarRede('movel');
  await vi.waitFor(() => expect(envios()).toEqual([2, 2]));
  carteiro.fechar();
  capturar();
  // Closing only ends the subscriptions and the timer, so the signal just before adds nothing,
  // while this direct call still makes a third round.
  await carteiro.enviar();
  expect(envios()).toEqual([3, 3]);
});

test('a kind that can’t be sent doesn’t stop the others, and whoever waits gets the failure', async () => {
  const { carteiro, caixas, envios } = preparar();
  caixas[0]?.sincronizar.mockRejectedValueOnce(new GeneralException('Sem resposta'));
  await expect(carteiro.enviar()).rejects.toThrow('Sem resposta');
  expect(envios()).toEqual([1, 1]);
});

test('a kind without an answer doesn’t make anybody wait', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { carteiro, caixas, envios } = preparar();
  caixas[0]?.sincronizar.mockReturnValueOnce(new Promise(() => {}));
  const fim = carteiro.enviar();
  await vi.runAllTimersAsync();
  await fim;
  expect(envios()).toEqual([1, 1]);
});

test('a failure is reported even if it comes when nobody would wait any longer', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { caixas, capturar } = preparar();
  // The failure comes after 60 seconds. Background sending has no time limit of its own, so the
  // rejection still reaches the report.
  caixas[0]?.sincronizar.mockImplementationOnce(async () => {
    await new Promise((seguir) => setTimeout(seguir, 60_000));
    throw new GeneralException('Sem resposta');
  });
  capturar();
  await vi.runAllTimersAsync();
  expect(relatarCamadas).toHaveBeenCalledOnce();
});

test('what has got no answer is sent once more by itself, but not again and again; accounts wait for that', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { carteiro, rescaldo, capturar, envios } = preparar();
  // The first round runs at 0 s and its follow-up at 15 s. The follow-up schedules nothing, so the
  // count is still 2 at 114 s.
  rescaldo.mockResolvedValue(15_000);
  capturar();
  await vi.advanceTimersByTimeAsync(14_000);
  expect(envios()).toEqual([1, 1]);
  await vi.advanceTimersByTimeAsync(100_000);
  expect(envios()).toEqual([2, 2]);

  const fim = vi.fn();
  void carteiro.enviarSemFalta().then(fim);
  await vi.advanceTimersByTimeAsync(14_000);
  expect(fim).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1000);
  expect(fim).toHaveBeenCalledOnce();
  // The last `enviar` has scheduled another round 15 s ahead; closing must cancel it, or the
  // counts would rise.
  carteiro.fechar();
  const antes = envios();
  await vi.advanceTimersByTimeAsync(100_000);
  expect(envios()).toEqual(antes);
});
