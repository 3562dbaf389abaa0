import { Bloc, type Execucao } from '#/base/Bloc';
import { doLogin } from '#/base/Escopo';

/** Orders and rides count their ids by themselves. */
export type ListaDeViagens = 'pedidos' | 'corridas';

type SelecaoParaVincularEvent =
  | { readonly caso: 'AlternarSemPlanoVinculadoEvent' }
  /** Or leaves it out again. */
  | { readonly caso: 'SelecionarViagemEvent'; readonly lista: ListaDeViagens; readonly id: number };

interface SelecaoParaVincularState extends Readonly<Record<ListaDeViagens, ReadonlySet<number>>> {
  readonly caso: 'SelecaoParaVincular';
  /** People see only what no plan has yet, and choose of it. */
  readonly somenteSemPlano: boolean;
}

type Executando = Execucao<SelecaoParaVincularState>;

/** The trips that people choose for a plan. They are still chosen when people come back to the list. */
export class SelecaoParaVincularBloc extends Bloc<SelecaoParaVincularEvent, SelecaoParaVincularState> {
  static readonly receita = doLogin(() => new SelecaoParaVincularBloc());

  constructor() {
    super({ caso: 'SelecaoParaVincular', somenteSemPlano: false, pedidos: new Set(), corridas: new Set() });
    this.tratar({
      AlternarSemPlanoVinculadoEvent: this.alternar,
      SelecionarViagemEvent: this.selecionar,
    });
  }

  private alternar(_: unknown, { emitir }: Executando): void {
    emitir({ ...this.state, somenteSemPlano: !this.state.somenteSemPlano });
  }

  private selecionar(
    { lista, id }: { readonly lista: ListaDeViagens; readonly id: number },
    { emitir }: Executando,
  ): void {
    const selecionadas = new Set(this.state[lista]);
    if (!selecionadas.delete(id)) selecionadas.add(id);
    emitir({ ...this.state, [lista]: selecionadas });
  }
}
