import { Bloc, descartavel, type Execucao, reiniciavel } from '#/base/Bloc';
import type { Ler } from '#/base/Escopo';
import { motivoDoBackend, origemDaFalha } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { decidirSobre, mensagemDaDuvida } from '#/core/http/decidirSobre';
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
  /** The orders and rides that aren't linked yet. */
  readonly servicos: readonly ServicoDoPlano[];
  /** The plans that can take all of them. */
  readonly planos: readonly Plano[];
  /** The chosen plan. It stays after a failure. */
  readonly idPlano?: number | undefined;
  /** The message on the last failure. */
  readonly mensagem?: string | undefined;
  /** Whether nobody knows if the link was accepted. */
  readonly semResposta?: boolean;
  /** Why the back-end has refused the link, if it did. Trying again with the same plan would be useless. */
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
  readonly conexao: ConnectivityService;
  readonly idUsuario: number;
}

/**
 * Links travel orders or rides to a plan, one after the other. Those that were linked stay so,
 * even if a later one fails.
 */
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
    const { planos, conexao, idUsuario } = this.com;
    await this.agir(execucao, conexao, CONSULTA, async () => ({
      planos: await planos.consultarPlanosVinculares(idUsuario, this.state.servicos),
    }));
  }

  private async vincular({ idPlano }: { readonly idPlano: number }, execucao: Executando): Promise<void> {
    const { planos, conexao } = this.com;
    const { servicos } = this.state;
    let faltam = servicos;
    const vincularTodos = async () => {
      for (const servico of servicos) {
        await this.vincularUm(idPlano, servico, execucao);
        faltam = faltam.filter((outro) => outro !== servico);
      }
      return {};
    };
    await this.agir(execucao, conexao, VINCULO, vincularTodos, {
      inicio: { idPlano, mensagem: undefined, semResposta: false, recusa: undefined },
      fim: () => ({ servicos: faltam }),
      aoFalhar: (erro) => {
        const mensagem = mensagemDeFalhaAoVincular(erro);
        if (this.fechado) planos.falhasTardias.emitir({ idPlano, texto: mensagem });
        const semResposta = mensagemDaDuvida(erro) === 'sem_resposta';
        return { mensagem, semResposta, recusa: recusaDe(erro) };
      },
    });
    if (faltam === servicos) return;
    // Fetch the plan, whose items have changed. Don't wait for it: people may want to go on.
    planos
      .sincronizarPlanoPorId(idPlano)
      .then(() => planos.publicarPlanos())
      .catch(execucao.relatar);
  }

  private async vincularUm(idPlano: number, servico: ServicoDoPlano, { relatar }: Executando): Promise<void> {
    const { planos, pedidos, corridas } = this.com;
    const { id, ehCorrida } = servico;
    await decidirSobre({
      consultar: () => this.planoDe(servico),
      enviar: () => planos.vincularServicoAoPlano(idPlano, servico),
      foiFeito: (plano) => plano === idPlano,
    });
    // The link counts even if it can't be stored on the device.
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
  return motivoDoBackend(erro) ? 'Outra' : undefined;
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
      conexao: ler(ConnectivityService),
      idUsuario: idDoUsuario(ler),
    },
    servicos,
  );
