import type { DataHora } from '#/base/DataHora';
import { idiomaEmUso } from '#/core/i18n/traducoes';

// Tables of our own: the engines' locale data differ, and amounts must look the same on every phone.

const SIMBOLOS = new Map(
  Object.entries({
    AED: 'د.إ',
    ARS: 'AR$',
    AUD: 'A$',
    AWG: 'ƒ',
    BOB: 'Bs.',
    BRL: 'R$',
    CAD: 'C$',
    CHF: 'Fr',
    CLP: 'CL$',
    CNY: '¥',
    COP: 'CO$',
    CZK: 'Kč',
    DKK: 'kr',
    DOP: 'RD$',
    EGP: 'E£',
    EUR: '€',
    GBP: '£',
    HKD: 'HK$',
    HUF: 'Ft',
    IDR: 'Rp',
    ILS: '₪',
    INR: '₹',
    JOD: 'JD',
    JPY: '¥',
    KES: 'Ksh',
    KRW: '₩',
    MAD: 'DH',
    MXN: 'MX$',
    MYR: 'RM',
    MZN: 'MT',
    NAD: 'N$',
    NOK: 'kr',
    NZD: 'NZ$',
    PEN: 'S/',
    PHP: '₱',
    PLN: 'zł',
    PYG: '₲',
    RUB: '₽',
    SAR: '﷼',
    SEK: 'kr',
    SGD: 'S$',
    THB: '฿',
    TRY: '₺',
    USD: 'U$',
    UYU: '$U',
    VEF: 'Bs.',
    XAF: 'FCFA',
    XOF: 'CFA',
    ZAR: 'R',
  }),
);

const MESES = {
  'pt-br': 'janeiro fevereiro março abril maio junho julho agosto setembro outubro novembro dezembro',
  'en-gb': 'January February March April May June July August September October November December',
  'es-es': 'enero febrero marzo abril mayo junio julio agosto septiembre octubre noviembre diciembre',
};

const ESPACO_FIXO = '\u00a0';

/** "1234567" → "1.234.567" */
export const separarMilhares = (digitos: string): string => digitos.replace(/\B(?=(\d{3})+$)/g, '.');

/**
 * An amount's sign and its digits with two decimals. It rounds the decimal number that people see and
 * type, not the binary one behind it: 1.005 is one and one cent.
 */
function escreverValor(valor: number): readonly [sinal: string, numero: string] {
  if (!Number.isFinite(valor)) return [valor < 0 ? '-' : '', Number.isNaN(valor) ? 'NaN' : '∞'];
  const positivo = Math.abs(valor);
  // Very small and very large numbers are written with an exponent.
  const escrito = positivo < 0.001 ? '0' : positivo < 1e21 ? String(positivo) : BigInt(positivo).toString();
  const [inteiros = '', decimais = ''] = escrito.split('.');
  const arredondamento = Number(decimais.charAt(2)) >= 5 ? 1n : 0n;
  const centavos = BigInt(inteiros + decimais.slice(0, 2).padEnd(2, '0')) + arredondamento;
  const digitos = String(centavos).padStart(3, '0');
  return [
    valor < 0 && centavos > 0n ? '-' : '',
    `${separarMilhares(digitos.slice(0, -2))},${digitos.slice(-2)}`,
  ];
}

/** "R$ 1.234,50", with a no-break space. An unknown currency has no symbol. */
export function formatarValorComMoeda(valor: number, codigoDaMoeda: string): string {
  const [sinal, numero] = escreverValor(valor);
  const simbolo = SIMBOLOS.get(codigoDaMoeda) ?? '';
  return sinal + simbolo + (codigoDaMoeda === '' ? '' : ESPACO_FIXO) + numero;
}

/** The amount without its currency, after a no-break space: callers put what they like in front. */
export function formatarNumero(valor: number): string {
  const [sinal, numero] = escreverValor(valor);
  return sinal + ESPACO_FIXO + numero;
}

const doisDigitos = (numero: number): string => String(numero).padStart(2, '0');

/** "12,50 Km" */
export const formatarKm = (km: number): string => `${km.toFixed(2).replace('.', ',')} Km`;

/** "05/03/2024" */
export const formatarData = (data: DataHora): string =>
  `${formatarDiaEMes(data)}/${String(data.ano).padStart(4, '0')}`;

/** "31/05" */
export const formatarDiaEMes = ({ dia, mes }: DataHora): string => `${doisDigitos(dia)}/${doisDigitos(mes)}`;

/** "09:07" */
export const formatarHora = ({ hora, minuto }: DataHora): string =>
  `${doisDigitos(hora)}:${doisDigitos(minuto)}`;

/** "05/03/2024 - 09:07" */
export const formatarDataHora = (data: DataHora): string => `${formatarData(data)} - ${formatarHora(data)}`;

/** "01:02:03" for a number of milliseconds; what is left of the last second is cut off. */
export function formatarDuracao(milissegundos: number): string {
  const segundos = Math.trunc(Math.abs(milissegundos) / 1000);
  const partes = [Math.trunc(segundos / 3600), Math.trunc(segundos / 60) % 60, segundos % 60];
  return (milissegundos <= -1000 ? '-' : '') + partes.map(doisDigitos).join(':');
}

/** "5 de março de 2024", in the app's language: it stands in sentences. The day is that on the device's own calendar. */
export function formatarDataLonga(data: DataHora): string {
  const { dia, mes, ano } = data.local;
  const idioma = idiomaEmUso();
  return [dia, MESES[idioma].split(' ')[mes - 1], ano].join(idioma === 'en-gb' ? ' ' : ' de ');
}

/** "inspeção em Macaé" → "Inspeção em Macaé": for what people typed, whose own capitals stay. */
export const comInicialMaiuscula = (texto: string): string => texto.charAt(0).toUpperCase() + texto.slice(1);

/** "SÃO PAULO" → "São paulo" */
export const capitalizar = (texto: string): string => comInicialMaiuscula(texto.toLowerCase());
