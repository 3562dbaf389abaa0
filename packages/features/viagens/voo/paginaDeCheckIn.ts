import type { ServicoAereo } from '#/models/segmentos';

/**
 * The check-in pages of the airlines, by the names that orders give them. Airlines sometimes move these pages. Before a
 * release, open each of them and check whether it asks for a surname and a booking code.
 */
const PAGINAS = new Map([
  ['GOL', 'https://b2c.voegol.com.br/check-in/'],
  ['LATAM', 'https://www.latamairlines.com/br/pt/check-in'],
  ['AZUL', 'https://www.voeazul.com.br/br/pt/home/azulwebcheckin'],
]);

/**
 * The check-in page for a flight. Nothing for airlines that aren't in the list: a guessed page
 * might belong to somebody else.
 */
export const paginaDeCheckIn = ({ nomeCiaAerea }: ServicoAereo): string | undefined =>
  PAGINAS.get(nomeCiaAerea.toUpperCase());
