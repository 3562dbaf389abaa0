import { Nome } from '#/base/Escopo';
import { AppException } from '#/base/falhas';
import type { Aes } from '#/platform/aes.tipos';
import type { Aleatorio } from '#/platform/aleatorio.tipos';
import type { ArmazenamentoSeguro } from '#/platform/armazenamentoSeguro.tipos';
import type { Arquivos, Soltar } from '#/platform/arquivos.tipos';
import { ArquivoDaCaixa } from './ArquivoDaCaixa';
import { Caixa } from './Caixa';
import { Cifra } from './Cifra';
import { comTentativas } from './comTentativas';
import { lerQuadros } from './lerQuadros';
import { readOrCreateBoxKey } from './readOrCreateBoxKey';
import type { ClasseArmazenavel } from './TabelaDeTipos';
import { tabelaDeTiposArmazenaveis } from './tabelaDeTiposArmazenaveis';

/** Another tab of the browser has the app open, and writes to this box. */
export class CaixaEmUsoException extends AppException {
  override name = 'CaixaEmUsoException';
}

export interface DescricaoDaCaixa {
  readonly boxName: string;
  readonly encrypted: boolean;
  /** The most bytes that the box may have. If there are more, the oldest values are deleted. */
  readonly limite?: number | undefined;
  /** The class of its records. */
  readonly registro: ClasseArmazenavel;
}

/** What the store needs of its platform. */
export interface Ambiente {
  readonly arquivos: Arquivos;
  readonly segredos: ArmazenamentoSeguro;
  readonly aleatorio: Aleatorio;
  readonly criarAes: (chave: Uint8Array) => Aes;
  /** The names of the encrypted boxes. They are deleted if the key is lost, since nobody can read them any more. */
  readonly cifradas: readonly string[];
  /** Called when a box was damaged, or contained something that can't be read. */
  readonly relatar: (caixa: DescricaoDaCaixa, erro: AppException) => void;
}

/**
 * The endings of the files' names and the name of the key's entry. Other values are for the files
 * of an earlier installation.
 */
interface AjustesDoArmazem {
  readonly dados: string;
  readonly compactado: string;
  readonly chave: string;
}
const AJUSTES: AjustesDoArmazem = { dados: '.box', compactado: '.boxc', chave: 'box_key' };
const TRAVA = '.lock';

/** The scope's key for the device's store. */
export const armazemLocal = new Nome<Armazem>('armazemLocal');

interface Aberta {
  readonly caixa: Caixa<unknown>;
  readonly soltar: Soltar;
}

/**
 * All boxes in one folder. A box is opened when it is first used, and stays open. Tests make a store in memory:
 *
 *   const planos = new PlanoStore(armazemEmMemoria());
 */
export class Armazem {
  readonly #abertas = new Map<string, Promise<Aberta>>();
  /** Resolves when no boxes are being deleted. Boxes wait for it before they open. */
  #exclusao: Promise<unknown> = Promise.resolve();
  #cifra: Promise<Cifra> | undefined;

  constructor(
    private readonly ambiente: Ambiente,
    private readonly ajustes = AJUSTES,
  ) {}

