/*
 * Runs one flight search as a sequence of states. The single event leads to one handler, which
 * offers stored legs for the same search and then asks the server, so people can see earlier
 * results while they wait. The search and its collaborators are fixed at construction; another
 * search needs another instance.
 */
import { Bloc, descartavel, type Execucao } from '#/base/Bloc';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { BuscaDeVoos, DisponibilidadeDeTrecho } from '#/models/disponibilidade';
import type { TrechosRepository } from './dados/TrechosRepository';

interface DisponibilidadeEvent {
  readonly caso: 'ConsultarTrechosEvent';
}

interface DisponibilidadeState {
  readonly caso:
    | 'DisponibilidadeInicial'
    | 'TrechosArmazenadosCarregados'
    | 'BuscandoTrechosNoServidor'
    | 'TrechosDoServidorCarregados'
    | 'FalhaAoBuscarTrechosNoServidor'
    | 'DisponibilidadeSemConexao';
  readonly trechos: readonly DisponibilidadeDeTrecho[];
}

interface Colaboradores {
  readonly trechos: TrechosRepository;
  readonly conexao: ConnectivityService;
  readonly idUsuario: number;
}

const CONSULTA = {
  fazendo: 'BuscandoTrechosNoServidor',
  feito: 'TrechosDoServidorCarregados',
  falha: 'FalhaAoBuscarTrechosNoServidor',
  semConexao: 'DisponibilidadeSemConexao',
} as const;

/**
 * One search for flights. It first shows what is stored of an equal search, and then what the
 * booking engine offers now.
 */
export class DisponibilidadeBloc extends Bloc<DisponibilidadeEvent, DisponibilidadeState> {
  constructor(
    private readonly com: Colaboradores,
    private readonly busca: BuscaDeVoos,
  ) {
    super({ caso: 'DisponibilidadeInicial', trechos: [] });
    this.tratar({ ConsultarTrechosEvent: [this.consultar, descartavel] });
  }

  private async consultar(_: unknown, execucao: Execucao<DisponibilidadeState>): Promise<void> {
    const { trechos, conexao, idUsuario } = this.com;
    // Storage is read only while the state has no legs. When a query is repeated over legs already
    // loaded, older stored ones therefore can't take their place.
    if (this.state.trechos.length === 0) {
      try {
        const armazenados = await trechos.consultarDoStorage(this.busca);
        this.mudar(execucao, 'TrechosArmazenadosCarregados', { trechos: armazenados });
      } catch (erro) {
        // A failed read of the storage is only reported, since the server can still answer.
        // Letting it escape would skip the query below.
        execucao.relatar(erro);
      }
    }
    await this.agir(execucao, conexao, CONSULTA, async () => ({
      trechos: await trechos.consultarDoServidor(this.busca, idUsuario, execucao.sinal),
    }));
  }
}
