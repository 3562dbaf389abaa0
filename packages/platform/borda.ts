import { comoExcecao, SemEspacoException } from '#/base/falhas';

/** Runs something of the platform's. What it throws leaves this layer as an exception of the app, wrapped once. */
export async function naBorda<T>(operacao: () => T | Promise<T>): Promise<T> {
  try {
    return await operacao();
  } catch (erro) {
    // So browsers call it.
    const semEspaco = erro instanceof Error && erro.name === 'QuotaExceededError';
    throw semEspaco ? new SemEspacoException({ cause: erro }) : comoExcecao(erro);
  }
}