  async openBox<T>(descricao: DescricaoDaCaixa): Promise<Caixa<T>> {
    const nome = descricao.boxName.toLowerCase();
    const aberta = this.#abertas.get(nome) ?? this.#exclusao.then(() => this.abrir(nome, descricao));
    this.#abertas.set(nome, aberta);
    try {
      return (await aberta).caixa as Caixa<T>;
    } catch (erro) {
      // Forget the failure, so that the next use tries again.
      if (this.#abertas.get(nome) === aberta) this.#abertas.delete(nome);
      throw erro;
    }
  }

  /** Deletes boxes, open or not, with the copies of their damaged records. */
  deleteBoxes(boxNames: readonly string[]): Promise<void> {
    const nomes = boxNames.map((nome) => nome.toLowerCase());
    const fechadas = Promise.all(nomes.map((nome) => this.fecharCaixa(nome)));
    const exclusao = this.#exclusao.then(async () => {
      await fechadas;
      await this.apagarArquivos(nomes);
    });
    this.#exclusao = exclusao.catch(() => {});
    return exclusao;
  }

  /**
   * Deletes the key and all boxes that are encrypted with it. The next use makes a new key. This helps
   * if the key can't be read.
   */
  async deleteEncryptedBoxes(): Promise<void> {
    await this.deleteBoxes(this.ambiente.cifradas);
    await this.ambiente.segredos.apagar(this.ajustes.chave);
    this.#cifra = undefined;
  }

  /** Waits for unfinished writes, and closes all files. */
  async fechar(): Promise<void> {
    await Promise.all([...this.#abertas.keys()].map((nome) => this.fecharCaixa(nome)));
  }

  private async fecharCaixa(nome: string): Promise<void> {
    const abertura = this.#abertas.get(nome);
    this.#abertas.delete(nome);
    const aberta = await abertura?.catch(() => undefined);
    await aberta?.caixa.fechar();
    await aberta?.soltar();
  }

  private async abrir(nome: string, descricao: DescricaoDaCaixa): Promise<Aberta> {
    tabelaDeTiposArmazenaveis.registrar(descricao.registro);
    const cifra = descricao.encrypted ? await this.boxCipher() : undefined;
    const soltar = await this.travar(nome + TRAVA);
    try {
      const caixa = new Caixa(this.arquivoDe(nome), tabelaDeTiposArmazenaveis, cifra, {
        boxCipher: () => this.boxCipher(),
        confirmarChave: (cifra) => this.confirmarChave(cifra),
        relatar: (erro) => this.ambiente.relatar(descricao, erro),
        limite: descricao.limite,
      });
      await caixa.abrir();
      return { caixa, soltar };
    } catch (erro) {
      await soltar();
      throw erro;
    }
  }

  private arquivoDe(nome: string): ArquivoDaCaixa {
    const { dados, compactado } = this.ajustes;
    return new ArquivoDaCaixa(this.ambiente.arquivos, { dados: nome + dados, compactado: nome + compactado });
  }

  /** The cipher of all encrypted boxes. There is only one, even if several boxes open at the same time. */
  private boxCipher(): Promise<Cifra> {
    this.#cifra ??= this.criarCifra().catch((erro) => {
      this.#cifra = undefined;
      throw erro;
    });
    return this.#cifra;
  }

  private async criarCifra(): Promise<Cifra> {
    const { ambiente, ajustes } = this;
    // Lock the key, so that two tabs which start at the same time don't make two.
    const soltar = await this.travar(ajustes.chave);
    try {
      const chave = await readOrCreateBoxKey(ambiente, ajustes.chave, () =>
        this.apagarArquivos(ambiente.cifradas.map((nome) => nome.toLowerCase())),
      );
      return new Cifra(chave, ambiente.criarAes(chave), ambiente.aleatorio);
    } finally {
      await soltar();
    }
  }

  private async confirmarChave({ conferencia }: Cifra): Promise<boolean> {
    for (const nome of this.ambiente.cifradas) {
      const { quadros } = lerQuadros(await this.arquivoDe(nome.toLowerCase()).ler(), conferencia);
      if (quadros.length) return true;
    }
    return false;
  }

  /** Locks a name. Tries several times, since a tab that is being closed keeps its locks for a moment. */
  private travar(nome: string): Promise<Soltar> {
    return comTentativas(async () => {
      const soltar = await this.ambiente.arquivos.travar(nome);
      if (!soltar) throw new CaixaEmUsoException('O app já está aberto em outra aba ou janela');
      return soltar;
    });
  }

  /** Deletes these files. If one can't be deleted, the others still are. */
  private async apagarArquivos(nomes: readonly string[]): Promise<void> {
    const { arquivos } = this.ambiente;
    const existentes = await arquivos.listar();
    const falhas: unknown[] = [];
    const tentar = (operacao: () => Promise<void>) => operacao().catch((erro) => void falhas.push(erro));
    for (const nome of nomes) {
      const daCaixa = existentes.filter((arquivo) => this.pertence(arquivo, nome));
      if (!daCaixa.length) continue;
      await tentar(async () => {
        const soltar = await this.travar(nome + TRAVA);
        for (const arquivo of daCaixa) await tentar(() => arquivos.apagar(arquivo));
        await soltar();
      });
    }
    if (falhas.length) throw falhas[0];
  }

  private pertence(arquivo: string, nome: string): boolean {
    const { dados, compactado } = this.ajustes;
    return (
      [dados, compactado, TRAVA].some((final) => arquivo === nome + final) ||
      arquivo.startsWith(`${nome}${dados}.`)
    );
  }
}
