import { doLogin } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { AppException, causaDaExcecao, causaDoErro } from '#/base/falhas';
import { type Objeto, temEntradas } from '#/base/leitura';
import { relatarCamadas } from '#/core/reporting/relatarCamadas';
import { RascunhoStore } from '#/core/store/caixas';
import { Rascunho } from '#/models/app';
import { ArquivoDeImagem } from '#/models/despesas';
import { cicloDeVida } from '#/platform/cicloDeVida';
import type { CicloDeVida } from '#/platform/cicloDeVida.tipos';
import type { Formulario } from './Formulario';

/** Milliseconds after which typed text is written. A write for each letter would be too many. */
const DEMORA = 500;

type Relogio = ReturnType<typeof setTimeout>;

interface RascunhoDeFormulario {
  /** Resolves once the form has what people had filled in before. */
  readonly preenchido: Promise<void>;
  /** Call it when people close the form: it deletes the draft. */
  readonly fechar: () => void;
}

const daFoto = (nome: string): string => `${nome}: foto`;

/** Keeps what people type until they save or leave the form: phones end apps in the background. */
export class Rascunhos {
  static readonly receita = doLogin((ler) => new Rascunhos(ler(RascunhoStore), cicloDeVida));
  readonly #fila = new Fila();
  /** What will soon be written, by the names of the drafts. */
  readonly #emEspera = new Map<string, { readonly gravar: () => void; readonly relogio: Relogio }>();
  /** The pictures that are stored, by the names of their drafts. */
  readonly #fotos = new Map<string, ArquivoDeImagem | undefined>();
  readonly #pararDeOuvir: () => void;
  #emSegundoPlano: boolean;
  #fechado = false;

  constructor(
    private readonly store: RascunhoStore,
    ciclo: CicloDeVida,
  ) {
    this.#emSegundoPlano = ciclo.emSegundoPlano;
    this.#pararDeOuvir = ciclo.ouvir((emSegundoPlano) => {
      if (emSegundoPlano) {
        this.#emSegundoPlano = true;
        // The system may end the app at any moment.
        for (const { gravar } of [...this.#emEspera.values()]) gravar();
      } else {
        // Android's timers stand still in the background. What they should have done there comes before this.
        setTimeout(() => {
          this.#emSegundoPlano = ciclo.emSegundoPlano;
        });
      }
    });
  }

  /**
   * Fills a form with what people had filled in before the app was ended, and keeps from now on what they type, and
   * what they choose in the fields with `noRascunho`.
   */
  acompanhar<V extends object>(nome: string, formulario: Formulario<V>): RascunhoDeFormulario {
    const guardadosDe = (valores: object) =>
      Object.entries(valores).filter(([campo, valor]) => {
        const { tipo, noRascunho } = formulario.campos[campo as keyof V] ?? {};
        return (tipo || noRascunho) && valor !== undefined && valor !== '';
      });
    const preenchido = this.ler(nome).then((valores) => {
      const { mudancas } = formulario;
      for (const [campo, valor] of guardadosDe(valores)) {
        // People may have typed while the draft was read: that is newer.
        if (!(campo in mudancas)) formulario.alterar(campo as keyof V, valor as V[keyof V]);
      }
    });
    const parar = formulario.ouvir(() =>
      // Once saved, the text must not come back as a draft.
      this.guardar(
        nome,
        // Defaults such as today are made anew.
        () => Object.fromEntries(guardadosDe(formulario.mudou ? formulario.digitados : {})),
        !formulario.mudou,
      ),
    );
    return {
      preenchido,
      fechar: () => {
        parar();
        // In the background nobody closes a form: Android has ended its screen to get memory.
        if (!this.#emSegundoPlano) this.guardar(nome, () => ({}), true);
      },
    };
  }

  /** The values that were kept under this name. */
  async ler(nome: string): Promise<Objeto> {
    const valores = await this.naVez(async () => {
      const { textos } = (await this.store.fetchByKey(nome)) ?? {};
      const { foto } = (await this.store.fetchByKey(daFoto(nome))) ?? {};
      if (foto) this.#fotos.set(nome, foto);
      return { ...textos, ...(foto && { foto }) };
    });
    return valores ?? {};
  }

  /**
   * Keeps the values that `valoresDe` gives at the time of the write: soon, or at once. No values, no draft. One of
   * them may be a picture, if it is called `foto`.
   */
  guardar(nome: string, valoresDe: () => Objeto, jaJa = false): void {
    if (this.#emEspera.has(nome) && !jaJa) return;
    const gravar = () => {
      clearTimeout(this.#emEspera.get(nome)?.relogio);
      this.#emEspera.delete(nome);
      void this.naVez(async () => {
        if (this.#fechado) return;
        const { foto, ...textos } = valoresDe();
        await this.gravar(new Rascunho({ formulario: nome, textos }));
        if (foto === this.#fotos.get(nome)) return;
        const imagem = foto instanceof ArquivoDeImagem ? foto : undefined;
        await this.gravar(new Rascunho({ formulario: daFoto(nome), textos: {}, foto: imagem }));
        this.#fotos.set(nome, imagem);
      });
    };
    if (jaJa || this.#emSegundoPlano) gravar();
    else this.#emEspera.set(nome, { gravar, relogio: setTimeout(gravar, DEMORA) });
  }

  /** Ends with the login: later texts would be kept among the next person's drafts. */
  fechar(): void {
    this.#fechado = true;
    this.#pararDeOuvir();
  }

  private gravar(rascunho: Rascunho): Promise<void> {
    const vazio = !rascunho.foto && !temEntradas(rascunho.textos);
    return vazio ? this.store.deleteItem(rascunho) : this.store.put(rascunho);
  }

  /** A device that can't keep the draft must not disturb people. */
  private naVez<T>(operacao: () => Promise<T>): Promise<T | undefined> {
    return this.#fila.naVez(operacao).catch((erro: unknown) => {
      relatarCamadas(erro instanceof AppException ? causaDaExcecao(erro) : causaDoErro(erro, LOCAL));
      return undefined;
    });
  }
}

const LOCAL = { acao: 'guardar rascunho', area: 'Rascunhos', package: 'formularios' };
