import { DataHora } from '#/base/DataHora';
import { registros } from '../registros/registros';
import type { Forma, FormaDeObjeto, Registros, Valor } from './formas';

/** A value doesn't fit its notation. */
export class ErroDeForma extends Error {
  override name = 'ErroDeForma';
}

interface ModoDeEscrita {
  /** Whether to write 1500 instead of 1500.0. */
  readonly wholeDoubles: boolean;
  /** Whether to write null for keys that are otherwise left out. */
  readonly nullForAbsent: boolean;
  /** The address under which the client has reached this back-end. */
  readonly endereco: string;
}

const falta = (valor: unknown): valor is null | undefined => valor === undefined || valor === null;

const ehObjeto = (valor: unknown): valor is Readonly<Record<string, unknown>> =>
  typeof valor === 'object' && valor !== null && !Array.isArray(valor);

function exigir(serve: boolean, esperado: string, caminho: string): asserts serve {
  if (!serve) throw new ErroDeForma(`${caminho || 'valor'}: esperava ${esperado}`);
}

const SIMPLES: Readonly<Record<string, { esperado: string; serve: (valor: unknown) => boolean }>> = {
  t: { esperado: 'um texto', serve: (valor) => typeof valor === 'string' },
  i: { esperado: 'um número inteiro', serve: Number.isInteger },
  d: { esperado: 'um número', serve: Number.isFinite },
  b: { esperado: 'sim ou não', serve: (valor) => typeof valor === 'boolean' },
  url: { esperado: 'um endereço', serve: (valor) => typeof valor === 'string' },
  dt: { esperado: 'uma data', serve: (valor) => valor instanceof DataHora },
  '{}': { esperado: 'um objeto', serve: ehObjeto },
  qualquer: { esperado: 'um valor', serve: (valor) => valor !== undefined },
};

function formaDoRegistro(nome: string): FormaDeObjeto {
  const forma = (registros as Registros)[nome];
  if (!forma) throw new ErroDeForma(`registro desconhecido: ${nome}`);
  return forma;
}

interface Campo {
  readonly chave: string;
  readonly forma: Forma;
  readonly opcional: boolean;
}

/** All keys of an object's notation; for '*', those that the value has. */
const camposDe = (objeto: FormaDeObjeto, valor: Readonly<Record<string, unknown>>): Campo[] =>
  Object.entries(objeto).flatMap(([nome, forma]) => {
    if (nome === '*') return Object.keys(valor).map((chave) => ({ chave, forma, opcional: false }));
    const opcional = nome.endsWith('?');
    return { chave: opcional ? nome.slice(0, -1) : nome, forma, opcional };
  });

/**
 * Writes JSON as back-ends in other languages do: a real number keeps its fraction, and absent keys are left out. Only
 * the keys of the notation are sent, so a record can also have others.
 */
export function escreverJson<const F>(forma: F, valor: Valor<F>, modo: ModoDeEscrita): string {
  return escrever(forma as Forma, valor, modo, '');
}

function escrever(forma: Forma, valor: unknown, modo: ModoDeEscrita, caminho: string): string {
  if (typeof forma === 'string') return escreverPorNome(forma, valor, modo, caminho);
  if (Array.isArray(forma)) {
    exigir(Array.isArray(valor), 'uma lista', caminho);
    return `[${valor.map((item, i) => escrever(forma[0], item, modo, `${caminho}[${i}]`)).join(',')}]`;
  }
  exigir(ehObjeto(valor), 'um objeto', caminho);
  const partes: string[] = [];
  for (const campo of camposDe(forma as FormaDeObjeto, valor)) {
    const { chave, opcional } = campo;
    const ausente = opcional && falta(valor[chave]);
    if (ausente && !modo.nullForAbsent) continue;
    const texto = ausente ? 'null' : escrever(campo.forma, valor[chave], modo, `${caminho}.${chave}`);
    partes.push(`${JSON.stringify(chave)}:${texto}`);
  }
  return `{${partes.join(',')}}`;
}

function escreverPorNome(nome: string, valor: unknown, modo: ModoDeEscrita, caminho: string): string {
  const tipo = SIMPLES[nome];
  if (!tipo) return escrever(formaDoRegistro(nome), valor, modo, caminho);
  exigir(tipo.serve(valor), tipo.esperado, caminho);
  if (nome === 'url') return JSON.stringify(new URL(String(valor), modo.endereco));
  const texto = JSON.stringify(valor instanceof DataHora ? valor.local : valor);
  return nome === 'd' && Number.isInteger(valor) && !modo.wholeDoubles ? `${texto}.0` : texto;
}

/**
 * Reads JSON that was sent to the back-end. Null counts as absent, and keys that aren't in the notation are ignored.
 */
export function lerJson<const F>(forma: F, json: unknown): Valor<F> {
  return ler(forma as Forma, json, '') as Valor<F>;
}

function ler(forma: Forma, json: unknown, caminho: string): unknown {
  if (typeof forma === 'string') return lerPorNome(forma, json, caminho);
  if (Array.isArray(forma)) {
    exigir(Array.isArray(json), 'uma lista', caminho);
    return json.map((item, i) => ler(forma[0], item, `${caminho}[${i}]`));
  }
  exigir(ehObjeto(json), 'um objeto', caminho);
  const lidos = camposDe(forma as FormaDeObjeto, json)
    .filter(({ chave, opcional }) => !opcional || !falta(json[chave]))
    .map((campo) => [campo.chave, ler(campo.forma, json[campo.chave], `${caminho}.${campo.chave}`)] as const);
  return Object.fromEntries(lidos);
}

function lerPorNome(nome: string, json: unknown, caminho: string): unknown {
  const tipo = SIMPLES[nome];
  if (!tipo) return ler(formaDoRegistro(nome), json, caminho);
  const valor = nome === 'dt' && typeof json === 'string' ? DataHora.ler(json) : json;
  exigir(tipo.serve(valor), tipo.esperado, caminho);
  return valor;
}

/** Whether an object has all keys that a record must have. */
export const estaCompleto = (forma: Forma, json: unknown): json is Readonly<Record<string, unknown>> =>
  typeof forma === 'string' &&
  forma in registros &&
  ehObjeto(json) &&
  camposDe(formaDoRegistro(forma), json).every(({ chave, opcional }) => opcional || !falta(json[chave]));
