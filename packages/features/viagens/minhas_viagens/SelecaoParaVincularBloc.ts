import { Bloc, type Execucao } from '#/base/Bloc';
import { doLogin } from '#/base/Escopo';

type SelecaoParaVincularEvent =
  | { readonly caso: 'AlternarSemPlanoVinculadoEvent' }
  /** Or leaves it out again. */
  | { readonly caso: 'SelecionarPedidoEvent'; readonly id: number };

interface SelecaoParaVincularState {
  readonly caso: 'SelecaoParaVincular';
  /** People see only what no plan has yet, and choose of it. */
  readonly somenteSemPlano: boolean;
  readonly selecionados: ReadonlySet<number>;
}

type Executando = Execucao<SelecaoParaVincularState>;

/** The trips that people choose for a plan. They are still chosen when people come back to the list. */
export class SelecaoParaVincularBloc extends Bloc<SelecaoParaVincularEvent, SelecaoParaVincularState> {
  static readonly receita = doLogin(() => new SelecaoParaVincularBloc());

  constructor() {
    super({ caso: 'SelecaoParaVincular', somenteSemPlano: false, selecionados: new Set() });
    this.tratar({
      AlternarSemPlanoVinculadoEvent: this.alternar,
      SelecionarPedidoEvent: this.selecionar,
    });
  }

  private alternar(_: unknown, { emitir }: Executando): void {
    emitir({ ...this.state, somenteSemPlano: !this.state.somenteSemPlano });
  }

  private selecionar({ id }: { readonly id: number }, { emitir }: Executando): void {
    const selecionados = new Set(this.state.selecionados);
    if (!selecionados.delete(id)) selecionados.add(id);
    emitir({ ...this.state, selecionados });
  }
}
