/*
 * Plays the platform's side of links to check when DeepLinkService delivers, keeps or drops one.
 * The first link is read by iniciarDeepLinks; later ones come through the listener that the
 * constructor registers.
 */
import { expect, test } from 'vitest';
import { DeepLinkService } from './DeepLinkService';

const SSO = 'appquelvar://app/login/sso?token=a%2Bb&idUsuario=7';

function criar(inicial?: string) {
  // Replaced as soon as the service's constructor calls ouvir.
  let receber = (_: string) => {};
  const service = new DeepLinkService({
    abrirUrlExterna: async () => true,
    podeAbrirUrl: async () => true,
    lerLinkInicial: async () => inicial,
    ouvir(ouvinte) {
      receber = ouvinte;
      return () => {};
    },
  });
  const recebidos: unknown[] = [];
  // Ends with a slash, which the link lacks, so each delivery also shows that the two paths count
  // as the same.
  const escutar = () => service.escutarLink('/login/sso/', (parametros) => recebidos.push(parametros));
  return { service, escutar, recebidos, receber: (link: string) => receber(link) };
}
const PARAMETROS = { token: 'a+b', idUsuario: '7' };

test('the link that opened the app waits for who knows its path, and comes once', async () => {
  const { service, escutar, recebidos } = criar(SSO);
  await service.iniciarDeepLinks();
  // The waiting link is delivered inside escutarLink, before it returns, so stopping at once loses
  // nothing.
  escutar()();
  escutar();
  // Reads the same link again, which the service ignores because it remembers the last one.
  await service.iniciarDeepLinks();
  expect(recebidos).toEqual([PARAMETROS]);
});

test('it comes also to who has asked before it was read', async () => {
  const { service, escutar, recebidos } = criar(SSO);
  escutar();
  await service.iniciarDeepLinks();
  expect(recebidos).toEqual([PARAMETROS]);
});

test('a link that arrives when nobody asks for it is dropped, and so is what is no link', async () => {
  const { service, escutar, recebidos, receber } = criar('isto não é um link');
  await service.iniciarDeepLinks();
  receber(SSO);
  const parar = escutar();
  receber('appquelvar://app/outro?token=x');
  expect(recebidos).toEqual([]);
  receber(SSO);
  parar();
  receber(SSO);
  expect(recebidos).toEqual([PARAMETROS]);
});
