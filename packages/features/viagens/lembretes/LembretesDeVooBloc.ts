import { aosPoucos, umMomento } from '#/base/aosPoucos';
import { agrupavel, Bloc, type Execucao } from '#/base/Bloc';
import { DataHora } from '#/base/DataHora';
import { doLogin } from '#/base/Escopo';
import { iguais } from '#/base/igualdade';
import { UsuarioBloc, type UsuarioState } from '#/features/autenticacao/usuario/UsuarioBloc';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import {
  primeiraParte,
  servicoDoPedidoPorId,
  servicosDoPedido,
} from '#/features/viagens/dados/regrasDoPedido';
import { parametroLicenciadoAtivo } from '#/models/licenciado';
import type { Pedido } from '#/models/pedidos';
import { lerSegmentoDaNotificacao, ServicoAereo, type ServicoDoPedido } from '#/models/segmentos';
import { notificacoesLocais } from '#/platform/notificacoesLocais';
import type { CliqueEmNotificacao, NotificacoesLocais } from '#/platform/notificacoesLocais.tipos';
import { ehLembreteDeVoo, IR_PARA_AEROPORTO, type LembreteDoVoo, lembreteDoVoo } from './lembreteDoVoo';

type LembretesDeVooEvent =
  | { readonly caso: 'PlanejarLembretesEvent' | 'RefazerLembretesEvent' }
  | { readonly caso: 'LembreteTocadoEvent'; readonly toque: CliqueEmNotificacao };

interface LembretesDeVooState {
  readonly caso: 'LembretesInicial' | 'LembretesPlanejados' | 'LembreteAberto';
  /** The reminders, by the ids of their notifications; missing until they are planned for the first time. */
  readonly lembretes?: ReadonlyMap<number, LembreteDoVoo>;
  readonly aberto?: VooDoLembrete;
}

interface VooDoLembrete {
  readonly pedido: Pedido;
  readonly servico: ServicoDoPedido | undefined;
  readonly irParaAeroporto: boolean;
  /** Counts the taps, so that the same trip can be opened again. */
  readonly vez: number;
}

/** Reminds people when to leave home for their flights, and plans anew when their trips change. */
export class LembretesDeVooBloc extends Bloc<LembretesDeVooEvent, LembretesDeVooState> {
  /** Whether the next planning sets all reminders anew, as after a start of the app. */
  #refazer = false;

  static readonly receita = doLogin(
    (ler) => new LembretesDeVooBloc(ler(PedidoRepository), ler(UsuarioBloc), notificacoesLocais),
  );

  constructor(
    private readonly pedidos: PedidoRepository,
    private readonly usuario: Pick<UsuarioBloc, 'state' | 'ouvir'>,
    private readonly notificacoes: NotificacoesLocais,
  ) {
    super({ caso: 'LembretesInicial' });
    this.tratar({
      PlanejarLembretesEvent: [this.planejar, agrupavel],
      RefazerLembretesEvent: this.refazer,
      LembreteTocadoEvent: this.abrir,
    });
    const planejar = () => this.enviar({ caso: 'PlanejarLembretesEvent' });
    this.aoFechar(pedidos.pedidosStream.ouvir(planejar));
    this.aoFechar(usuario.ouvir((novo, anterior) => cidadeDe(novo) !== cidadeDe(anterior) && planejar()));
    this.aoFechar(notificacoes.ouvirToques((toque) => this.enviar({ caso: 'LembreteTocadoEvent', toque })));
    // After a logout, the next user of this phone must not get these reminders.
    this.aoFechar(() => void this.cancelarExceto(new Map()));
  }

  private async planejar(_: unknown, execucao: Execucao<LembretesDeVooState>): Promise<void> {
    await umMomento();
    const agora = DataHora.agora();
    const lembretes = new Map(
      (await this.voosDeCasa()).flatMap((voo) => {
        const lembrete = lembreteDoVoo(voo, agora);
        return lembrete ? [[lembrete.notificacao.id, lembrete]] : [];
      }),
    );
    if (execucao.sinal.aborted) return;
    const pendentes = await this.cancelarExceto(lembretes);
    const anteriores = this.#refazer ? undefined : this.state.lembretes;
    this.#refazer = false;
    for (const lembrete of lembretes.values()) {
      if (!jaFoiDado(lembrete, anteriores, pendentes)) {
        await this.notificacoes.agendarNotificacaoLocal(lembrete.notificacao, lembrete.quando);
      }
    }
    this.mudar(execucao, 'LembretesPlanejados', { lembretes });
  }

  /** Call it when people have allowed something: what was planned before may come an hour late, or not at all. */
  private refazer(): void {
    this.#refazer = true;
    this.enviar({ caso: 'PlanejarLembretesEvent' });
  }

  /** Cancels all reminders but these. Gives the ids of all that were waiting. */
  private async cancelarExceto(ficam: ReadonlyMap<number, unknown>): Promise<ReadonlySet<number>> {
    const pendentes = (await this.notificacoes.pendentes()).filter(ehLembreteDeVoo).map(({ id }) => id);
    for (const id of pendentes) if (!ficam.has(id)) await this.notificacoes.cancelarNotificacao(id);
    return new Set(pendentes);
  }

  /** The flights from the city where the user lives. */
  private async voosDeCasa(): Promise<readonly ServicoAereo[]> {
    const cidade = cidadeDe(this.usuario.state);
    if (!cidade || !parametroLicenciadoAtivo(this.usuario.state.licenciado, 'UsaCalculoDeTrajeto')) return [];
    const voos: ServicoAereo[] = [];
    const respirar = aosPoucos();
    for (const pedido of await this.pedidos.consultarTodos()) {
      await respirar();
      voos.push(...servicosDoPedido(pedido).filter((servico) => servico instanceof ServicoAereo));
    }
    return voos.filter(
      ({ estaAtivo, calculoDeTrajeto, origem }) =>
        estaAtivo && calculoDeTrajeto?.segmentoViagemIda !== false && primeiraParte(origem) === cidade,
    );
  }

  private async abrir(
    { toque }: { readonly toque: CliqueEmNotificacao },
    execucao: Execucao<LembretesDeVooState>,
  ): Promise<void> {
    const { id } = lerSegmentoDaNotificacao(JSON.parse(toque.payload).objeto);
    const pedido = (await this.pedidos.consultarTodos()).find((cada) => servicoDoPedidoPorId(cada, id));
    if (!pedido) return;
    this.mudar(execucao, 'LembreteAberto', {
      aberto: {
        pedido,
        servico: servicoDoPedidoPorId(pedido, id),
        irParaAeroporto: toque.actionId === IR_PARA_AEROPORTO,
        vez: (this.state.aberto?.vez ?? 0) + 1,
      },
    });
  }
}

const cidadeDe = ({ usuario }: UsuarioState): string | undefined => usuario?.enderecoResidencia?.cidade;

/** Whether this reminder is planned already, or was shown. `anteriores` is missing after a start of the app. */
function jaFoiDado(
  lembrete: LembreteDoVoo,
  anteriores: LembretesDeVooState['lembretes'],
  pendentes: ReadonlySet<number>,
): boolean {
  const { id } = lembrete.notificacao;
  const anterior = anteriores?.get(id);
  if (!lembrete.atrasado) return iguais(lembrete, anterior);
  // After a start of the app, a reminder that isn't waiting any more has been shown at its time.
  return anteriores ? lembrete.saida.igualA(anterior?.saida) : !pendentes.has(id);
}
