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

/** Another tab of the browser has the app open and writes this box. */
export class CaixaEmUsoException extends AppException {
  override name = 'CaixaEmUsoException';
}

export interface DescricaoDaCaixa {
  readonly boxName: string;
  readonly encrypted: boolean;
  /** Above so many bytes, the oldest values leave. */
  readonly limite?: number | undefined;
  /** The class of its records. */
  readonly registro: ClasseArmazenavel;
}

/** What a store of boxes stands on. */
export interface Ambiente {
  readonly arquivos: Arquivos;
  readonly segredos: ArmazenamentoSeguro;
  readonly aleatorio: Aleatorio;
  readonly criarAes: (chave: Uint8Array) => Aes;
  /** Deleted when the key is gone, since nobody can read them any more. */
  readonly cifradas: readonly string[];
  /** Is told of a box that was damaged, or held what can't be read. */
  readonly relatar: (caixa: DescricaoDaCaixa, erro: AppException) => void;
}

/** The endings of the files and the key's entry, as an earlier installation may have left them. */
interface AjustesDoArmazem {
  readonly dados: string;
  readonly compactado: string;
  readonly chave: string;
}
const AJUSTES: AjustesDoArmazem = { dados: '.box', compactado: '.boxc', chave: 'box_key' };
const TRAVA = '.lock';

/** The store of this device. */
export const armazemLocal = new Nome<Armazem>('armazemLocal');

interface Aberta {
  readonly caixa: Caixa<unknown>;
  readonly soltar: Soltar;
}

/**
 * All boxes of one folder. A box opens when it is first used and stays open. Tests make one in memory:
 *
 *   const planos = new PlanoStore(armazemEmMemoria());
 */
export class Armazem {
  readonly #abertas = new Map<string, Promise<Aberta>>();
  /** Boxes open once no deletion is under way. */
  #exclusao: Promise<unknown> = Promise.resolve();
  #cifra: Promise<Cifra> | undefined;

  constructor(
    private readonly ambiente: Ambiente,
    private readonly ajustes = AJUSTES,
  ) {}

  async openBox<T>(descricao: DescricaoDaCaixa): Promise<Caixa<T>> {
    const nome = descricao.boxName.toLowerCase();
    const aberta = this.#abertas.get(nome) ?? this.#exclusao.then(() => this.#abrir(nome, descricao));
    this.#abertas.set(nome, aberta);
    try {
      return (await aberta).caixa as Caixa<T>;
    } catch (erro) {
      // It is tried again when it is next needed.
      if (this.#abertas.get(nome) === aberta) this.#abertas.delete(nome);
      throw erro;
    }
  }

  /** Deletes boxes with all that was kept of them, open or not. */
  deleteBoxes(boxNames: readonly string[]): Promise<void> {
    const nomes = boxNames.map((nome) => nome.toLowerCase());
    const fechadas = Promise.all(nomes.map((nome) => this.#fechar(nome)));
    const exclusao = this.#exclusao.then(async () => {
      await fechadas;
      await this.#apagarArquivos(nomes);
    });
    this.#exclusao = exclusao.catch(() => {});
    return exclusao;
  }

  /** Deletes what only the device's key can read, and the key: it may be what can't be read. The next use makes another. */
  async deleteEncryptedBoxes(): Promise<void> {
    await this.deleteBoxes(this.ambiente.cifradas);
    await this.ambiente.segredos.apagar(this.ajustes.chave);
    this.#cifra = undefined;
  }

  /** Finishes what is being written and lets go of the files. */
  async fechar(): Promise<void> {
    await Promise.all([...this.#abertas.keys()].map((nome) => this.#fechar(nome)));
  }

  async #fechar(nome: string): Promise<void> {
    const abertura = this.#abertas.get(nome);
    this.#abertas.delete(nome);
    const aberta = await abertura?.catch(() => undefined);
    await aberta?.caixa.fechar();
    await aberta?.soltar();
  }

  async #abrir(nome: string, descricao: DescricaoDaCaixa): Promise<Aberta> {
    tabelaDeTiposArmazenaveis.registrar(descricao.registro);
    const cifra = descricao.encrypted ? await this.#boxCipher() : undefined;
    const soltar = await this.#travar(nome + TRAVA);
    try {
      const caixa = new Caixa(this.#arquivoDe(nome), tabelaDeTiposArmazenaveis, cifra, {
        boxCipher: () => this.#boxCipher(),
        confirmarChave: (cifra) => this.#confirmarChave(cifra),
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

  #arquivoDe(nome: string): ArquivoDaCaixa {
    const { dados, compactado } = this.ajustes;
    return new ArquivoDaCaixa(this.ambiente.arquivos, { dados: nome + dados, compactado: nome + compactado });
  }

  /** The one cipher of all encrypted boxes, also when several open at once. */
  #boxCipher(): Promise<Cifra> {
    this.#cifra ??= this.#criarCifra().catch((erro) => {
      this.#cifra = undefined;
      throw erro;
    });
    return this.#cifra;
  }

  async #criarCifra(): Promise<Cifra> {
    const { ambiente, ajustes } = this;
    // Two tabs that start together must not make two keys.
    const soltar = await this.#travar(ajustes.chave);
    try {
      const chave = await readOrCreateBoxKey(ambiente, ajustes.chave, () =>
        this.#apagarArquivos(ambiente.cifradas.map((nome) => nome.toLowerCase())),
      );
      return new Cifra(chave, ambiente.criarAes(chave), ambiente.aleatorio);
    } finally {
      await soltar();
    }
  }

  async #confirmarChave({ conferencia }: Cifra): Promise<boolean> {
    for (const nome of this.ambiente.cifradas) {
      const { quadros } = lerQuadros(await this.#arquivoDe(nome.toLowerCase()).ler(), conferencia);
      if (quadros.length) return true;
    }
    return false;
  }

  /** A page that is being left may hold its names for another moment. */
  #travar(nome: string): Promise<Soltar> {
    return comTentativas(async () => {
      const soltar = await this.ambiente.arquivos.travar(nome);
      if (!soltar) throw new CaixaEmUsoException('O app já está aberto em outra aba ou janela');
      return soltar;
    });
  }

  /** What can't be deleted keeps nothing else on the device. */
  async #apagarArquivos(nomes: readonly string[]): Promise<void> {
    const { arquivos } = this.ambiente;
    const existentes = await arquivos.listar();
    const falhas: unknown[] = [];
    const tentar = (operacao: () => Promise<void>) => operacao().catch((erro) => void falhas.push(erro));
    for (const nome of nomes) {
      const daCaixa = existentes.filter((arquivo) => this.#pertence(arquivo, nome));
      if (!daCaixa.length) continue;
      await tentar(async () => {
        const soltar = await this.#travar(nome + TRAVA);
        for (const arquivo of daCaixa) await tentar(() => arquivos.apagar(arquivo));
        await soltar();
      });
    }
    if (falhas.length) throw falhas[0];
  }

  #pertence(arquivo: string, nome: string): boolean {
    const { dados, compactado } = this.ajustes;
    return (
      [dados, compactado, TRAVA].some((final) => arquivo === nome + final) ||
      arquivo.startsWith(`${nome}${dados}.`)
    );
  }
}
