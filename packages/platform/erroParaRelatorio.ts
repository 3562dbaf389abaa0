import { mascararTexto, textoParaLog } from '#/base/textoParaLog';

interface ErroParaRelatorio {
  readonly texto: string;
  readonly pilha: string;
}

/** The text of an error for a report, without secrets. The stack repeats the message, so both are masked. */
export const erroParaRelatorio = (erro: unknown): ErroParaRelatorio => ({
  texto: textoParaLog(erro),
  pilha: mascararTexto((erro instanceof Error && erro.stack) || ''),
});
