import { AppException, foiRecusado } from '#/base/falhas';

/** A repository of what waits for a person's approval. */
export interface FonteDeAutorizacoes<T, R> {
  /**
   * Approves what somebody has seen and agreed to, and nothing else. Ends once the back-end has taken it, with what it
   * says about it.
   */
  autorizar(visto: T, idUsuario: number): Promise<R>;
  /** Takes what was approved from the device. */
  retirar(id: number, idUsuario: number): Promise<void>;
  sincronizar(idUsuario: number): Promise<void>;
}

/** It asks for another amount by now than the one that was agreed to. */
export class ValorMudouException<T> extends AppException {
  override name = 'ValorMudouException';
  constructor(readonly atual: T) {
    super('O valor mudou antes da autorização');
  }
}

/** Somebody else has decided meanwhile. */
export class NaoEsperaMaisException extends AppException {
  override name = 'NaoEsperaMaisException';
}

/** Two people may approve the same at once: who comes second is refused, and hears that it is decided. */
export async function comoDecidido<R>(
  autorizar: () => Promise<R>,
  foiDecidido: () => Promise<boolean>,
): Promise<R> {
  try {
    return await autorizar();
  } catch (erro) {
    if (foiRecusado(erro) && (await foiDecidido().catch(() => false))) throw new NaoEsperaMaisException();
    throw erro;
  }
}

interface Valor {
  readonly moeda: string;
  readonly total: number;
}

/** To the cent: the same amounts, added in another order, may differ by a hair. */
export const mesmoValor = (a: Valor, b: Valor): boolean =>
  a.moeda === b.moeda && Math.abs(a.total - b.total) < 0.005;
