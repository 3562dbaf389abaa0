/*
 * Divides the two prices in reais and rounds to four decimals: USD to EUR is 5.52 / 6 = 0.92.
 */
import type { Dados } from '../nucleo/dados';
import { moedas } from './consultas';

/** The exchange rate between two currencies. */
export function cotacao(dados: Dados, de: string, para: string): number {
  // An unknown currency counts as one real.
  const emReais = (codigo: string) =>
    dados.ler(moedas).find((moeda) => moeda.codigo === codigo)?.emReais ?? 1;
  return Math.round((emReais(de) / emReais(para)) * 10_000) / 10_000;
}
