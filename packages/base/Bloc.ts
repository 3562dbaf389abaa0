import { Emissor } from './Emissor';
import { Fila } from './Fila';
import { iguais } from './igualdade';

/** Events and states are unions of named cases: `{ caso: 'CarregarPlanosEvent', … }`. */
export interface Caso {
  readonly caso: string;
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

/** What a handler is given besides its event. It has no effect once a newer event takes over or the bloc closes. */
export interface Execucao<S> {
  /** Makes this the bloc's state. */
  readonly emitir: (estado: S) => void;
  /** Reports an error that the handler has caught. What it throws is reported anyway. */
  readonly relatar: (erro: unknown) => void;
  /** Aborted at that same moment: hand it to requests and waits. */
  readonly sinal: AbortSignal;
}

type Tratador<E, S> = (evento: E, execucao: Execucao<S>) => void | Promise<void>;

/** Decides what happens to an event while its handler still works on an earlier one. */
export type Modo = 'concorrente' | 'sequencial' | 'descartavel' | 'reiniciavel' | 'agrupavel';

/** One after the other, in the order they came. */
export const sequencial = 'sequencial';
/** Ignored while one is being handled: for every confirm, create and send. */
export const descartavel = 'descartavel';
/** The newer event takes over: for searches as somebody types. */
export const reiniciavel = 'reiniciavel';
/** All that come while one is being handled make one more run after it: for every synchronisation. */
export const agrupavel = 'agrupavel';

/** One case of a union, also where several cases are declared in one line. */
type DoCaso<E extends Caso, C extends E['caso']> = E extends Caso
  ? C extends E['caso']
    ? Omit<E, 'caso'> & { readonly caso: C }
    : never
  : never;

/** A handler for each event. Without a mode it runs at once, side by side with others: the rule for what only reads. */
type Tratadores<E extends Caso, S> = {
  readonly [C in E['caso']]:
    | Tratador<DoCaso<E, C>, S>
    | readonly [tratador: Tratador<DoCaso<E, C>, S>, modo: Modo];
};

/** The names of the states that an action goes through. */
export interface EstadosDaAcao<S extends Caso> {
  readonly fazendo: S['caso'];
  readonly feito: S['caso'];
  readonly falha: S['caso'];
  readonly semConexao: S['caso'];
}

interface OpcoesDaAcao<S> {
  /** What the state says only during the action, such as which row is being deleted: `fim` takes it away. */
  readonly inicio?: Partial<S> | undefined;
  readonly fim?: (() => Partial<S>) | undefined;
  /** What the state says of a failure, such as its reason. `inicio` takes it away before the next attempt. */
  readonly aoFalhar?: ((erro: unknown) => Partial<S>) | undefined;
  /** Shared by actions that change the same thing: one runs after the other. */
  readonly fila?: Fila | undefined;
}

type Entrada<E, S> = Tratador<E, S> | readonly [tratador: Tratador<E, S>, modo: Modo];

/** One run of a handler. Few handlers want the signal, and phones work long to make one. */
class Vez {
  interrompida = false;
  #interrupcao: AbortController | undefined;

  get sinal(): AbortSignal {
    this.#interrupcao ??= new AbortController();
    if (this.interrompida) this.#interrupcao.abort();
    return this.#interrupcao.signal;
  }

  interromper(): void {
    this.interrompida = true;
    this.#interrupcao?.abort();
  }
}

interface Registro<E, S> {
  readonly tratador: Tratador<E, S>;
  readonly modo: Modo;
  /** Under way or waiting for their turn, without those that a newer event has replaced. */
  readonly execucoes: Set<Vez>;
  /** With `sequencial`, where they wait. */
  readonly fila: Fila | undefined;
  /** With `agrupavel`, the latest event that came during a run: it is handled next. */
  seguinte?: E | undefined;
}

/**
 * Turns events into states. A subclass says in its constructor who handles which:
 *
 *   this.tratar({
 *     CarregarPlanosEvent: this.carregar,
 *     PesquisarPlanosEvent: [this.pesquisar, reiniciavel],
 *   });
 */
export abstract class Bloc<E extends Caso, S extends Caso> implements BlocObservado {
  readonly #registros = new Map<E['caso'], Registro<E, S>>();
  readonly #estados = new Emissor<S, S>();
  readonly #execucoes = new Emissor();
  readonly #fechamento = new Emissor();
  #fechado = false;
  #state: S;

  constructor(inicial: S) {
    this.#state = inicial;
  }

  get state(): S {
    return this.#state;
  }

  get fechado(): boolean {
    return this.#fechado;
  }

  /** Hands an event to its handler. May be called from anywhere, without binding. */
  readonly enviar = (evento: E): void => {
    if (this.fechado) return;
    observador.aoReceberEvento?.(this, evento);
    const registro = this.#registros.get(evento.caso);
    if (!registro) throw new Error(`${this.constructor.name} não trata ${evento.caso}`);
    const { modo, execucoes } = registro;
    if (modo === descartavel && execucoes.size > 0) return;
    if (modo === agrupavel && execucoes.size > 0) {
      registro.seguinte = evento;
      return;
    }
    if (modo === reiniciavel) interromper(registro);
    this.comecar(registro, evento);
  };

