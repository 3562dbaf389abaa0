import { Bloc, type Execucao } from '#/base/Bloc';
import { doLogin } from '#/base/Escopo';

/** The list that an id belongs to: orders and rides are counted separately. */
export type ListaDeViagens = 'pedidos' | 'corridas';

type SelecaoParaVincularEvent =
  | { readonly caso: 'AlternarSemPlanoVinculadoEvent' }
  /** Selects a trip, or deselects it if it was selected. */
  | { readonly caso: 'SelecionarViagemEvent'; readonly lista: ListaDeViagens; readonly id: number };

interface SelecaoParaVincularState extends Readonly<Record<ListaDeViagens, ReadonlySet<number>>> {
  readonly caso: 'SelecaoParaVincular';
  /** Whether the lists show only trips without a plan, to be selected. */
  readonly somenteSemPlano: boolean;
}

type Executando = Execucao<SelecaoParaVincularState>;

/** The trips that people have selected for a plan. The selection stays when people leave the list and come back. */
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
