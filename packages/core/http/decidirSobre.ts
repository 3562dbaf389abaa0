import { AppException, foiRecusado, origemDaFalha, podeEstarEmCurso, seExistir } from '#/base/falhas';
import { enquantoHaMovimento, foiSilencio, SILENCIO } from './silencio';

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

/** The message on these two failures. Nothing for all others. */
export function mensagemDaDuvida(erro: unknown): 'sem_resposta' | 'nao_conferido' | undefined {
  const origem = origemDaFalha(erro);
  if (origem instanceof SemRespostaException) return 'sem_resposta';
  return origem instanceof NaoConferidoException ? 'nao_conferido' : undefined;
}

/** Somebody has changed what people saw, so nothing was sent. */
export class MudouException extends AppException {
  override name = 'MudouException';
  constructor(
    /** The present state; nothing if it doesn't exist any more. */
    readonly atual: unknown,
  ) {
    super('Mudou antes da decisão');
  }
}

/**
 * Carries out what people have decided on something that they see. `consultar` gives its present state, or fails with
 * 404 if it doesn't exist any more:
 *
 *   await decidirSobre({
 *     consultar: () => this.planos.consultarPorId(id),
 *     enviar: () => this.acoes.mudarStatus(id, 'Fechado'),
 *     foiFeito: (plano) => plano?.status === 'Fechado',
 *   });
 *
 * After a lost answer or a refusal, it looks whether it is done all the same: an earlier attempt may have arrived late.
 * With `comoVisto`, it also looks before: nothing is sent if it is done already, or if it isn't as people saw it. Gives
 * the answer, or the state that shows that it is done.
 */
export async function decidirSobre<T, R>({
  consultar,
  enviar,
  foiFeito,
  comoVisto,
}: {
  readonly consultar: () => Promise<T>;
  readonly enviar: () => Promise<R>;
  readonly foiFeito: (atual: T | undefined) => boolean;
  readonly comoVisto?: (atual: T | undefined) => boolean;
}): Promise<R | T | undefined> {
  if (comoVisto) {
    const atual = await conferirAntes(() => seExistir(consultar()));
    if (foiFeito(atual)) return atual;
    if (!comoVisto(atual)) throw new MudouException(atual);
  }
  let depois: T | undefined;
  const conferir = async () => {
    depois = await seExistir(consultar());
    return foiFeito(depois);
  };
  const resposta = await enviarOuConferir(enviar, conferir).catch(async (erro: unknown) => {
    if (!(await jaEstavaFeito(erro, conferir))) throw erro;
  });
  return resposta ?? depois;
}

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
    const vezes = podeEstarEmCurso(erro) ? 3 : 1;
    if (await conferirDepois(foiFeito, vezes).catch(() => semResposta(erro))) return undefined;
    // The back-end may still be working on the request, and carry it out later.
    if (foiSilencio(erro)) semResposta(erro);
    throw erro;
  }
}

/**
 * Looks whether a request was carried out, and again after a pause if it wasn't yet, or if that can't be seen: while a
 * phone changes between networks, all requests fail.
 */
async function conferirDepois(foiFeito: () => Promise<boolean>, vezes: number): Promise<boolean> {
  const feito = await enquantoHaMovimento(foiFeito()).catch((erro: unknown) => {
    if (vezes === 1 || foiSilencio(erro)) throw erro;
    return false;
  });
  if (feito || vezes === 1) return feito;
  await new Promise((passou) => setTimeout(passou, SILENCIO.repeticao));
  return conferirDepois(foiFeito, vezes - 1);
}

/** Whether the back-end has refused something because it is done already. */
export const jaEstavaFeito = async (erro: unknown, foiFeito: () => Promise<boolean>): Promise<boolean> =>
  foiRecusado(erro) && enquantoHaMovimento(foiFeito()).catch(() => false);

/**
 * Checks the present state before people's decision is sent. If that fails, nothing must be sent: much may have changed
 * since people saw it, or an earlier attempt may have been successful.
 */
export async function conferirAntes<T>(consultar: () => Promise<T>): Promise<T> {
  try {
    return await enquantoHaMovimento(consultar());
  } catch (cause) {
    // Perhaps people have lost their rights meanwhile: then trying again is of no use.
    if (foiRecusado(cause)) throw cause;
    throw new NaoConferidoException('Não conferido', { cause });
  }
}

/**
 * Remembers requests that got no answer. If the next attempt can't even check what became of them, nobody says that
 * nothing was done.
 */
export class EnviosSemResposta {
  readonly #chaves = new Set<string>();

  tem(chave: string): boolean {
    return this.#chaves.has(chave);
  }

  async durante<R>(chave: string, enviar: () => Promise<R>): Promise<R> {
    try {
      const resultado = await enviar();
      this.#chaves.delete(chave);
      return resultado;
    } catch (erro) {
      if (erro instanceof NaoConferidoException && this.tem(chave)) semResposta(erro);
      if (erro instanceof SemRespostaException) this.#chaves.add(chave);
      else this.#chaves.delete(chave);
      throw erro;
    }
  }
}
