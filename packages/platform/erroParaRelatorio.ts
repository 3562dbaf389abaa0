import { mascararTexto, textoParaLog } from '#/base/textoParaLog';

interface ErroParaRelatorio {
  readonly texto: string;
  readonly pilha: string;
}

/** What a report may tell of an error. Its stack begins with its message, so both are masked. */
export const erroParaRelatorio = (erro: unknown): ErroParaRelatorio => ({
  texto: textoParaLog(erro),
  pilha: mascararTexto((erro instanceof Error && erro.stack) || ''),
});
