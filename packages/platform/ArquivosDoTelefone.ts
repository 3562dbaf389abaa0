import { type Directory, File, FileMode, Paths } from 'expo-file-system';
import { aosPoucos } from '#/base/aosPoucos';
import { SemEspacoException } from '#/base/falhas';
import type { Arquivos, Leitura } from './arquivos.tipos';
import { naBorda } from './borda';
import { conferirNome } from './conferirNome';
import { partesDe } from './partesDe';
import { Travas } from './Travas';

const PARCIAL = '.parcial~';
const PRONTO = '.pronto~';
/** With less than this left, what can't be written lacks room: systems say so each in their own words. */
const FOLGA = 10_000_000;
/** Android keeps copies of what it reads and writes, and has little room for them. */
const POR_VEZ = 1 << 20;

/**
 * A folder of the phone. To put a file in the place of another, the library deletes the old one first. So
 * that a killed app never leaves neither, the new one is whole and marked as ready before that, and what
 * is found ready when the folder is next used goes to its place then.
 *
 * All but reading and writing large files anew happens in one go, so no operation sees another's half-way state.
 */
export class ArquivosDoTelefone implements Arquivos {
  /** The system lets no other app in here, and there is one run of this app at a time. */
  readonly #travas = new Travas();
  #recuperada = false;
  /** Where files end that had no room to be cut. Zeros follow, and what is appended takes their place. */
  readonly #fins = new Map<string, number>();

  constructor(private readonly pasta: Directory) {}

  ler(nome: string) {
    return this.#com(nome, (arquivo) => (arquivo.exists ? arquivo.bytes() : undefined));
  }

  abrir(nome: string) {
    return this.#com(nome, (arquivo) => (arquivo.exists ? abrirLeitura(arquivo) : undefined));
  }

  tamanho(nome: string) {
    return this.#com(nome, (arquivo) => (arquivo.exists ? arquivo.size : undefined));
  }

  gravar(nome: string, conteudo: Uint8Array | Iterable<Uint8Array>) {
    return this.#com(nome, () => this.#gravar(nome, partesDe(conteudo)));
  }

  anexar(nome: string, bytes: Uint8Array) {
    return this.#com(nome, (arquivo) => {
      if (!arquivo.exists) arquivo.create();
      const fim = this.#fins.get(nome);
      escrever(arquivo, fim === undefined ? FileMode.Append : FileMode.WriteOnly, bytes, fim);
      if (fim !== undefined) this.#fins.set(nome, fim + bytes.length);
    });
  }

  cortar(nome: string, tamanho: number) {
    return this.#com(nome, async (arquivo) => {
      if (!arquivo.exists || arquivo.size <= tamanho) return;
      try {
        await this.#gravar(nome, inicioDe(arquivo, tamanho));
      } catch {
        escrever(arquivo, FileMode.WriteOnly, new Uint8Array(arquivo.size - tamanho), tamanho);
        this.#fins.set(nome, tamanho);
      }
    });
  }

  renomear(de: string, para: string) {
    return this.#com(de, (arquivo) => this.#moverPara(para, arquivo));
  }

  apagar(nome: string) {
    return this.#com(nome, (arquivo) => {
      if (arquivo.exists) arquivo.delete();
      this.#fins.delete(nome);
    });
  }

  listar() {
    return naBorda(() => {
      this.#recuperar();
      return this.#arquivos().map(({ name }) => name);
    });
  }

  uri(nome: string) {
    return this.#com(nome, ({ uri }) => uri);
  }

  async travar(nome: string) {
    return this.#travas.tomar(nome);
  }

  #com<T>(nome: string, operacao: (arquivo: File) => T | Promise<T>): Promise<T> {
    return naBorda(() => {
      this.#recuperar();
      return operacao(this.#arquivo(nome));
    });
  }

  #arquivo(nome: string): File {
    conferirNome(nome);
    return new File(this.pasta, nome);
  }

  #arquivos(): File[] {
    return this.pasta.list().filter((item) => item instanceof File);
  }

  async #gravar(nome: string, partes: Iterable<Uint8Array>): Promise<void> {
    const parcial = this.#arquivo(nome + PARCIAL);
    const respirar = aosPoucos();
    try {
      parcial.create({ overwrite: true });
      for (const parte of partes) {
        escrever(parcial, FileMode.Append, parte);
        const pausa = respirar();
        if (pausa) await pausa;
      }
    } catch (erro) {
      // On a full disk it would only be in the way.
      if (parcial.exists) parcial.delete();
      throw erro;
    }
    this.#moverPara(nome, parcial);
  }

  #moverPara(nome: string, arquivo: File): void {
    for (const mudado of [nome, arquivo.name]) this.#fins.delete(mudado);
    const destino = this.#arquivo(nome);
    if (destino.exists) arquivo.moveSync(this.#arquivo(nome + PRONTO), { overwrite: true });
    arquivo.moveSync(destino, { overwrite: true });
  }

  #recuperar(): void {
    if (this.#recuperada) return;
    for (const arquivo of this.#arquivos()) {
      const { name } = arquivo;
      if (name.endsWith(PARCIAL)) arquivo.delete();
      if (name.endsWith(PRONTO)) {
        arquivo.moveSync(this.#arquivo(name.slice(0, -PRONTO.length)), { overwrite: true });
      }
    }
    this.#recuperada = true;
  }
}

function escrever(arquivo: File, modo: FileMode, bytes: Uint8Array, onde?: number): void {
  // `File.write` takes what a full disk no longer held for written; this fails.
  const escrita = arquivo.open(modo);
  try {
    if (onde !== undefined) escrita.offset = onde;
    for (let i = 0; i < bytes.length; i += POR_VEZ) escrita.writeBytes(bytes.subarray(i, i + POR_VEZ));
  } catch (erro) {
    throw Paths.availableDiskSpace < bytes.length + FOLGA ? new SemEspacoException({ cause: erro }) : erro;
  } finally {
    escrita.close();
  }
}

/** Once nobody has it any more, the library closes it by itself. */
function abrirLeitura(arquivo: File): Leitura {
  const aberto = arquivo.open(FileMode.ReadOnly);
  return {
    ler(inicio, fim) {
      aberto.offset = inicio;
      if (fim - inicio <= POR_VEZ) return aberto.readBytes(fim - inicio);
      const bytes = new Uint8Array(fim - inicio);
      for (let i = 0; i < bytes.length; i += POR_VEZ) {
        bytes.set(aberto.readBytes(Math.min(POR_VEZ, bytes.length - i)), i);
      }
      return bytes;
    },
  };
}

function* inicioDe(arquivo: File, tamanho: number): Generator<Uint8Array> {
  const leitura = abrirLeitura(arquivo);
  for (let i = 0; i < tamanho; i += POR_VEZ) yield leitura.ler(i, Math.min(i + POR_VEZ, tamanho));
}
