import type { ArmazenamentoSeguro } from './armazenamentoSeguro.tipos';
import { BancoDoNavegador, resposta } from './BancoDoNavegador';
import { naBorda } from './borda';

interface Cifrado {
  readonly iv: Uint8Array<ArrayBuffer>;
  readonly dados: ArrayBuffer;
}

const banco = new BancoDoNavegador('armazenamento-seguro');
const CHAVE = ['chave'];
const valor = (nome: string) => ['valor', nome];

/**
 * Values are encrypted with a key that the browser never shows, not even to scripts.
 *
 * Browsers encrypt nothing for pages without TLS, unless they come from this machine. There the values are stored as
 * they are; over such a connection they were never secret.
 */
export const armazenamentoSeguro: ArmazenamentoSeguro = {
  ler: (nome) =>
    naBorda(async () => {
      const guardado = await obter<Cifrado | string>(valor(nome));
      return typeof guardado === 'object' ? decifrar(guardado) : guardado;
    }),

  gravar: (nome, texto) =>
    naBorda(async () => {
      const guardado = crypto.subtle ? await cifrar(texto) : texto;
      await banco.transacao('readwrite', (valores) => {
        valores.put(guardado, valor(nome));
      });
    }),

  apagar: (nome) =>
    naBorda(() =>
      banco.transacao('readwrite', (valores) => {
        valores.delete(valor(nome));
      }),
    ),
};

const obter = <T>(chave: IDBValidKey): Promise<T | undefined> =>
  banco.transacao('readonly', (valores) => resposta<T | undefined>(valores.get(chave)));

async function cifrar(texto: string): Promise<Cifrado> {
  const iv = crypto.getRandomValues(new Uint8Array(12));
  const bytes = new TextEncoder().encode(texto);
  return { iv, dados: await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await chaveSecreta(), bytes) };
}

async function decifrar({ iv, dados }: Cifrado): Promise<string> {
  const bytes = await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, await chaveSecreta(), dados);
  return new TextDecoder().decode(bytes);
}

async function chaveSecreta(): Promise<CryptoKey> {
  const guardada = await obter<CryptoKey>(CHAVE);
  if (guardada) return guardada;
  const nova = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  return banco.transacao('readwrite', async (valores) => {
    // Another tab may have made a key meanwhile, and used it.
    const outra = await resposta<CryptoKey | undefined>(valores.get(CHAVE));
    if (!outra) valores.put(nova, CHAVE);
    return outra ?? nova;
  });
}
