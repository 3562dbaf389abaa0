import { aosPoucos } from '#/base/aosPoucos';
import { SemEspacoException } from '#/base/falhas';
import type { Arquivos, Leitura } from './arquivos.tipos';
import { naBorda } from './borda';
import { conferirNome } from './conferirNome';
import { leituraDe } from './leituraDe';
import { partesDe } from './partesDe';
import { type ArquivoDoSistema, sistemaDeArquivos } from './sistemaDeArquivos';
import { Travas } from './Travas';

const PARCIAL = '.parcial~';
const PRONTO = '.pronto~';
/** A failed write with fewer free bytes than this counts as a full disk: each system has its own message for it. */
const FOLGA = 10_000_000;
/** Bytes of one read or write. Android makes copies of them, and has little memory for that. */
const POR_VEZ = 1 << 20;
/** Copying more bytes than this would take seconds. */
const COPIAVEL = 16 << 20;

/**
 * A folder of the phone. To replace a file, the library deletes the old one first, so an app that is killed in between
 * would lose both. Therefore the new file is completed first and renamed to end in `PRONTO`. If the app is killed then,
 * the next start finds it and puts it in its place.
 *
 * Each operation runs without a pause, so none sees another's half-way state. Only writing files anew takes pauses.
 */
export class ArquivosDoTelefone implements Arquivos {
  /** Locks within this run are enough: no other app can open the folder, and this app runs only once at a time. */
  readonly #travas = new Travas();
  #recuperada = false;
  /**
   * The true ends of files that should have been cut, but are too large to copy, or the disk is full. Zeros follow
   * there; the next append replaces them.
   */
  readonly #fins = new Map<string, number>();

  /** @param pasta Its address, with a slash at the end. */
  constructor(private readonly pasta: string) {}

  abrir(nome: string) {
    return this.com(nome, async (arquivo) => {
      if (!arquivo.exists) return undefined;
      return arquivo.size > POR_VEZ ? abrirLeitura(arquivo) : leituraDe(await arquivo.bytes());
    });
  }

  tamanho(nome: string) {
    return this.com(nome, (arquivo) => (arquivo.exists ? arquivo.size : undefined));
  }

  gravar(nome: string, conteudo: Uint8Array | Iterable<Uint8Array>) {
    return this.com(nome, () => this.gravarPartes(nome, partesDe(conteudo)));
  }

  anexar(nome: string, bytes: Uint8Array) {
    return this.com(nome, (arquivo) => {
      if (!arquivo.exists) arquivo.create();
      const fim = this.#fins.get(nome);
      escrever(arquivo, fim === undefined ? 'wa' : 'w', bytes, fim);
      if (fim !== undefined) this.#fins.set(nome, fim + bytes.length);
    });
  }

  cortar(nome: string, tamanho: number) {
    return this.com(nome, async (arquivo) => {
      if (!arquivo.exists || arquivo.size <= tamanho) return;
      const copiar = () => this.gravarPartes(nome, [abrirLeitura(arquivo).ler(0, tamanho)]);
      const cortado =
        tamanho <= COPIAVEL &&
        (await copiar().then(
          () => true,
          () => false,
        ));
      if (cortado) return;
      escrever(arquivo, 'w', new Uint8Array(arquivo.size - tamanho), tamanho);
      this.#fins.set(nome, tamanho);
    });
  }

  renomear(de: string, para: string) {
    return this.com(de, (arquivo) => this.moverPara(para, arquivo));
  }

  apagar(nome: string) {
    return this.com(nome, (arquivo) => {
      if (arquivo.exists) arquivo.delete();
      this.#fins.delete(nome);
    });
  }

  listar() {
    return naBorda(() => {
      this.recuperar();
      return this.nomes();
    });
  }

  uri(nome: string) {
    return this.com(nome, ({ uri }) => uri);
  }

  async travar(nome: string) {
    return this.#travas.tomar(nome);
  }

  private com<T>(nome: string, operacao: (arquivo: ArquivoDoSistema) => T | Promise<T>): Promise<T> {
    return naBorda(() => {
      this.recuperar();
      return operacao(this.arquivo(nome));
    });
  }

  private arquivo(nome: string): ArquivoDoSistema {
    conferirNome(nome);
    return new sistemaDeArquivos.FileSystemFile(this.pasta + encodeURIComponent(nome));
  }

  private nomes(): string[] {
    const itens = new sistemaDeArquivos.FileSystemDirectory(this.pasta).listAsRecords();
    return itens.filter(({ isDirectory }) => !isDirectory).map(nomeDe);
  }

  private async gravarPartes(nome: string, partes: Iterable<Uint8Array>): Promise<void> {
    const parcial = this.arquivo(nome + PARCIAL);
    const respirar = aosPoucos();
    try {
      parcial.create({ overwrite: true });
      for (const parte of partes) {
        escrever(parcial, 'wa', parte);
        const pausa = respirar();
        if (pausa) await pausa;
      }
    } catch (erro) {
      // Delete the partial file: on a full disk it only takes room.
      if (parcial.exists) parcial.delete();
      throw erro;
    }
    this.moverPara(nome, parcial);
  }

  private moverPara(nome: string, arquivo: ArquivoDoSistema): void {
    for (const mudado of [nome, nomeDe(arquivo)]) this.#fins.delete(mudado);
    const destino = this.arquivo(nome);
    if (destino.exists) arquivo.moveSync(this.arquivo(nome + PRONTO), { overwrite: true });
    arquivo.moveSync(destino, { overwrite: true });
  }

  private recuperar(): void {
    if (this.#recuperada) return;
    for (const nome of this.nomes()) {
      if (nome.endsWith(PARCIAL)) this.arquivo(nome).delete();
      if (nome.endsWith(PRONTO)) {
        const destino = this.arquivo(nome.slice(0, -PRONTO.length));
        this.arquivo(nome).moveSync(destino, { overwrite: true });
      }
    }
    this.#recuperada = true;
  }
}

const nomeDe = ({ uri }: { readonly uri: string }): string =>
  decodeURIComponent(uri.slice(uri.lastIndexOf('/') + 1));

function escrever(arquivo: ArquivoDoSistema, modo: 'w' | 'wa', bytes: Uint8Array, onde?: number): void {
  // Not `File.write`: it reports success even on a full disk.
  const escrita = arquivo.open(modo);
  try {
    if (onde !== undefined) escrita.offset = onde;
    for (let i = 0; i < bytes.length; i += POR_VEZ) escrita.writeBytes(bytes.subarray(i, i + POR_VEZ));
  } catch (erro) {
    throw sistemaDeArquivos.availableDiskSpace < bytes.length + FOLGA
      ? new SemEspacoException({ cause: erro })
      : erro;
  } finally {
    escrita.close();
  }
}

/** The library closes the file by itself once nobody refers to it any more. */
function abrirLeitura(arquivo: ArquivoDoSistema): Leitura {
  const aberto = arquivo.open('r');
  return {
    tamanho: arquivo.size,
    ler(inicio, fim) {
      aberto.offset = inicio;
      const comeco = aberto.readBytes(Math.min(POR_VEZ, fim - inicio));
      if (comeco.length === fim - inicio) return comeco;
      // If the file is shorter than expected, the rest of the result is zeros.
      const bytes = new Uint8Array(fim - inicio);
      bytes.set(comeco);
      for (let i = POR_VEZ; i < bytes.length; i += POR_VEZ) {
        bytes.set(aberto.readBytes(Math.min(POR_VEZ, bytes.length - i)), i);
      }
      return bytes;
    },
  };
}
