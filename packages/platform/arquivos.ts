/*
 * Gives the phone's document directory and its cache directory the same operations, each through
 * its own `ArquivosDoTelefone`.
 */
import { ArquivosDoTelefone } from './ArquivosDoTelefone';
import type { Arquivos } from './arquivos.tipos';
import { sistemaDeArquivos } from './sistemaDeArquivos';

export const documentos: Arquivos = new ArquivosDoTelefone(sistemaDeArquivos.documentDirectory);
export const temporarios: Arquivos = new ArquivosDoTelefone(sistemaDeArquivos.cacheDirectory);
