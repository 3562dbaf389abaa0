/** Lets a name go; resolves once somebody else can take it. */
export type Soltar = () => Promise<void>;

/** A file that is open for reading, until nobody has this any more. */
export interface Leitura {
  /** These bytes, without a wait. */
  ler(inicio: number, fim: number): Uint8Array;
}

/**
 * The files of one folder, each known by its name. There are two folders: `documentos` keeps what the app
 * needs again, `temporarios` may be emptied by the system at any time.
 *
 * What finds no room fails with a `SemEspacoException`.
 *
 * What an operation changed is there once its promise resolves, and survives an app that is killed. Only
 * a device that loses power may still lose the last moments: no platform here offers to wait for the disk.
 */
export interface Arquivos {
  /** The whole file; nothing when there is none. */
  ler(nome: string): Promise<Uint8Array | undefined>;

  /**
   * Opens a file that may be too large for the memory; nothing when there is none. What is appended later can be
   * read, too. When the file gets another content, or is deleted, this goes on reading the one that it had.
   *
   * Browsers don't have it: there everybody waits for what is stored.
   */
  abrir?(nome: string): Promise<Leitura | undefined>;

  /** Its length in bytes; nothing when there is no such file. */
  tamanho(nome: string): Promise<number | undefined>;

  /**
   * Makes this the file's whole content. Killed in the middle, it leaves the old content or the new. What is large
   * comes in parts, each good until the next one is asked for.
   */
  gravar(nome: string, conteudo: Uint8Array | Iterable<Uint8Array>): Promise<void>;

  /**
   * Adds to the end of the file, made when missing, without touching what it holds. When it fails, as on a
   * full disk, a part of the bytes may be there: `cortar` takes it away.
   */
  anexar(nome: string, bytes: Uint8Array): Promise<void>;

  /**
   * Keeps only the first bytes. A phone copies them; where it has no room for that, zeros follow them until
   * something is appended in their place.
   */
  cortar(nome: string, tamanho: number): Promise<void>;

  /** Gives a file a new name, in place of the one that had it. Killed in the middle, it leaves the old or the new. */
  renomear(de: string, para: string): Promise<void>;

  /** Deletes the file, if there is one. */
  apagar(nome: string): Promise<void>;

  listar(): Promise<string[]>;

  /** An address to show a picture from or to send a file from. Good until the file changes or the app ends. */
  uri(nome: string): Promise<string>;

  /**
   * Takes a name for one opener alone; nothing when somebody has it, be it another tab of the browser. The
   * name needs no file. What an app or a tab has taken is free once it ends.
   */
  travar(nome: string): Promise<Soltar | undefined>;
}
