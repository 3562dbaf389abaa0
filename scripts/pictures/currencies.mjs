import { at, DARK, DISC, dot, line, svg } from './blocks.mjs';
import { widthOf, word } from './letters.mjs';

/** The symbols of the currencies, by their codes. */
const SYMBOLS = {
  brl: 'R$',
  usd: 'U$',
  eur: '€',
  gbp: '£',
  jpy: '¥',
  aud: 'A$',
  cad: 'C$',
  chf: 'Fr',
  cny: '¥',
  inr: '₹',
  sgd: 'S$',
  nzd: 'NZ$',
  hkd: 'HK$',
  sek: 'kr',
  krw: '₩',
  zar: 'R',
  sar: '﷼',
  aed: 'إ.د',
  mxn: 'MX$',
  rub: '₽',
  try: '₺',
  thb: '฿',
  idr: 'Rp',
  pln: 'zł',
  ils: '₪',
  php: '₱',
  czk: 'Kč',
  clp: 'CL$',
  myr: 'RM',
  huf: 'Ft',
  ars: 'AR$',
  awg: 'ƒ',
  bob: 'Bs.',
  vef: 'Bs.',
  dkk: 'kr',
  jod: 'JD',
  nad: 'N$',
  xaf: 'FCFA',
  xof: 'CFA',
  pyg: '₲',
  nok: 'kr',
  egp: 'E£',
  mzn: 'MT',
  mad: 'DH',
  pen: 'S/',
  cop: 'CO$',
  dop: 'RD$',
  uyu: '$U',
  kes: 'Ksh',
};

const coin = (content) => svg(128, 128, dot(16, 16, 16, DISC) + content, '0 0 32 32');

/** Draws a symbol as large as the coin allows. */
const symbol = (text) => {
  const height = Math.min(12, (14 * 23.6) / Math.hypot(widthOf(text), 14));
  return coin(at(16, 16, word(text, height, DARK, height < 10 ? 3 : 2.6)));
};

/** The pictures of coins, by the codes of the currencies. All other currencies have `outra`. */
export const currencies = {
  ...Object.fromEntries(Object.entries(SYMBOLS).map(([code, text]) => [code, symbol(text)])),
  outra: coin(line('M16 8a8 8 0 1 0 .01 0z', DARK, 2)),
};
