import { Emissor } from '#/base/Emissor';
import { AppException, GeneralException, origemDaFalha } from '#/base/falhas';
import type { Pedido } from './ClienteHttp';

/**
 * Milliseconds without any byte sent or received after which a request ends, or is looked into. As long as bytes arrive,
 * it may take any time.
 */
export const SILENCIO = {
  /** For GET requests: the back-end may need minutes for reports and searches. */
  consulta: 300_000,
  /**
   * After this silence, a GET is sent a second time, while the first goes on: connections sometimes die without notice.
   */
  insistencia: 30_000,
  /** For requests that change something, including uploads. Afterwards the app checks whether they were carried out. */
  envio: 60_000,
  /**
   * For checks on which a decision waits: whether something is still as people saw it, or what became of a request.
   */
  conferencia: 45_000,
  /** Before such a check is repeated: the back-end may still be working on a request whose connection broke. */
  repeticao: 1_500,
  /**
   * For what people have captured: so long after a request that broke off, the back-end may still be making something
   * of it, such as reading a photo. What isn't found there isn't sent again before.
   */
  rescaldo: 15_000,
  /** For logins. All other requests wait for them, so it must not be longer; people see what is stored meanwhile. */
  login: 60_000,
  /**
   * For the licensee before the login. It is short because people see no form until then, and the
   * device may have it stored.
   */
  licenciado: 5_000,
};

/** A request ended after a silence that was too long. It may have been carried out. */
export class SilencioException extends AppException {
  override name = 'SilencioException';
  constructor() {
    super('time out');
  }
}

/** Tells whenever bytes were sent or received, whichever request that was for. */
const movimentos = new Emissor();

/**
 * Gives the work's result. Fails after a silence of `espera`, in which no request has moved: the work may consist of
 * several, and may take any time while something arrives.
 */
export function enquantoHaMovimento<T>(trabalho: Promise<T>, espera = SILENCIO.conferencia): Promise<T> {
  let relogio: ReturnType<typeof setTimeout> | undefined;
  let parar = () => {};
  const silencio = new Promise<never>((_, falhar) => {
    const adiar = () => {
      clearTimeout(relogio);
      relogio = setTimeout(() => falhar(new SilencioException()), espera);
    };
    parar = movimentos.ouvir(adiar);
    adiar();
  });
  return Promise.race([trabalho, silencio]).finally(() => {
    parar();
    clearTimeout(relogio);
  });
}

export const foiSilencio = (erro: unknown): boolean => origemDaFalha(erro) instanceof SilencioException;

/**
 * Runs a request, and ends it after a silence of `espera` or when `signal` is aborted. `enviar` must call
 * `aoMover` whenever bytes were sent or received. Phones don't always report that a request was ended, so
 * this doesn't wait for that.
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
      movimentos.emitir();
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
    // If a GET was sent twice, end the other request.
    if (abertos > 0) fim.abort();
  });
}
