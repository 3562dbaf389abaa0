import { comoExcecao, SemEspacoException } from '#/base/falhas';

/** Wraps calls of the platform: whatever they throw becomes an exception of the app. */
export async function naBorda<T>(operacao: () => T | Promise<T>): Promise<T> {
  try {
    return await operacao();
  } catch (erro) {
    // The browsers' name for a full disk.
    const semEspaco = erro instanceof Error && erro.name === 'QuotaExceededError';
    throw semEspaco ? new SemEspacoException({ cause: erro }) : comoExcecao(erro);
  }
}
