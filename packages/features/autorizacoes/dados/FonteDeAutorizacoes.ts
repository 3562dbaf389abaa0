import { AppException } from '#/base/falhas';
import { quantosVieram } from '#/base/modelo';
import { enviarOuConferir, jaEstavaFeito } from '#/core/http/decidirSobre';

/** A repository of things that wait for a person's approval. */
export interface FonteDeAutorizacoes<T, R> {
  /**
   * Approves something, but only if it is still as the person saw it: otherwise it throws a `MudouException`. Resolves
   * with the back-end's answer once that has accepted.
   */
  autorizar(visto: T, idUsuario: number, estaComoVisto: (atual: T) => boolean): Promise<R>;
  /** Removes something from the list after its approval. */
  retirar(id: number, idUsuario: number): Promise<void>;
  sincronizar(idUsuario: number): Promise<void>;
}

/** It was decided or withdrawn meanwhile. */
export class NaoEsperaMaisException extends AppException {
  override name = 'NaoEsperaMaisException';
}

/** A part of it can't be read. People don't see that part here, but would approve it with the rest. */
export class IlegivelException extends AppException {
  override name = 'IlegivelException';
}

/** Whether something is missing from one of these lists, since it can't be read. */
export const faltaAlgo = (...listas: readonly (readonly unknown[])[]): boolean =>
  listas.some((itens) => quantosVieram(itens) > itens.length);

/**
 * Sends an approval, as `enviarOuConferir` does. If the back-end refuses it because somebody else has just decided,
 * throws a `NaoEsperaMaisException`.
 */
export async function enviarAutorizacao<R>(
  enviar: () => Promise<R>,
  foiAutorizado: () => Promise<boolean>,
): Promise<R | undefined> {
  try {
    return await enviarOuConferir(enviar, foiAutorizado);
  } catch (erro) {
    if (await jaEstavaFeito(erro, foiAutorizado)) throw new NaoEsperaMaisException();
    throw erro;
  }
}
