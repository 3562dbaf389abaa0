import { Bloc, descartavel, type Execucao, reiniciavel } from '#/base/Bloc';
import type { Ler } from '#/base/Escopo';
import { HttpStatusException, origemDaFalha } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { idDoUsuario } from '#/features/autenticacao/usuario/idDoUsuario';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { VinculoRecusadoException } from '#/features/planos/dados/recusaDoVinculo';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import type { Plano } from '#/models/planos';
import type { ServicoDoPlano } from '#/models/servicosDoPlano';
import { mensagemDeFalhaAoVincular } from './mensagemDeFalhaAoVincular';

type VincularServicoEvent =
  | { readonly caso: 'CarregarPlanosParaVincularEvent' | 'EscolherOutroPlanoEvent' }
  | { readonly caso: 'VincularServicosAoPlanoEvent'; readonly idPlano: number };

export interface VincularServicoState {
  readonly caso:
    | 'CarregandoPlanosParaVincularState'
    | 'PlanosParaVincularCarregadosState'
    | 'FalhaAoCarregarPlanosParaVincularState'
    | 'SemConexaoParaCarregarPlanosState'
    | 'VinculandoServicosState'
    | 'ServicosVinculadosState'
    | 'FalhaAoVincularServicosState'
    | 'VincularServicoSemConexaoState';
  /** What no plan has taken yet. */
  readonly servicos: readonly ServicoDoPlano[];
  /** Those that can take all of it. */
  readonly planos: readonly Plano[];
  /** The plan that was chosen, also when it didn't work out. */
  readonly idPlano?: number | undefined;
  /** Why the last link failed. */
  readonly mensagem?: string | undefined;
}

const CONSULTA = {
  fazendo: 'CarregandoPlanosParaVincularState',
  feito: 'PlanosParaVincularCarregadosState',
  falha: 'FalhaAoCarregarPlanosParaVincularState',
  semConexao: 'SemConexaoParaCarregarPlanosState',
} as const;

const VINCULO = {
  fazendo: 'VinculandoServicosState',
  feito: 'ServicosVinculadosState',
  falha: 'FalhaAoVincularServicosState',
  semConexao: 'VincularServicoSemConexaoState',
} as const;

type Executando = Execucao<VincularServicoState>;

interface Colaboradores {
  readonly planos: PlanoRepository;
  readonly pedidos: PedidoRepository;
  readonly connectivity: ConnectivityService;
  readonly idUsuario: number;
}

/** Gives travel orders to a plan, one after the other. What a plan has taken stays there, whatever comes after it. */
export class VincularServicoBloc extends Bloc<VincularServicoEvent, VincularServicoState> {
  /** Links that the back-end may have made, though no answer said so. */
  readonly #incertos = new Set<string>();

  constructor(
    private readonly com: Colaboradores,
    servicos: readonly ServicoDoPlano[],
  ) {
    super({ caso: 'CarregandoPlanosParaVincularState', servicos, planos: [] });
    this.tratar({
      CarregarPlanosParaVincularEvent: [this.carregar, reiniciavel],
      EscolherOutroPlanoEvent: (_, execucao) => this.mudar(execucao, 'PlanosParaVincularCarregadosState'),
      VincularServicosAoPlanoEvent: [this.vincular, descartavel],
    });
  }

  private async carregar(_: unknown, execucao: Executando): Promise<void> {
    const { planos, connectivity, idUsuario } = this.com;
    await this.agir(execucao, connectivity, CONSULTA, async () => ({
      planos: await planos.consultarPlanosVinculares(idUsuario, this.state.servicos),
    }));
  }

  private async vincular({ idPlano }: { readonly idPlano: number }, execucao: Executando): Promise<void> {
    const { planos, connectivity } = this.com;
    const { servicos } = this.state;
    let faltam = servicos;
    let mensagem: string | undefined;
    const vincularTodos = async () => {
      for (const servico of servicos) {
        try {
          await this.vincularUm(idPlano, servico);
        } catch (erro) {
          mensagem = mensagemDeFalhaAoVincular(erro);
          throw erro;
        }
        faltam = faltam.filter((outro) => outro !== servico);
      }
      return {};
    };
    await this.agir(execucao, connectivity, VINCULO, vincularTodos, {
      inicio: { idPlano, mensagem },
      fim: () => ({ servicos: faltam, mensagem }),
    });
    if (faltam === servicos) return;
    // The plan foresees more now. Nobody waits for that: people may want to go on with the rest.
    planos
      .sincronizarPlanoPorId(idPlano)
      .then(() => planos.publicarPlanos())
      .catch(execucao.relatar);
  }

  private async vincularUm(idPlano: number, servico: ServicoDoPlano): Promise<void> {
    const { planos, pedidos } = this.com;
    const vinculo = `${servico.tipo} ${servico.id} ${idPlano}`;
    try {
      await planos.vincularServicoAoPlano(idPlano, servico);
    } catch (erro) {
      const origem = origemDaFalha(erro);
      const recusado = origem instanceof VinculoRecusadoException;
      const jaEstava = recusado && origem.motivo === 'ServicoJaExistente' && this.#incertos.has(vinculo);
      if (!recusado && !(origem instanceof HttpStatusException && origem.status < 500)) {
        this.#incertos.add(vinculo);
      }
      if (!jaEstava) throw erro;
    }
    await pedidos.vincularPedidoAPlano(servico.id, idPlano);
  }
}

export const criarVincularServicoBloc = (
  ler: Ler,
  servicos: readonly ServicoDoPlano[],
): VincularServicoBloc =>
  new VincularServicoBloc(
    {
      planos: ler(PlanoRepository),
      pedidos: ler(PedidoRepository),
      connectivity: ler(ConnectivityService),
      idUsuario: idDoUsuario(ler),
    },
    servicos,
  );
