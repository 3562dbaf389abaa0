import { iguais } from './igualdade';

/** Events and states are unions of named cases: `{ tipo: 'CarregarPlanosEvent', … }`. */
export interface Caso {
  readonly tipo: string;
}

/** Sees what happens in every bloc of the app. */
export interface BlocObserver {
  aoReceberEvento?(bloc: BlocObservado, evento: Caso): void;
  aoMudarEstado?(bloc: BlocObservado, anterior: Caso, novo: Caso): void;
  aoFalhar?(bloc: BlocObservado, erro: unknown): void;
}
export interface BlocObservado {
  readonly state: Caso;
}

let observador: BlocObserver = {};

export const definirBlocObserver = (novo: BlocObserver): void => {
  observador = novo;
};

/** What a handler is given besides its event. It stops working once the run counts no more. */
export interface Execucao<S> {
  /** Makes this the bloc's state. An answer that comes too late changes nothing. */
  readonly emitir: (estado: S) => void;
  /** The error channel: passes on what the handler caught and dealt with, since reports want to know. */
  readonly relatar: (erro: unknown) => void;
  /** Aborted when a newer event takes over or the bloc closes; hand it to requests and waits. */
  readonly sinal: AbortSignal;
}

type Tratador<E, S> = (evento: E, execucao: Execucao<S>) => void | Promise<void>;

/** Decides what happens to an event while its handler still works on an earlier one. */
export type Modo = 'concorrente' | 'sequencial' | 'descartavel' | 'reiniciavel';

/** Each event at once, side by side: the rule for what only reads. */
const concorrente: Modo = 'concorrente';
/** One after the other, in the order they came. */
export const sequencial: Modo = 'sequencial';
/** Ignored while one is being handled: for every confirm, create and send. */
export const descartavel: Modo = 'descartavel';
/** The newer event takes over: for searches as somebody types. */
export const reiniciavel: Modo = 'reiniciavel';

interface Registro<S> {
  readonly tratador: Tratador<never, S>;
  readonly modo: Modo;
  ultimo: AbortController | undefined;
  fila: Promise<void>;
}

/**
 * Turns events into states. A subclass names its handlers in its constructor:
 *
 *   this.on('PesquisarPlanosEvent', this.pesquisar, reiniciavel);
 */
export abstract class Bloc<E extends Caso, S extends Caso> implements BlocObservado {
  readonly #registros = new Map<string, Registro<S>>();
  readonly #ouvintes = new Set<(estado: S, anterior: S) => void>();
  readonly #fechamento = new AbortController();
  #state: S;

  constructor(inicial: S) {
    this.#state = inicial;
  }

  get state(): S {
    return this.#state;
  }

  get fechado(): boolean {
    return this.#fechamento.signal.aborted;
  }

  /** Hands an event to its handler. May be called from anywhere, without binding. */
  readonly enviar = (evento: E): void => {
    if (this.fechado) return;
    observador.aoReceberEvento?.(this, evento);
    const registro = this.#registros.get(evento.tipo);
    if (!registro) throw new Error(`${this.constructor.name} não trata ${evento.tipo}`);
    if (registro.modo === descartavel && registro.ultimo) return;
    if (registro.modo === reiniciavel) registro.ultimo?.abort();
    const execucao = new AbortController();
    registro.ultimo = execucao;
    const tratar = () => this.#tratar(registro, evento, execucao);
    registro.fila = registro.modo === sequencial ? registro.fila.then(tratar) : tratar();
  };

  /** Tells of every new state, once each, until the returned function is called. */
  readonly ouvir = (ouvinte: (estado: S, anterior: S) => void): (() => void) => {
    this.#ouvintes.add(ouvinte);
    return () => this.#ouvintes.delete(ouvinte);
  };

  /** Ends the bloc: its running handlers change nothing any more. */
  fechar(): void {
    this.#fechamento.abort();
    this.#ouvintes.clear();
  }

  protected on<T extends E['tipo']>(
    tipo: T,
    tratador: Tratador<Extract<E, { readonly tipo: T }>, S>,
    modo: Modo = concorrente,
  ): void {
    this.#registros.set(tipo, {
      tratador: tratador.bind(this) as Tratador<never, S>,
      modo,
      ultimo: undefined,
      fila: Promise.resolve(),
    });
  }

  /** Runs `limpar` when the bloc closes: for subscriptions. */
  protected aoFechar(limpar: () => void): void {
    this.#fechamento.signal.addEventListener('abort', limpar, { once: true });
  }

  /** Whether a new state says nothing new. Blocs with fields that their screen doesn't draw compare less. */
  protected mesmoEstado(a: S, b: S): boolean {
    return iguais(a, b);
  }

  async #tratar(registro: Registro<S>, evento: E, execucao: AbortController): Promise<void> {
    const interromper = () => execucao.abort();
    this.#fechamento.signal.addEventListener('abort', interromper, { once: true });
    if (this.fechado) execucao.abort();
    const sinal = execucao.signal;
    // What a superseded run still says interests nobody: its requests fail because they were aborted.
    const emitir = (estado: S) => sinal.aborted || this.#emitir(estado);
    const relatar = (erro: unknown) => sinal.aborted || observador.aoFalhar?.(this, erro);
    try {
      if (!sinal.aborted) await registro.tratador(evento as never, { sinal, emitir, relatar });
    } catch (erro) {
      relatar(erro);
    } finally {
      this.#fechamento.signal.removeEventListener('abort', interromper);
      if (registro.ultimo === execucao) registro.ultimo = undefined;
    }
  }

  #emitir(novo: S): void {
    const anterior = this.#state;
    if (novo.tipo === anterior.tipo && this.mesmoEstado(novo, anterior)) return;
    this.#state = novo;
    observador.aoMudarEstado?.(this, anterior, novo);
    for (const ouvinte of [...this.#ouvintes]) ouvinte(novo, anterior);
  }
}
