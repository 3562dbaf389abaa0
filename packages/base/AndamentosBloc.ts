import { Bloc, type Caso, type Execucao } from './Bloc';

/** How one of many actions stands. One that has failed keeps its event, to be sent again. */
export type Andamento<E, R> =
  | { readonly caso: 'emCurso' }
  | { readonly caso: 'feito'; readonly resultado: R }
  | { readonly caso: 'semConexao'; readonly evento: E }
  | { readonly caso: 'falha'; readonly evento: E; readonly erro: unknown };

/** The latest action of all, and in `andamentos` the latest one with each thing, by its key. */
type AndamentosState<K, E, R> = (Andamento<E, R> | { readonly caso: 'inicial' }) & {
  readonly andamentos: ReadonlyMap<K, Andamento<E, R>>;
};

/**
 * For actions on many things, such as payments: side by side, but only one at a time with the same thing. `O` are the
 * bloc's other events.
 */
export abstract class AndamentosBloc<K, E extends Caso, R, O extends Caso = never> extends Bloc<
  E | O,
  AndamentosState<K, E, R>
> {
  constructor(private readonly conexao: { isConnected(): Promise<boolean> }) {
    super({ caso: 'inicial', andamentos: new Map() });
  }

  /** Gives how the action ended, or nothing if another one with the same thing is still under way. */
  protected async agirCom(
    chave: K,
    evento: E,
    { emitir, relatar }: Execucao<AndamentosState<K, E, R>>,
    acao: () => Promise<R>,
  ): Promise<Andamento<E, R>['caso'] | undefined> {
    if (this.state.andamentos.get(chave)?.caso === 'emCurso') return undefined;
    const contar = (andamento: Andamento<E, R>) => {
      emitir({ ...andamento, andamentos: new Map(this.state.andamentos).set(chave, andamento) });
      return andamento.caso;
    };
    contar({ caso: 'emCurso' });
    try {
      if (!(await this.conexao.isConnected())) return contar({ caso: 'semConexao', evento });
      return contar({ caso: 'feito', resultado: await acao() });
    } catch (erro) {
      relatar(erro);
      return contar({ caso: 'falha', evento, erro });
    }
  }
}
