import { Paths } from 'expo-file-system';
import { ArquivosDoTelefone } from './ArquivosDoTelefone';
import type { Arquivos } from './arquivos.tipos';

export const documentos: Arquivos = new ArquivosDoTelefone(Paths.document);
export const temporarios: Arquivos = new ArquivosDoTelefone(Paths.cache);
