import { requireNativeModule } from 'expo';
import type { Directory, File, FileMode } from 'expo-file-system';

export interface ArquivoDoSistema
  extends Pick<File, 'uri' | 'exists' | 'size' | 'bytes' | 'create' | 'delete'> {
  open(modo: `${FileMode}`): ReturnType<File['open']>;
  moveSync(destino: ArquivoDoSistema, opcoes: { readonly overwrite: boolean }): void;
}

/**
 * The native part of `expo-file-system`. The classes above it take the whole address apart for each file, which was a
 * fourteenth part of the start.
 */
export const sistemaDeArquivos = requireNativeModule<{
  readonly FileSystemFile: new (uri: string) => ArquivoDoSistema;
  readonly FileSystemDirectory: new (uri: string) => Pick<Directory, 'listAsRecords'>;
  /** These addresses end in a slash. */
  readonly documentDirectory: string;
  readonly cacheDirectory: string;
  readonly availableDiskSpace: number;
}>('FileSystem');
