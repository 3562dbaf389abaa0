import { doLogin } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { AppException, causaDaExcecao, causaDoErro } from '#/base/falhas';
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

  constructor(private readonly store: RascunhoStore) {}

  /**
   * Brings back what an app that was ended has left of a form, and keeps from now on what people type into the
   * fields whose `tipo` its table names. The returned function is for when they close it: then nothing stays.
   */
  acompanhar<V extends object>(nome: string, formulario: Formulario<V>): () => void {
    let demora: ReturnType<typeof setTimeout> | undefined;
    const textosDe = (valores: object) =>
      Object.entries(valores).filter(
        ([campo, valor]) => typeof valor === 'string' && formulario.campos[campo as keyof V]?.tipo,
      );
    const guardar = () => {
      demora = undefined;
      void this.#naVez(() => {
        const textos = textosDe(formulario.mudancas);
        return textos.length > 0
          ? this.store.put(new Rascunho({ formulario: nome, textos: Object.fromEntries(textos) }))
          : this.store.excluirPorChave(nome);
      });
    };
    void this.#naVez(async () => {
      const rascunho = await this.store.fetchByKey(nome);
      const { mudancas } = formulario;
      for (const [campo, texto] of textosDe(rascunho?.textos ?? {})) {
        // What people have typed meanwhile is newer.
        if (!(campo in mudancas)) formulario.alterar(campo as keyof V, texto as V[keyof V]);
      }
    });
    const parar = formulario.ouvir(() => {
      if (formulario.mudou) {
        demora ??= setTimeout(guardar, DEMORA);
        return;
      }
      // What is saved must not come back as if it weren't.
      clearTimeout(demora);
      guardar();
    });
    return () => {
      parar();
      clearTimeout(demora);
      void this.#naVez(() => this.store.excluirPorChave(nome));
    };
  }

  /** People go on without it where the device refuses. */
  #naVez(operacao: () => Promise<void>): Promise<void> {
    return this.#fila
      .naVez(operacao)
      .catch((erro: unknown) =>
        reportFailure(erro instanceof AppException ? causaDaExcecao(erro) : causaDoErro(erro, LOCAL)),
      );
  }
}

const LOCAL = { acao: 'guardar rascunho', area: 'Rascunhos', package: 'formularios' };
