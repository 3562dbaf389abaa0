import { afterEach, expect, test } from 'vitest';
import { armazenamentoSeguro } from './armazenamentoSeguro';
import { BancoDoNavegador, resposta } from './BancoDoNavegador';

const SEGREDO = 'segredo muito bem guardado';

let visitas = 0;
/** Loads the module again, as the next visit to the page does. */
async function reabrir(): Promise<typeof armazenamentoSeguro> {
  const modulo = `./armazenamentoSeguro.web.ts?visita=${++visitas}`;
  return (await import(/* @vite-ignore */ modulo)).armazenamentoSeguro;
}

afterEach(async () => {
  for (const nome of ['a', 'b']) await armazenamentoSeguro.apagar(nome);
});

test('secrets outlive the page and lie in the browser encrypted, under a key that nobody can read', async () => {
  // Both visits start without a key and make one at the same time.
  await Promise.all([armazenamentoSeguro.gravar('a', SEGREDO), (await reabrir()).gravar('b', 'outro')]);
  const reaberto = await reabrir();
  expect([await reaberto.ler('a'), await reaberto.ler('b')]).toEqual([SEGREDO, 'outro']);

  const guardados: unknown[] = await new BancoDoNavegador('armazenamento-seguro').transacao(
    'readonly',
    (valores) => resposta(valores.getAll()),
  );
  const chaves = guardados.filter((valor) => valor instanceof CryptoKey);
  expect(chaves.map(({ extractable }) => extractable)).toEqual([false]);
  // Other tests may keep secrets here at the same time.
  const cifrados = guardados.filter((valor) => !(valor instanceof CryptoKey)) as { dados: ArrayBuffer }[];
  expect(cifrados.length).toBeGreaterThanOrEqual(2);
  for (const { dados } of cifrados) expect(new TextDecoder().decode(dados)).not.toContain('segredo');

  await reaberto.apagar('a');
  expect(await armazenamentoSeguro.ler('a')).toBeUndefined();
});
