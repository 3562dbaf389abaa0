import { doLogin } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { AppException, causaDaExcecao, causaDoErro } from '#/base/falhas';
import type { Objeto } from '#/base/leitura';
import { relatarCamadas } from '#/core/reporting/relatarCamadas';
import { RascunhoStore } from '#/core/store/caixas';
import { Rascunho } from '#/models/app';
import { cicloDeVida } from '#/platform/cicloDeVida';
import type { CicloDeVida } from '#/platform/cicloDeVida.tipos';
import type { Formulario } from './Formulario';

/** Milliseconds after which typed text is written. A write for each letter would be too many. */
const DEMORA = 500;

/** Keeps what people type until they save or leave the form: phones end apps in the background. */
export class Rascunhos {
  static readonly receita = doLogin((ler) => new Rascunhos(ler(RascunhoStore), cicloDeVida));
  readonly #fila = new Fila();
  readonly #demoras = new Map<string, ReturnType<typeof setTimeout>>();
  #fechado = false;

  constructor(
    private readonly store: RascunhoStore,
    private readonly ciclo: Pick<CicloDeVida, 'emSegundoPlano'>,
  ) {}

  /**
   * Fills a form with what was typed before the app was ended, and keeps from now on what people type into the fields
   * with a `tipo`. Call the returned function when people close the form: it deletes the draft.
   */
  acompanhar<V extends object>(nome: string, formulario: Formulario<V>): () => void {
    const textosDe = (valores: object) =>
      Object.entries(valores).filter(
        ([campo, valor]) => valor && typeof valor === 'string' && formulario.campos[campo as keyof V]?.tipo,
      );
    void this.ler(nome).then((textos) => {
      const { mudancas } = formulario;
      for (const [campo, texto] of textosDe(textos)) {
        // People may have typed while the draft was read: that is newer.
        if (!(campo in mudancas)) formulario.alterar(campo as keyof V, texto as V[keyof V]);
      }
    });
    const parar = formulario.ouvir(() =>
      // Once saved, the text must not come back as a draft.
      this.guardar(
        nome,
        () => Object.fromEntries(textosDe(formulario.mudou ? formulario.valores : {})),
        !formulario.mudou,
      ),
    );
    return () => {
      parar();
      // In the background nobody closes a form: Android has ended its screen to get memory.
      if (!this.ciclo.emSegundoPlano) this.guardar(nome, () => ({}), true);
    };
  }

  /** The texts that were kept under this name. */
  async ler(nome: string): Promise<Objeto> {
    return (await this.naVez(() => this.store.fetchByKey(nome)))?.textos ?? {};
  }

  /** Keeps the texts that `textosDe` gives at the time of the write: soon, or at once. No texts, no draft. */
  guardar(nome: string, textosDe: () => Objeto, jaJa = false): void {
    if (this.#demoras.has(nome) && !jaJa) return;
    clearTimeout(this.#demoras.get(nome));
    const gravar = () => {
      this.#demoras.delete(nome);
      void this.naVez(async () => {
        if (this.#fechado) return;
        const textos = textosDe();
        return Object.keys(textos).length > 0
          ? this.store.put(new Rascunho({ formulario: nome, textos }))
          : this.store.excluirPorChave(nome);
      });
    };
    if (jaJa) gravar();
    else this.#demoras.set(nome, setTimeout(gravar, DEMORA));
  }

  /** Ends with the login: later texts would be kept among the next person's drafts. */
  fechar(): void {
    this.#fechado = true;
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
