import { Bloc, type Execucao, reiniciavel } from '#/base/Bloc';

export interface PesquisaState<T> {
  readonly caso: 'PesquisaInicial' | 'Pesquisando' | 'PesquisaConcluida' | 'FalhaAoPesquisar';
  readonly texto: string;
  /** What an earlier text has found stays until there is something newer. */
  readonly achados: readonly T[];
}

interface PesquisarEvent {
  readonly caso: 'PesquisarEvent';
  readonly texto: string;
}

/**
 * Where to look, in this order: what is on the device answers at once, the back-end knows more. The last answer
 * counts; a place that has nothing to add gives nothing.
 */
export type Lugar<T> = (texto: string, sinal: AbortSignal) => Promise<readonly T[] | undefined>;

/** A place on the network. Offline, what the device has found is all there is. */
export const naRede =
  <T>(conexao: { isConnected(): Promise<boolean> }, procurar: Lugar<T>): Lugar<T> =>
  async (texto, sinal) =>
    (await conexao.isConnected()) ? procurar(texto, sinal) : undefined;

/** People type; requests wait for a pause of so many milliseconds. */
const PAUSA = 300;

/** Finds what people choose from as they type. Only the newest text is answered. */
export class PesquisaBloc<T> extends Bloc<PesquisarEvent, PesquisaState<T>> {
  constructor(
    readonly lugares: readonly Lugar<T>[],
    private readonly pausa = PAUSA,
  ) {
    super({ caso: 'PesquisaInicial', texto: '', achados: [] });
    this.tratar({ PesquisarEvent: [this.pesquisar, reiniciavel] });
  }

  private async pesquisar({ texto }: PesquisarEvent, execucao: Execucao<PesquisaState<T>>): Promise<void> {
    const { sinal } = execucao;
    this.mudar(execucao, 'Pesquisando', { texto });
    await this.tentar(execucao, 'FalhaAoPesquisar', async () => {
      for (const [indice, procurar] of this.lugares.entries()) {
        if (indice > 0 && texto !== '') await new Promise((pronto) => setTimeout(pronto, this.pausa));
        if (sinal.aborted) return;
        const achados = await procurar(texto, sinal);
        if (achados) this.mudar(execucao, 'Pesquisando', { achados });
      }
      this.mudar(execucao, 'PesquisaConcluida');
    });
  }
}
