import CookieManager from '@preeternal/react-native-cookie-manager';
import { comPrazo } from '#/base/comPrazo';
import { GeneralException } from '#/base/falhas';
import { temporarios } from './arquivos';
import { naBorda } from './borda';
import type { ArquivoParaCompartilhar } from './compartilhamento.tipos';
import { nomeDoDownload } from './nomeDoDownload';

/** Milliseconds without any byte after which a download ends. The back-end may need minutes to make a report. */
const SILENCIO = 300_000;

const noPrazo = <T>(passo: Promise<T>): Promise<T> =>
  comPrazo(passo, SILENCIO, () => new GeneralException('O arquivo parou de chegar'));

/** A name that no file has yet: people who tap a file twice may still be saving the first one. */
async function nomeLivre(nome: string): Promise<string> {
  let livre = nome;
  for (let vez = 2; (await temporarios.tamanho(livre)) !== undefined; vez++) {
    livre = nome.replace(/(\.\w+)?$/, ` (${vez})$1`);
  }
  return livre;
}

/**
 * Fetches a file of a web page, with the cookies that the page would send, and writes it to `temporarios` part by part:
 * it may be larger than the memory. Gives nothing if `fim` has ended the download.
 */
export const baixarDaPagina = (
  endereco: string,
  fim: AbortController,
): Promise<ArquivoParaCompartilhar | undefined> =>
  naBorda(async () => {
    let nome: string | undefined;
    try {
      const cookie = await CookieManager.getCookieHeader(endereco, { iosCookieStore: 'webKit' });
      const resposta = await noPrazo(
        fetch(endereco, {
          headers: cookie ? { cookie } : {},
          credentials: 'omit',
          // The system would take the cookies along to any other site. The web view has followed all redirects already.
          redirect: 'error',
          signal: fim.signal,
        }),
      );
      const disposicao = resposta.headers.get('content-disposition');
      const tipo = resposta.headers.get('content-type') ?? '';
      // Some files answer a form. Without its fields, or after the login has expired, a page comes instead.
      const ehPagina = !disposicao && /^text\/html/i.test(tipo);
      if (!resposta.ok || ehPagina)
        throw new GeneralException(`Não veio o arquivo: ${resposta.status} ${tipo}`);

      nome = await nomeLivre(nomeDoDownload(disposicao, endereco));
      await temporarios.gravar(nome, new Uint8Array());
      const leitor = resposta.body?.getReader();
      for (;;) {
        const parte = await (leitor && noPrazo(leitor.read()));
        if (!parte?.value) break;
        await temporarios.anexar(nome, parte.value);
      }
      return { uri: await temporarios.uri(nome), nome, tipo };
    } catch (erro) {
      const desistiu = fim.signal.aborted;
      fim.abort();
      if (nome) await temporarios.apagar(nome);
      if (desistiu) return undefined;
      throw erro;
    }
  });
