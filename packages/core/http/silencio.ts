import { AppException, GeneralException, origemDaFalha } from '#/base/falhas';
import type { Pedido } from './ClienteHttp';

/**
 * Milliseconds without a byte sent or received after which a request ends. However long it takes as a whole, it goes
 * on as long as it moves.
 */
export const SILENCIO = {
  /** Reports and searches may take the back-end minutes. */
  consulta: 300_000,
  /** Then what only asks is asked once more, beside the first time: a connection may be dead without a word. */
  insistencia: 30_000,
  /** Whatever changes something, pictures included. What became of it is looked up afterwards. */
  envio: 60_000,
  /** Everything else waits for a login. */
  login: 20_000,
  /** Until then people see no form to log in with, and the device may know it already. */
  licenciado: 5_000,
};

/** A request got no answer, and nothing has moved for too long. What it asked for may be done. */
export class SilencioException extends AppException {
  override name = 'SilencioException';
  constructor() {
    super('time out');
  }
}

export const foiSilencio = (erro: unknown): boolean => origemDaFalha(erro) instanceof SilencioException;

/**
 * Runs a request until nothing has moved for as long as it may be silent, or nobody waits for it any more. `enviar`
 * tells whenever something moves. Phones don't always say that a request was ended, so nobody waits for their word.
 */
export function ateSilenciar<R>(
  { method, espera = SILENCIO.envio, signal }: Pick<Pedido, 'method' | 'espera' | 'signal'>,
  enviar: (fim: AbortSignal, aoMover: () => void) => Promise<R>,
): Promise<R> {
  const fim = new AbortController();
  let relogio: ReturnType<typeof setTimeout> | undefined;
  let insistencia: ReturnType<typeof setTimeout> | undefined;
  let abertos = 0;
  let desistir = () => {};
  return new Promise<R>((pronto, falhar) => {
    const terminar = (motivo: AppException) => {
      falhar(motivo);
      fim.abort();
    };
    const aoMover = () => {
      clearTimeout(relogio);
      if (!fim.signal.aborted) relogio = setTimeout(() => terminar(new SilencioException()), espera);
    };
    desistir = () => terminar(new GeneralException('Pedido interrompido'));
    if (signal?.aborted) return desistir();
    signal?.addEventListener('abort', desistir);
    aoMover();
    const tentar = () => {
      abertos++;
      const moveu = () => {
        clearTimeout(insistencia);
        aoMover();
      };
      enviar(fim.signal, moveu)
        .finally(() => abertos--)
        .then(pronto, (erro) => {
          if (abertos === 0) falhar(erro);
        });
    };
    if (method === 'GET') insistencia = setTimeout(tentar, SILENCIO.insistencia);
    tentar();
  }).finally(() => {
    clearTimeout(relogio);
    clearTimeout(insistencia);
    signal?.removeEventListener('abort', desistir);
    // The other one of two may still wait.
    if (abertos > 0) fim.abort();
  });
}
