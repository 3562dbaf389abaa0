import { formatarNumero, separarMilhares } from './formatadores';

const MAXIMO_DE_DIGITOS = 12;

/**
 * Formats an amount as people type it. They type only digits; the last two are the cents.
 *
 *   onChangeText={(texto) => setValor((anterior) => valorMonetarioInputFormatter(anterior, texto))}
 */
export function valorMonetarioInputFormatter(anterior: string, novo: string): string {
  const digitos = foiColado(anterior, novo) ? digitosDoValorEscrito(novo) : soDigitos(novo);
  const centavos = digitos.replace(/^0+/, '');
  // A number with more than cents came from elsewhere. It goes one character at a time.
  if (/,\d{3,}$/.test(anterior) && novo === anterior.slice(0, -1)) return novo;
  if (centavos.length > MAXIMO_DE_DIGITOS) return anterior;
  // A single zero begins an amount such as "0,05". A second one, or deleting it, empties the field.
  if (centavos === '') return digitos === '0' && soDigitos(anterior) !== '0' ? '0,' : '';
  const completos = centavos.padStart(3, '0');
  // Nobody can type a minus, but a credit stays one when its amount is corrected.
  const sinal = anterior.startsWith('-') ? '-' : '';
  return `${sinal}${separarMilhares(completos.slice(0, -2))},${completos.slice(-2)}`;
}

/** Reads an amount's text: "R$ 1.234,56" is 1234.56. A text without an amount is 0. */
export const valorDeTextoEmReais = (texto: string): number =>
  Number(texto.replace(/R\$|\s|\./g, '').replace(',', '.')) || 0;

/**
 * The text with which an amount's field begins. `valorDeTextoEmReais` reads it back as the same number, even if that
 * has more than two decimals.
 */
export function textoDoValor(valor: number): string {
  const texto = formatarNumero(valor).trim();
  return valorDeTextoEmReais(texto) === valor ? texto : String(valor).replace('.', ',');
}

/** Enough for the cheapest currencies: a Lebanese pound costs 0,00006 reais. */
const DECIMAIS_DO_CAMBIO = 8;

/**
 * Formats an exchange rate as people type it. They type the comma, since each currency needs
 * another number of decimals.
 */
export function cambioInputFormatter(anterior: string, novo: string): string {
  // "4.100,50" has a separator between its thousands, too, but "0,055" has none.
  const milhares = /^\D*[1-9]\d{0,2}([.,]\d{3})+[.,]\d*\D*$/.test(novo);
  const sinal = novo.search(milhares ? /[.,][^.,]*$/ : /[.,]/);
  const inteiros = soDigitos(sinal < 0 ? novo : novo.slice(0, sinal)).replace(/^0+(?=\d)/, '');
  if (inteiros.length > MAXIMO_DE_DIGITOS / 2) return anterior;
  if (sinal < 0) return inteiros;
  return `${inteiros || '0'},${soDigitos(novo.slice(sinal)).slice(0, DECIMAIS_DO_CAMBIO)}`;
}

/** The text with which the field of an exchange rate begins. */
export const textoDoCambio = (cambio: number): string =>
  cambio
    .toFixed(DECIMAIS_DO_CAMBIO)
    .replace(/\.?0+$/, '')
    .replace('.', ',');

/** Amounts and quantities may come with more decimals than people can type: 12,345 km, or 1,255 Kuwaiti dinars. */
const DECIMAIS_DO_VALOR = 5;
/** How many of the smallest parts make a cent, when an amount is multiplied by an exchange rate. */
const CENTAVO = 10n ** BigInt(DECIMAIS_DO_VALOR + DECIMAIS_DO_CAMBIO - 2);

/**
 * Converts an amount into another currency, or a quantity into its price. It calculates with whole numbers, since
 * binary fractions wouldn't be exact to the cent.
 */
export function converterValor(valor: number, cambio: number): number {
  const inteiro = (numero: number, decimais: number) => BigInt(Math.round(numero * 10 ** decimais));
  const partes = inteiro(Math.abs(valor), DECIMAIS_DO_VALOR) * inteiro(cambio, DECIMAIS_DO_CAMBIO);
  return (Math.sign(valor) * Number((partes + CENTAVO / 2n) / CENTAVO)) / 100;
}

const soDigitos = (texto: string): string => texto.replace(/\D/g, '');

/** Whether a text was pasted: typing only inserts one character or deletes some. */
function foiColado(anterior: string, novo: string): boolean {
  let iguais = 0;
  while (iguais < novo.length && anterior[iguais] === novo[iguais]) iguais++;
  const resto = anterior.slice(iguais);
  const restoNovo = novo.slice(iguais);
  return !resto.endsWith(restoNovo) && !resto.endsWith(restoNovo.slice(1));
}

/**
 * The digits of a pasted amount, with its cents: "R$ 1.234" and "1234,5" lack some, "545,9261" has more. Digits alone
 * count as typed.
 */
function digitosDoValorEscrito(texto: string): string {
  if (/^\d*$/.test(texto)) return texto;
  const soMilhares = /^\D*[1-9]\d{0,2}([.,])\d{3}(\1\d{3})*\D*$/.test(texto);
  const [, inteiros = texto, decimais = ''] = (!soMilhares && /^(.*)[.,](\d+)\D*$/s.exec(texto)) || [];
  return soDigitos(formatarNumero(Number(`${soDigitos(inteiros)}.${decimais}`)));
}
