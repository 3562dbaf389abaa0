import { comPrazo } from '#/base/comPrazo';
import { AppException, foiRecusado } from '#/base/falhas';
import { foiSilencio } from './silencio';

/** Milliseconds that people wait for a check, before their decision is sent and after it got no answer. */
const PRAZO_DA_CONFERENCIA = 15_000;

/** There was no answer, and the app couldn't check what became of the request. It may have been carried out. */
export class SemRespostaException extends AppException {
  override name = 'SemRespostaException';
}

export function semResposta(cause?: unknown): never {
  throw new SemRespostaException('Sem resposta', { cause });
}

/** The app couldn't check whether something is still as people saw it, so nothing was sent. */
export class NaoConferidoException extends AppException {
  override name = 'NaoConferidoException';
}

/** Runs a check for which people are waiting. Fails if it takes too long. */
export const aTempo = <T>(consultar: () => Promise<T>): Promise<T> =>
  comPrazo(consultar(), PRAZO_DA_CONFERENCIA, () => new NaoConferidoException('time out'));

/**
 * Sends something that must not be sent twice. If there is no answer, `foiFeito` checks whether the request was carried
 * out. If it was, this gives undefined instead of an answer.
 */
export async function enviarOuConferir<R>(
  enviar: () => Promise<R>,
  foiFeito: () => Promise<boolean>,
): Promise<R | undefined> {
  try {
    return await enviar();
  } catch (erro) {
    if (foiRecusado(erro)) throw erro;
    if (await aTempo(foiFeito).catch(() => semResposta(erro))) return undefined;
    // The back-end may still be working on the request, and carry it out later.
    if (foiSilencio(erro)) semResposta(erro);
    throw erro;
  }
}

/**
 * Remembers requests that got no answer. Before one is sent again, the app must check what became of it; as long as
 * that isn't possible, it sends nothing.
 */
export class EnviosSemResposta {
  readonly #chaves = new Set<string>();

  tem(chave: string): boolean {
    return this.#chaves.has(chave);
  }

  /**
   * Checks the present state before people's decision is sent. If that fails, nothing must be sent: much may have
   * changed since people saw it, or an earlier attempt may have been successful.
   */
  async conferirAntes<T>(chave: string, consultar: () => Promise<T>): Promise<T> {
    try {
      return await aTempo(consultar);
    } catch (cause) {
      if (this.tem(chave)) semResposta(cause);
      // Perhaps people have lost their rights meanwhile: then trying again is of no use.
      if (foiRecusado(cause)) throw cause;
      throw new NaoConferidoException('Não conferido', { cause });
    }
  }

  async enviarOuConferir<R>(
    chave: string,
    enviar: () => Promise<R>,
    foiFeito: () => Promise<boolean>,
  ): Promise<R | undefined> {
    return this.durante(chave, async () =>
      this.tem(chave) && (await aTempo(foiFeito).catch(semResposta))
        ? undefined
        : enviarOuConferir(enviar, foiFeito),
    );
  }

  async durante<R>(chave: string, enviar: () => Promise<R>): Promise<R> {
    try {
      const resultado = await enviar();
      this.#chaves.delete(chave);
      return resultado;
    } catch (erro) {
      if (erro instanceof SemRespostaException) this.#chaves.add(chave);
      else this.#chaves.delete(chave);
      throw erro;
    }
  }
}
