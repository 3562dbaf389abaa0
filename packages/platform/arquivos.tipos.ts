/** Frees a name that was locked. Resolves once somebody else can lock it. */
export type Soltar = () => Promise<void>;

/**
 * A file as it was when it was opened, even if it gets other contents or is deleted. It closes by itself once nobody
 * refers to this object any more.
 */
export interface Leitura {
  readonly tamanho: number;
  /** All its bytes, if they are in the memory anyway. They belong to whoever has opened the file. */
  readonly bytes?: Uint8Array;
  /**
   * A copy of the bytes from `inicio` up to `fim`, at once. It may take the place of `usados`, which nobody needs any
   * more: engines release memory more often the more of it is new.
   */
  ler(inicio: number, fim: number, usados?: Uint8Array): Uint8Array;
}

/**
 * The files of one folder, each known by its name. There are two folders: `documentos` keeps what the app needs again,
 * `temporarios` may be emptied by the system at any time.
 *
 * A write that finds no room fails with a `SemEspacoException`.
 *
 * Once an operation's promise resolves, its changes survive an app that is killed. They may still be lost when the
 * device loses power: no platform here offers to wait for the disk.
 */
export interface Arquivos {
  /** Opens a file to read any part of it; gives nothing if there is none. */
  abrir(nome: string): Promise<Leitura | undefined>;

  /** The file's length in bytes, or nothing if there is none. */
  tamanho(nome: string): Promise<number | undefined>;

  /**
   * Makes this the file's whole content. An app that is killed meanwhile leaves either the old content or the new.
   * Large contents come in parts; each part may be reused once the next one is asked for.
   */
  gravar(nome: string, conteudo: Uint8Array | Iterable<Uint8Array>): Promise<void>;

  /**
   * Adds bytes to the end of a file, and makes the file if there is none. After a failure, as on a full disk, some of
   * the bytes may be there: remove them with `cortar`.
   */
  anexar(nome: string, bytes: Uint8Array): Promise<void>;

  /**
   * Keeps only the first `tamanho` bytes. A phone has to copy them. If there are too many, or it has no
   * room for that, zeros follow them until the next append.
   */
  cortar(nome: string, tamanho: number): Promise<void>;

  /**
   * Renames a file, and replaces the one that had the new name. An app that is killed meanwhile leaves either
   * of the two under that name.
   */
  renomear(de: string, para: string): Promise<void>;

  /** Deletes the file, if there is one. */
  apagar(nome: string): Promise<void>;

  listar(): Promise<string[]>;

  /** An address from which a picture can be shown or a file sent. It works until the file changes or the app ends. */
  uri(nome: string): Promise<string>;

  /**
   * Locks a name for one opener; gives nothing if somebody else has it, even in another tab of the browser. No file of
   * that name has to exist. All locks of an app or a tab are free once it ends.
   */
  travar(nome: string): Promise<Soltar | undefined>;
}
