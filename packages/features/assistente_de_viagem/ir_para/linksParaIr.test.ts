/*
 * Reads the finished links back with `URL` to prove that an address survives the encoding
 * unchanged.
 */
import { expect, test } from 'vitest';
import { link99, linkAppleMaps, linkGoogleMaps, linkUber, linkWaze } from './linksParaIr';

/**
 * Unescaped, "&" would end the parameter, "#" would start the fragment and "+" would be read as a
 * space.
 */
const destino = {
  endereco: 'Rua A&B #3, 10 + fundos',
  ponto: { latitude: -23.5, longitude: -46.6 },
};

test('apps get the whole address, whatever characters it contains', () => {
  const links = {
    daddr: [linkAppleMaps(destino), linkGoogleMaps(destino, 'ios')],
    destination: [linkGoogleMaps(destino, 'android')],
    'dropoff[formatted_address]': [linkUber(destino)],
    dropoff_title: [link99(destino)],
  };
  for (const [chave, enderecos] of Object.entries(links)) {
    for (const endereco of enderecos) {
      expect(new URL(endereco).searchParams.get(chave), endereco).toBe(destino.endereco);
      // Phones don't open a link with any of these characters.
      expect(endereco).not.toMatch(/[[\] ]/);
    }
  }
  // Waze is given the position instead of the address.
  expect(new URL(linkWaze(destino)).searchParams.get('ll')).toBe('-23.5,-46.6');
});
