import { expect } from 'vitest';
import { licenciados } from '../backend/dados/licenciados';
import type { Phone } from './Phone';
import { BOTH, test } from './test';

async function openOrders(phone: Phone): Promise<void> {
  await phone.open();
  await phone.login('iara');
  await phone.tap('Mais');
  await phone.tap('Pedidos de viagem');
  await phone.web.untilShown();
}

test.for(BOTH)(
  '%s: people whose company has a travel system of its own are logged in there',
  async (system, { backend, newPhone }) => {
    const settings = backend.dados.ler(licenciados).flatMap(({ parametros }) => parametros);
    const own = settings.find(({ chave }) => chave === 'UrlSistemaAlternativo');
    Object.assign(own ?? {}, { valor: 'https://viagens.exemplo/travel/logon.aspx' });
    // Without a code, the app logs in with the password.
    backend.fail('POST /api/core.1/authorize', { status: 500 }, 10);
    const phone = newPhone(system);
    await openOrders(phone);
    expect(phone.web.source).toContain('Você entrou como Iara Campos');
  },
);

test('ios: people get a file that a web page can’t show, or read that there is none', async ({
  backend,
  newPhone,
}) => {
  const phone = newPhone('ios');
  await openOrders(phone);
  await phone.web.tapFile('/travel/img/entardecer.jpg');
  expect(phone.web.isShown).toBe(true);
  expect(phone.web.shared.get('entardecer.jpg')?.length).toBeGreaterThan(1000);
  expect(backend.requests.at(-1)?.headers).toHaveProperty('cookie');

  await phone.web.tapFile('/travel/empresa/Relatorio.aspx');
  expect(phone.web.isShown).toBe(true);
  expect(phone.message).toBe('Não conseguimos baixar o arquivo.');
  expect(phone.web.shared.size).toBe(1);
  const left = Object.keys(phone.disk).filter((address) => address.startsWith('file:///cache/'));
  expect(left).toEqual([]);
});
