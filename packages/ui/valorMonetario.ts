import { formatarNumero, separarMilhares } from './formatadores';

const MAXIMO_DE_DIGITOS = 12;

/**
 * What an amount field shows after each change: people type digits only, and the last two are the cents.
 *
 *   onChangeText={(texto) => setValor((anterior) => valorMonetarioInputFormatter(anterior, texto))}
 */
export function valorMonetarioInputFormatter(anterior: string, novo: string): string {
  const digitos = foiColado(anterior, novo) ? digitosDoValorEscrito(novo) : soDigitos(novo);
  const centavos = digitos.replace(/^0+/, '');
  if (centavos.length > MAXIMO_DE_DIGITOS) return anterior;
  // A single zero begins an amount such as "0,05"; one more, or taking it back, empties the field.
  if (centavos === '') return digitos === '0' && soDigitos(anterior) !== '0' ? '0,' : '';
  const completos = centavos.padStart(3, '0');
  return `${separarMilhares(completos.slice(0, -2))},${completos.slice(-2)}`;
}

/** The number that an amount's text stands for: "R$ 1.234,56" is 1234.56. No amount is 0. */
export const valorDeTextoEmReais = (texto: string): number =>
  Number(texto.replace(/R\$|\s|\./g, '').replace(',', '.')) || 0;

/** What an amount's field begins with. `valorDeTextoEmReais` gives the same number back, one with more decimals too. */
export function textoDoValor(valor: number): string {
  const texto = formatarNumero(valor).trim();
  return valorDeTextoEmReais(texto) === valor ? texto : String(valor).replace('.', ',');
}

/** One Lebanese pound costs 0,00006 reais. */
const DECIMAIS_DO_CAMBIO = 8;

/**
 * What the field of an exchange rate shows after each change. People write it with its comma: how many decimals a rate
 * needs hangs on its currencies.
 */
export function cambioInputFormatter(anterior: string, novo: string): string {
  // What is pasted may have its thousands apart.
  const sinal = novo.search(foiColado(anterior, novo) ? /[.,][^.,]*$/ : /[.,]/);
  const inteiros = soDigitos(sinal < 0 ? novo : novo.slice(0, sinal)).replace(/^0+(?=\d)/, '');
  if (inteiros.length > MAXIMO_DE_DIGITOS / 2) return anterior;
  if (sinal < 0) return inteiros;
  return `${inteiros || '0'},${soDigitos(novo.slice(sinal)).slice(0, DECIMAIS_DO_CAMBIO)}`;
}

/** What that field begins with. */
export const textoDoCambio = (cambio: number): string =>
  cambio
    .toFixed(DECIMAIS_DO_CAMBIO)
    .replace(/\.?0+$/, '')
    .replace('.', ',');

const ESCALA = 10n ** BigInt(DECIMAIS_DO_CAMBIO);

/** An amount in another currency, exact to the cent: binary fractions would drift. */
export function converterValor(valor: number, cambio: number): number {
  const centavos = BigInt(Math.round(valor * 100)) * BigInt(Math.round(cambio * Number(ESCALA)));
  return Number((centavos + ESCALA / 2n) / ESCALA) / 100;
}

const soDigitos = (texto: string): string => texto.replace(/\D/g, '');

/** Typing puts one character in or takes some out; whatever else happens to a text was pasted. */
function foiColado(anterior: string, novo: string): boolean {
  let iguais = 0;
  while (iguais < novo.length && anterior[iguais] === novo[iguais]) iguais++;
  const resto = anterior.slice(iguais);
  const restoNovo = novo.slice(iguais);
  return !resto.endsWith(restoNovo) && !resto.endsWith(restoNovo.slice(1));
}

/** A written amount may leave its cents out: "R$ 1.234" and "1234,5". Bare digits count as typed ones. */
function digitosDoValorEscrito(texto: string): string {
  if (/^\d*$/.test(texto)) return texto;
  const [, decimais = ''] = /[.,](\d\d?)\D*$/.exec(texto) ?? [];
  return soDigitos(texto) + '0'.repeat(2 - decimais.length);
}
