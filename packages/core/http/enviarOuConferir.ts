import { foiRecusado } from '#/base/falhas';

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
    if (foiRecusado(erro) || !(await foiFeito().catch(() => false))) throw erro;
    return undefined;
  }
}