  /** Whether one of these events is being handled, or waits for its turn. */
  emCurso(...casos: readonly E['caso'][]): boolean {
    return casos.some((caso) => (this.#registros.get(caso)?.execucoes.size ?? 0) > 0);
  }

  /** Tells whenever `emCurso` may have changed, until the returned function is called. */
  readonly ouvirExecucoes = this.#execucoes.ouvir;

  /** Tells of every new state, once each, until the returned function is called. */
  readonly ouvir = this.#estados.ouvir;

  /** Ends the bloc: its running handlers change nothing any more. */
  fechar(): void {
    if (this.fechado) return;
    this.#fechado = true;
    for (const registro of this.#registros.values()) interromper(registro);
    this.#execucoes.emitir();
    this.#fechamento.emitir();
  }

  /** Ends what is under way with these events: it changes nothing any more. */
  protected interromper(caso: E['caso']): void {
    const registro = this.#registros.get(caso);
    if (registro) interromper(registro);
    this.#execucoes.emitir();
  }

  protected tratar(tratadores: Tratadores<E, S>): void {
    for (const [caso, entrada] of Object.entries(tratadores) as [E['caso'], Entrada<E, S>][]) {
      const [tratador, modo] = typeof entrada === 'function' ? [entrada, 'concorrente' as const] : entrada;
      this.#registros.set(caso, {
        tratador: tratador.bind(this),
        modo,
        execucoes: new Set(),
        fila: modo === sequencial ? new Fila() : undefined,
      });
    }
  }

  /** Makes the state a copy of itself with this case and these changes. */
  protected mudar({ emitir }: Execucao<S>, caso: S['caso'], mudancas: Partial<S> = {}): void {
    emitir({ ...this.#state, ...mudancas, caso } as S);
  }

  /**
   * Runs `acao` and gives its result. If it throws, the state becomes `falha`, with the changes of `aoFalhar`, and the
   * error is reported; then there is no result.
   */
  protected async tentar<R>(
    execucao: Execucao<S>,
    falha: S['caso'],
    acao: () => Promise<R>,
    aoFalhar: (erro: unknown) => Partial<S> = () => ({}),
  ): Promise<R | undefined> {
    try {
      return await acao();
    } catch (erro) {
      this.mudar(execucao, falha, aoFalhar(erro));
      execucao.relatar(erro);
      return undefined;
    }
  }

  /**
   * `tentar` for what needs the back-end. The state goes from `fazendo` to `feito`, with the changes that `acao` gives,
   * or to `falha`; offline it becomes `semConexao`, and `acao` doesn't run. Gives whether it went well.
   *
   *   return this.agir(execucao, this.conexao, AO_FECHAR, async () => ({ plano: await fechar(this.state.plano) }));
   */
  protected async agir(
    execucao: Execucao<S>,
    conexao: { isConnected(): Promise<boolean> },
    { fazendo, feito, falha, semConexao }: EstadosDaAcao<S>,
    // biome-ignore lint/suspicious/noConfusingVoidType: what changes nothing in the state needs no word for it.
    acao: () => Promise<Partial<S> | void>,
    { inicio, fim = () => ({}), aoFalhar = () => ({}), fila = new Fila() }: OpcoesDaAcao<S> = {},
  ): Promise<boolean> {
    this.mudar(execucao, fazendo, inicio);
    const tentativa = async () => {
      const conectado = await conexao.isConnected();
      if (!conectado) this.mudar(execucao, semConexao, fim());
      else await fila.naVez(async () => this.mudar(execucao, feito, { ...(await acao()), ...fim() }));
      return conectado;
    };
    const foi = await this.tentar(execucao, falha, tentativa, (erro) => ({ ...fim(), ...aoFalhar(erro) }));
    return foi ?? false;
  }

  /** Runs `limpar` when the bloc closes, or at once when it has: for subscriptions. */
  protected aoFechar(limpar: () => void): void {
    if (this.fechado) limpar();
    else this.#fechamento.ouvir(limpar);
  }

  /** Whether a new state changes nothing on the screen: then nobody is told. Blocs may leave out what isn't drawn. */
  protected mesmoEstado(a: S, b: S): boolean {
    return iguais(a, b);
  }

  private comecar(registro: Registro<E, S>, evento: E): void {
    const vez = new Vez();
    const terminar = () => {
      if (!registro.execucoes.delete(vez)) return;
      const { seguinte } = registro;
      registro.seguinte = undefined;
      if (seguinte) this.comecar(registro, seguinte);
      else this.#execucoes.emitir();
    };
    registro.execucoes.add(vez);
    this.#execucoes.emitir();
    const executar = () => this.cumprir(registro.tratador, evento, vez).finally(terminar);
    if (registro.fila) void registro.fila.naVez(executar);
    else void executar();
  }

  private async cumprir(tratador: Tratador<E, S>, evento: E, vez: Vez): Promise<void> {
    // A run that was replaced reports nothing: its requests fail because they were aborted.
    const emitir = (estado: S) => vez.interrompida || this.trocarEstado(estado);
    const relatar = (erro: unknown) => vez.interrompida || observador.aoFalhar?.(this, erro);
    const execucao: Execucao<S> = {
      emitir,
      relatar,
      get sinal() {
        return vez.sinal;
      },
    };
    try {
      if (!vez.interrompida) await tratador(evento, execucao);
    } catch (erro) {
      relatar(erro);
    }
  }

  private trocarEstado(novo: S): void {
    const anterior = this.#state;
    if (novo.caso === anterior.caso && this.mesmoEstado(novo, anterior)) return;
    this.#state = novo;
    observador.aoMudarEstado?.(this, anterior, novo);
    this.#estados.emitir(novo, anterior);
  }
}

function interromper<E, S>(registro: Registro<E, S>): void {
  for (const vez of registro.execucoes) vez.interromper();
  registro.execucoes.clear();
  registro.seguinte = undefined;
}
