import { doLogin } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { AppException, causaDaExcecao, causaDoErro } from '#/base/falhas';
import type { Objeto } from '#/base/leitura';
import { reportFailure } from '#/core/reporting/reportFailure';
import { RascunhoStore } from '#/core/store/caixas';
import { Rascunho } from '#/models/app';
import type { Formulario } from './Formulario';

/** Nobody types much in this time; a write for each letter would be too many. */
const DEMORA = 500;

/** Keeps what people type until they save it or leave it: phones end apps that stand behind another one. */
export class Rascunhos {
  static readonly receita = doLogin((ler) => new Rascunhos(ler(RascunhoStore)));
  readonly #fila = new Fila();
  readonly #demoras = new Map<string, ReturnType<typeof setTimeout>>();

  constructor(private readonly store: RascunhoStore) {}

  /**
   * Brings back what an app that was ended has left of a form, and keeps from now on what people type into the
   * fields whose `tipo` its table names. The returned function is for when they close it: then nothing stays.
   */
  acompanhar<V extends object>(nome: string, formulario: Formulario<V>): () => void {
    const textosDe = (valores: object) =>
      Object.entries(valores).filter(
        ([campo, valor]) => typeof valor === 'string' && formulario.campos[campo as keyof V]?.tipo,
      );
    void this.ler(nome).then((textos) => {
      const { mudancas } = formulario;
      for (const [campo, texto] of textosDe(textos)) {
        // What people have typed meanwhile is newer.
        if (!(campo in mudancas)) formulario.alterar(campo as keyof V, texto as V[keyof V]);
      }
    });
    const parar = formulario.ouvir(() =>
      // What is saved must not come back as if it weren't.
      this.guardar(nome, () => Object.fromEntries(textosDe(formulario.mudancas)), !formulario.mudou),
    );
    return () => {
      parar();
      this.guardar(nome, () => ({}), true);
    };
  }

  /** What was kept under this name. */
  async ler(nome: string): Promise<Objeto> {
    return (await this.#naVez(() => this.store.fetchByKey(nome)))?.textos ?? {};
  }

  /** Keeps what `textosDe` gives by then, in a moment or at once. Where that is nothing, nothing stays. */
  guardar(nome: string, textosDe: () => Objeto, jaJa = false): void {
    if (this.#demoras.has(nome) && !jaJa) return;
    clearTimeout(this.#demoras.get(nome));
    const gravar = () => {
      this.#demoras.delete(nome);
      void this.#naVez(() => {
        const textos = textosDe();
        return Object.keys(textos).length > 0
          ? this.store.put(new Rascunho({ formulario: nome, textos }))
          : this.store.excluirPorChave(nome);
      });
    };
    if (jaJa) gravar();
    else this.#demoras.set(nome, setTimeout(gravar, DEMORA));
  }

  /** People go on without it where the device refuses. */
  #naVez<T>(operacao: () => Promise<T>): Promise<T | undefined> {
    return this.#fila.naVez(operacao).catch((erro: unknown) => {
      reportFailure(erro instanceof AppException ? causaDaExcecao(erro) : causaDoErro(erro, LOCAL));
      return undefined;
    });
  }
}

const LOCAL = { acao: 'guardar rascunho', area: 'Rascunhos', package: 'formularios' };
