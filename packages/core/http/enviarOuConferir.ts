import { comPrazo } from '#/base/comPrazo';
import { AppException, foiRecusado } from '#/base/falhas';
import { foiSilencio } from './silencio';

/** Milliseconds that people wait for a look before their decision goes out, and after it got no answer. */
const PRAZO_DA_CONFERENCIA = 15_000;

/** No answer came, and what became of the request can't be looked up either: it may be done. */
export class SemRespostaException extends AppException {
  override name = 'SemRespostaException';
}

export function semResposta(cause?: unknown): never {
  throw new SemRespostaException('Sem resposta', { cause });
}

/** Nobody could look whether it still is as people saw it, so nothing was sent. */
export class NaoConferidoException extends AppException {
  override name = 'NaoConferidoException';
}

/** A look that people wait for. */
export const aTempo = <T>(consultar: () => Promise<T>): Promise<T> =>
  comPrazo(consultar(), PRAZO_DA_CONFERENCIA, () => new NaoConferidoException('time out'));

/**
 * Sends what must not be sent twice. Where no answer comes nobody knows whether it was done, and `foiFeito` looks: then
 * there is no answer, and no failure either.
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
    // The back-end may have kept quiet because it is still at it.
    if (foiSilencio(erro)) semResposta(erro);
    throw erro;
  }
}

/** Remembers what got no answer: whoever sends it again looks first, and sends nothing as long as they can't. */
export class EnviosSemResposta {
  readonly #chaves = new Set<string>();

  tem(chave: string): boolean {
    return this.#chaves.has(chave);
  }

  /**
   * The look before people's decision is sent. Without it nothing is done: much may have changed since they saw it, and
   * an earlier try may have done it.
   */
  async conferirAntes<T>(chave: string, consultar: () => Promise<T>): Promise<T> {
    try {
      return await aTempo(consultar);
    } catch (cause) {
      if (this.tem(chave)) semResposta(cause);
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
