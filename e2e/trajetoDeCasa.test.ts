/*
 * Takes a person without an address from choosing one to the time at which she must leave. An
 * address in the wrong city is refused first, then a right one gives a result. After that, the
 * margin is changed twice: the first calculation fails and the second succeeds. The heading's
 * first text is kept, to show at the end that the time has really changed.
 */
import { expect } from 'vitest';
import { pessoas } from '../backend/dados/pessoas';
import { test } from './app';
import { entrar } from './entrar';

test('people without an address choose one in the city of the flight, and then see when to leave home', async ({
  backend,
  openApp,
}) => {
  const iara = backend.dados.ler(pessoas).find(({ login }) => login === 'iara');
  // Both fields go, so neither the text nor the place is left for the app to start from.
  Object.assign(iara ?? {}, { enderecoCompletoResidencia: undefined, placeIdResidencia: undefined });
  const page = await openApp();
  await entrar(page, 'iara');
  // The app reminds her that her address is missing. She closes that.
  await page.getByRole('button', { name: 'Fechar' }).click();
  await page.getByRole('button', { name: 'Calcule o tempo de trajeto: AD-2750' }).click();
  const sair = async (rua: string) => {
    await page.getByRole('button', { name: /^De onde/ }).click();
    await page.getByRole('textbox', { name: 'Buscar endereço' }).fill(rua);
    await page.getByRole('dialog').getByRole('button', { name: rua }).click();
  };
  // Only requests that name a place of origin count, as the app also asks for other things.
  const pedidos = () => backend.requests.filter(({ query }) => query['placeIdOrigem'] !== undefined);
  await sair('Avenida do Coqueiral');
  await page.getByText('Escolha um endereço na cidade de onde o voo sai: São Paulo').waitFor();
  // The app refuses the wrong city by itself, without asking the back-end for a route.
  expect(pedidos()).toEqual([]);

  await sair('Rua das Acácias');
  const saida = page.getByRole('heading', { name: 'Saia de casa antes das' });
  // Read after the first result and before the margin changes. The last check of the time needs
  // it.
  const antes = await saida.innerText();
  expect(pedidos()).toHaveLength(1);
  const sairMaisTarde = async () => {
    await page.getByRole('button', { name: 'Mudar a antecedência' }).click();
    await page.getByRole('textbox', { name: 'Antecedência em minutos' }).fill('90');
    await page.getByRole('button', { name: 'Confirmar' }).click();
  };
  const falha = page.getByText('Não conseguimos calcular o trajeto. Tente novamente.');
  // Set only now, so that the first calculation could succeed. The next one fails, and the one
  // after it works again.
  backend.fail('GET /api/core.1/CalculoTrajetoResidenciaParaEmbarque/*', { status: 500 });
  await sairMaisTarde();
  await falha.waitFor();
  await sairMaisTarde();
  await page.getByText('90 min', { exact: true }).waitFor();
  // The message must disappear because of the new result. By itself, it would stay much longer.
  await falha.waitFor({ state: 'detached', timeout: 3000 });
  expect(await saida.innerText()).not.toBe(antes);
  // Go back to the agenda, which has grown while it was covered.
  await page.getByRole('button', { name: 'Voltar' }).click();
  await page.getByRole('button', { name: /^Saia de casa antes das/ }).waitFor();
});
