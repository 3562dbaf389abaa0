import { Bloc, descartavel, type Execucao, reiniciavel } from '#/base/Bloc';
import type { Ler } from '#/base/Escopo';
import { foiRecusado, origemDaFalha } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { idDoUsuario } from '#/features/autenticacao/usuario/idDoUsuario';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { VinculoRecusadoException } from '#/features/planos/dados/recusaDoVinculo';
import { CorridasDeTaxiRepository } from '#/features/viagens/dados/CorridasDeTaxiRepository';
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
  /** The plan would refuse it again. */
  readonly recusa?: VinculoRecusadoException['motivo'] | 'Outra' | undefined;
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
  readonly corridas: CorridasDeTaxiRepository;
  readonly connectivity: ConnectivityService;
  readonly idUsuario: number;
}

/** Gives travel orders or rides to a plan, one after the other. What a plan has taken stays there, whatever comes after it. */
export class VincularServicoBloc extends Bloc<VincularServicoEvent, VincularServicoState> {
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
    const vincularTodos = async () => {
      for (const servico of servicos) {
        await this.vincularUm(idPlano, servico, execucao);
        faltam = faltam.filter((outro) => outro !== servico);
      }
      return {};
    };
    await this.agir(execucao, connectivity, VINCULO, vincularTodos, {
      inicio: { idPlano, mensagem: undefined, recusa: undefined },
      fim: () => ({ servicos: faltam }),
      aoFalhar: (erro) => ({ mensagem: mensagemDeFalhaAoVincular(erro), recusa: recusaDe(erro) }),
    });
    if (faltam === servicos) return;
    // The plan foresees more now. Nobody waits for that: people may want to go on with the rest.
    planos
      .sincronizarPlanoPorId(idPlano)
      .then(() => planos.publicarPlanos())
      .catch(execucao.relatar);
  }

  private async vincularUm(idPlano: number, servico: ServicoDoPlano, { relatar }: Executando): Promise<void> {
    const { planos, pedidos, corridas } = this.com;
    const { id, ehCorrida } = servico;
    try {
      await planos.vincularServicoAoPlano(idPlano, servico);
    } catch (erro) {
      // The answer to an earlier attempt may have got lost: the order or the ride itself knows whether this plan has it.
      if (recusaDe(erro) !== 'ServicoJaExistente' || (await this.planoDe(servico)) !== idPlano) throw erro;
    }
    // It is linked, whatever the device makes of it.
    const noAparelho = ehCorrida
      ? corridas.vincularCorridaAPlano(id, idPlano)
      : pedidos.vincularPedidoAPlano(id, idPlano);
    await noAparelho.catch(relatar);
  }

  private async planoDe({ id, ehCorrida }: ServicoDoPlano): Promise<number | undefined> {
    const { pedidos, corridas } = this.com;
    if (ehCorrida) return (await corridas.sincronizarCorridasPorIds([id]))[0]?.idPlano;
    await pedidos.recarregarPedido(id);
    return (await pedidos.consultarPedidoPorId(id)).idPlano;
  }
}

function recusaDe(erro: unknown): VincularServicoState['recusa'] {
  const origem = origemDaFalha(erro);
  if (origem instanceof VinculoRecusadoException) return origem.motivo;
  return foiRecusado(erro) ? 'Outra' : undefined;
}

export const criarVincularServicoBloc = (
  ler: Ler,
  servicos: readonly ServicoDoPlano[],
): VincularServicoBloc =>
  new VincularServicoBloc(
    {
      planos: ler(PlanoRepository),
      pedidos: ler(PedidoRepository),
      corridas: ler(CorridasDeTaxiRepository),
      connectivity: ler(ConnectivityService),
      idUsuario: idDoUsuario(ler),
    },
    servicos,
  );
