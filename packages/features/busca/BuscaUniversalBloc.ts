/*
 * Runs a search in stages and emits a growing list as they finish. A search first emits a waiting
 * state, then adds what the local providers find and, with a connection, what the back-end finds;
 * a failure keeps the list so far. A reset interrupts the search and goes back to the initial
 * state. The text kept in the state decides whether the next search starts from the shown list or
 * from an empty one.
 */
import { Bloc, type Execucao, reiniciavel } from '#/base/Bloc';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { ResultadoDaBuscaUniversal } from '#/models/busca';
import type { BuscaUniversalDataSource } from './dados/BuscaUniversalDataSource';

type BuscaUniversalEvent =
  | { readonly caso: 'PesquisarBuscaUniversalEvent'; readonly texto: string }
  | { readonly caso: 'ReiniciarBuscaUniversalEvent' };

interface BuscaUniversalState {
  readonly caso:
    | 'BuscaUniversalInicial'
    | 'BuscaUniversalPesquisando'
    | 'BuscaUniversalResultadosLocais'
    | 'BuscaUniversalResultadosDoServidor'
    | 'BuscaUniversalSemResultados'
    | 'BuscaUniversalFalha';
  readonly resultados: readonly ResultadoDaBuscaUniversal[];
  readonly texto: string;
}

const INICIAL: BuscaUniversalState = { caso: 'BuscaUniversalInicial', resultados: [], texto: '' };

/** Searches the stored records of one kind. */
interface ProvedorDeBuscaLocal {
  readonly tipoDeResultado: 'Plano' | 'Pedido';
  readonly pesquisarLocalmente: (texto: string) => Promise<readonly ResultadoDaBuscaUniversal[]>;
}

/** Searches plans and travel orders: first those on the device, and then all of them at the back-end. */
export class BuscaUniversalBloc extends Bloc<BuscaUniversalEvent, BuscaUniversalState> {
  constructor(
    private readonly busca: BuscaUniversalDataSource,
    private readonly provedores: readonly ProvedorDeBuscaLocal[],
    private readonly conexao: ConnectivityService,
  ) {
    super(INICIAL);
    this.tratar({
      PesquisarBuscaUniversalEvent: [this.pesquisar, reiniciavel],
      ReiniciarBuscaUniversalEvent: this.reiniciar,
    });
  }

  private async pesquisar(
    { texto }: { readonly texto: string },
    { emitir, relatar, sinal }: Execucao<BuscaUniversalState>,
  ): Promise<void> {
    // People may be about to tap what they see: it stays, and what comes later goes below it.
    let resultados = texto === this.state.texto ? this.state.resultados : [];
    const mostrar = (
      caso: BuscaUniversalState['caso'],
      achados: readonly ResultadoDaBuscaUniversal[] = [],
    ) => {
      // Built again on every call, because the list has grown: with order 12 shown from the
      // device, an answer with orders 12 and 15 adds 15 alone, below it.
      const vistos = new Set(resultados.map(chaveDe));
      const novos = this.emOrdem(achados).filter((achado) => !vistos.has(chaveDe(achado)));
      resultados = [...resultados, ...novos];
      emitir({ caso, resultados, texto });
    };
    mostrar('BuscaUniversalPesquisando');
    try {
      // The providers run side by side. If one of them rejects, no local results are added and the
      // search ends as a failure.
      const achados = this.provedores.map(({ pesquisarLocalmente }) => pesquisarLocalmente(texto));
      mostrar('BuscaUniversalResultadosLocais', (await Promise.all(achados)).flat());
      if (await this.conexao.isConnected()) {
        mostrar('BuscaUniversalResultadosDoServidor', await this.busca.pesquisarNoServidor(texto, sinal));
      } else if (resultados.length === 0) {
        // Offline, a list with entries stays as it is; this state is for an empty one.
        mostrar('BuscaUniversalSemResultados');
      }
    } catch (erro) {
      mostrar('BuscaUniversalFalha');
      relatar(erro);
    }
  }

  private reiniciar(_: unknown, { emitir }: Execucao<BuscaUniversalState>): void {
    this.interromper('PesquisarBuscaUniversalEvent');
    emitir(INICIAL);
  }

  /**
   * Leaves out results of a kind that no provider has, and sorts the rest by ascending number. The
   * filter makes a new array, so the sort doesn't reorder the caller's.
   */
  private emOrdem(resultados: readonly ResultadoDaBuscaUniversal[]): readonly ResultadoDaBuscaUniversal[] {
    return resultados
      .filter((resultado) =>
        this.provedores.some(({ tipoDeResultado }) => tipoDeResultado === tipoDoResultado(resultado)),
      )
      .sort((um, outro) => um.idRegistro - outro.idRegistro);
  }
}

/**
 * The number alone isn't enough: plan 12 and order 12 are two different results.
 */
const chaveDe = (resultado: ResultadoDaBuscaUniversal): string =>
  `${tipoDoResultado(resultado)} ${resultado.idRegistro}`;

/** The kind of a result. An expense counts as its plan, since people find it there. */
function tipoDoResultado({ idPedido, idDespesa, idPlano }: ResultadoDaBuscaUniversal) {
  // An order number decides, even if the result carries a plan number too.
  if (idPedido !== undefined) return 'Pedido';
  return idDespesa === undefined && idPlano !== undefined ? 'Plano' : undefined;
}
