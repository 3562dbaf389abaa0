import type { ServicoAereo } from '#/models/segmentos';

/**
 * Where each airline lets people check in by themselves, by the name that orders give it. The airlines may move these
 * pages: before a release, open each of them, and see whether it asks for a surname and a locator.
 */
const PAGINAS = new Map([
  ['GOL', 'https://b2c.voegol.com.br/check-in/'],
  ['LATAM', 'https://www.latamairlines.com/br/pt/check-in'],
  ['AZUL', 'https://www.voeazul.com.br/br/pt/home/azulwebcheckin'],
]);

/** Nothing for other airlines: nobody is led to a page that may not be theirs. */
export const paginaDeCheckIn = ({ nomeCiaAerea }: ServicoAereo): string | undefined =>
  PAGINAS.get(nomeCiaAerea.toUpperCase());
