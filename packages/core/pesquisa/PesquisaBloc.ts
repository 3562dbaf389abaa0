import { Bloc, type Execucao, reiniciavel } from '#/base/Bloc';

interface PesquisaState<T> {
  readonly caso: 'PesquisaInicial' | 'Pesquisando' | 'PesquisaConcluida' | 'FalhaAoPesquisar';
  readonly texto: string;
  /** The results of an earlier text stay until there are newer ones. */
  readonly achados: readonly T[];
  /** Whether places that need a network were left out. */
  readonly semRede: boolean;
}

interface PesquisarEvent {
  readonly caso: 'PesquisarEvent';
  readonly texto: string;
}

/**
 * One place to search in. The device comes first, since it answers at once; the back-end knows more. Each answer
 * replaces the one before, unless there is none.
 */
export type Lugar<T> = (texto: string, sinal: AbortSignal) => Promise<readonly T[] | 'sem rede' | undefined>;

/** A place to search in that needs a network: offline it is skipped. */
export const naRede =
  <T>(conexao: { isConnected(): Promise<boolean> }, procurar: Lugar<T>): Lugar<T> =>
  async (texto, sinal) =>
    (await conexao.isConnected()) ? procurar(texto, sinal) : 'sem rede';

/** Requests wait until people have typed nothing for so many milliseconds. */
const PAUSA = 300;

/** Finds what people choose from as they type. Only the newest text is answered. */
export class PesquisaBloc<T> extends Bloc<PesquisarEvent, PesquisaState<T>> {
  constructor(
    readonly lugares: readonly Lugar<T>[],
    private readonly pausa = PAUSA,
  ) {
    super({ caso: 'PesquisaInicial', texto: '', achados: [], semRede: false });
    this.tratar({ PesquisarEvent: [this.pesquisar, reiniciavel] });
  }

  private async pesquisar({ texto }: PesquisarEvent, execucao: Execucao<PesquisaState<T>>): Promise<void> {
    const { sinal } = execucao;
    this.mudar(execucao, 'Pesquisando', { texto });
    await this.tentar(execucao, 'FalhaAoPesquisar', async () => {
      let semRede = false;
      for (const [indice, procurar] of this.lugares.entries()) {
        if (indice > 0 && texto !== '') await new Promise((pronto) => setTimeout(pronto, this.pausa));
        if (sinal.aborted) return;
        const achados = await procurar(texto, sinal);
        if (achados === 'sem rede') semRede = true;
        else if (achados) this.mudar(execucao, 'Pesquisando', { achados });
      }
      this.mudar(execucao, 'PesquisaConcluida', { semRede });
    });
  }
}
