import type { DataHora } from '#/base/DataHora';
import { idiomaEmUso } from '#/core/i18n/traducoes';

// Not `Intl`: its data differ between JavaScript engines, and amounts must look the same on every phone.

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
 * An amount's sign, and its digits with two decimals. It rounds the number as people read it, not its binary
 * value: 1.005 becomes 1.01.
 */
function escreverValor(valor: number): readonly [sinal: string, numero: string] {
  if (!Number.isFinite(valor)) return [valor < 0 ? '-' : '', Number.isNaN(valor) ? 'NaN' : '∞'];
  const positivo = Math.abs(valor);
  // JavaScript writes very small and very large numbers with an exponent.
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

/** "R$ 1.234,50", with a no-break space. Currencies without a symbol have their code: "AOA 1.234,50". */
export function formatarValorComMoeda(valor: number, codigoDaMoeda: string): string {
  const [sinal, numero] = escreverValor(valor);
  const moeda = SIMBOLOS.get(codigoDaMoeda) ?? codigoDaMoeda;
  return sinal + (moeda && moeda + ESPACO_FIXO) + numero;
}

/** An amount without a currency. It begins with a no-break space, so that callers can put something in front. */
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

/** How many days after the start something ends: "+1", "−1" for flights across the date line, nothing on the same day. */
export function formatarDiasDepois(inicio: DataHora, fim: DataHora): string {
  const dias = (fim.inicioDoDia.relogio - inicio.inicioDoDia.relogio) / 86_400_000;
  return dias === 0 ? '' : `${dias > 0 ? '+' : '−'}${Math.abs(dias)}`;
}

/** Writes milliseconds as "01:02:03", without fractions of a second. */
export function formatarDuracao(milissegundos: number): string {
  const segundos = Math.trunc(Math.abs(milissegundos) / 1000);
  const partes = [Math.trunc(segundos / 3600), Math.trunc(segundos / 60) % 60, segundos % 60];
  return (milissegundos <= -1000 ? '-' : '') + partes.map(doisDigitos).join(':');
}

/**
 * Writes a date as "5 de março de 2024", in the app's language, for use in sentences. It takes the day on
 * the device's own calendar.
 */
export function formatarDataLonga(data: DataHora): string {
  const { dia, mes, ano } = data.local;
  const idioma = idiomaEmUso();
  return [dia, MESES[idioma].split(' ')[mes - 1], ano].join(idioma === 'en-gb' ? ' ' : ' de ');
}

/**
 * Makes the first letter a capital, and leaves the others as people typed them: "inspeção em
 * Macaé" → "Inspeção em Macaé".
 */
export const comInicialMaiuscula = (texto: string): string => texto.charAt(0).toUpperCase() + texto.slice(1);

/** "SÃO PAULO" → "São paulo" */
export const capitalizar = (texto: string): string => comInicialMaiuscula(texto.toLowerCase());
