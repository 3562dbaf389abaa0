/*
 * Keeps the list of travel orders that wait for a user, and approves one with the token that the
 * order holds for that user. An approval fetches the order anew, checks that it still waits, can
 * be read in full and looks as it did, and only then sends the token. After a success, `retirar`
 * takes the order out of the stored list and puts it back if the user still has a token on it.
 */
import { doLogin } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas, seExistir } from '#/base/falhas';
import { conferirAntes, EnviosSemResposta, MudouException, semResposta } from '#/core/http/decidirSobre';
import { ListaRepository } from '#/core/paginacao/ListaRepository';
import { PaginaStore, PedidoPendenteParaAutorizacaoStore } from '#/core/store/caixas';
import type { Pedido } from '#/models/pedidos';
import { AutorizarPedidoWhatsAppDataSource } from './AutorizarPedidoWhatsAppDataSource';
import {
  enviarAutorizacao,
  type FonteDeAutorizacoes,
  faltaAlgo,
  IlegivelException,
  NaoEsperaMaisException,
} from './FonteDeAutorizacoes';
import { PedidosPendentesParaAutorizacaoDataSource } from './PedidosPendentesParaAutorizacaoDataSource';

/** The travel orders that wait for the user's approval. */
export class AutorizacoesTravelRepository
  extends ListaRepository<Pedido>
  implements FonteDeAutorizacoes<Pedido, void>
{
  override readonly falhas: NomesDasFalhas = {
    pacote: 'servicos',
    texto: 'Erro no tratamento de erros em Autorizacoes Travel Repository',
  };
  readonly #semResposta = new EnviosSemResposta();

  static readonly receita = doLogin(
    (ler) =>
      new AutorizacoesTravelRepository(
        ler(PedidosPendentesParaAutorizacaoDataSource),
        ler(AutorizarPedidoWhatsAppDataSource),
        ler(PedidoPendenteParaAutorizacaoStore),
        ler(PaginaStore),
      ),
  );

  constructor(
    private readonly pedidos: PedidosPendentesParaAutorizacaoDataSource,
    private readonly autorizacoes: AutorizarPedidoWhatsAppDataSource,
    store: PedidoPendenteParaAutorizacaoStore,
    paginas: PaginaStore,
  ) {
    super(store, paginas, {
      nome: 'pedidosPendentesParaAutorizacao',
      ordem: osUltimosPrimeiro,
    });
  }

  protected override consultarPagina(idUsuario: number, pagina: number): Promise<readonly Pedido[]> {
    return this.pedidos.consultarPendentesParaAutorizacao(idUsuario, pagina);
  }

  autorizar(visto: Pedido, idUsuario: number, estaComoVisto: (atual: Pedido) => boolean): Promise<void> {
    const { id } = visto;
    const autorizar = async () => {
      const atual = await conferirAntes(() => seExistir(this.pedidos.buscarPedidoPorId(id)));
      if (!atual || estaAutorizado(atual) || foiCancelado(atual, visto)) throw new NaoEsperaMaisException();
      const { passageiros, reservaEscolhida: { itens = [], politicas = [] } = {} } = atual;
      // An unreadable part is absent from these lists, so the comparison of what people see can't
      // reveal it. This check therefore comes first, and stops the approval even if all visible
      // lines match.
      if (faltaAlgo(passageiros, itens, politicas)) throw new IlegivelException();
      if (!estaComoVisto(atual)) throw new MudouException(atual);
      // The back-end sometimes sends the order without its approvers.
      const token = tokenDoAutorizador(atual.autorizacoes.length > 0 ? atual : visto, idUsuario);
      if (!token) throw new NaoEsperaMaisException();
      const enviar = () => this.autorizacoes.autorizarPedidoWhatsApp(token);
      // True as soon as this user isn't awaited any more, even if the order has moved on to
      // another approver and isn't fully approved.
      const foiAutorizado = async () => !esperaPor(await this.pedidos.buscarPedidoPorId(id), idUsuario);
      await enviarAutorizacao(enviar, foiAutorizado);
    };
    return comFalhasDe(this, 'autorizar pedido por tokenDeAutorizacao', () =>
      this.#semResposta.durante(`${id}`, autorizar),
    );
  }

  /**
   * Removes an approved order from the list at once, so that nobody approves it again. If it needs another approval by
   * this person, it comes back.
   */
  async retirar(id: number, idUsuario: number): Promise<void> {
    await this.lista.excluir(id);
    await this.lista.publicar();
    // The approval has already succeeded here, so a failed fetch raises no error; the order just
    // stays out of the list.
    const pedido = await this.pedidos.buscarPedidoPorId(id).catch(() => undefined);
    // Unlike `esperaPor`, this takes an order without approvers as not waiting, so it stays out
    // too.
    if (!pedido || estaAutorizado(pedido) || !tokenDoAutorizador(pedido, idUsuario)) return;
    await this.lista.guardar(pedido);
    await this.lista.publicar();
  }
}

/**
 * Whether an order waits for this person. It may also wait for the approvers of a further stage. If it comes without
 * any approvers, that can't be told.
 */
function esperaPor(pedido: Pedido, idUsuario: number): boolean {
  if (estaAutorizado(pedido)) return false;
  return pedido.autorizacoes.length > 0 ? tokenDoAutorizador(pedido, idUsuario) !== undefined : semResposta();
}

/**
 * Ignores case: "Autorizado" and "EMITIDO" both count, while a missing status becomes an empty
 * text and doesn't.
 */
const estaAutorizado = ({ statusAutorizacao }: Pedido): boolean =>
  ['autorizado', 'emitido'].includes(statusAutorizacao?.toLowerCase() ?? '');

/**
 * Only a cancellation since people saw the order counts. If it was "Cancelado" then and still is,
 * this gives false and the approval goes on.
 */
const foiCancelado = (atual: Pedido, visto: Pedido): boolean =>
  atual.status === 'Cancelado' && visto.status !== atual.status;

/**
 * Skips entries of this user that have no token, so a later entry with one is still found.
 */
const tokenDoAutorizador = ({ autorizacoes }: Pedido, idUsuario: number): string | undefined =>
  autorizacoes.find(
    ({ idAutorizador, tokenDeAutorizacao }) => idAutorizador === idUsuario && tokenDeAutorizacao,
  )?.tokenDeAutorizacao;

/** Sorts orders by the first day of the trip, the latest first. Those without a booking come last. */
function osUltimosPrimeiro(a: Pedido, b: Pedido): number {
  const [inicioDeA, inicioDeB] = [a, b].map(({ reservaEscolhida }) => reservaEscolhida?.itens[0]?.dataInicio);
  // Equal dates compare as 0, so the higher id goes first: 12 before 7.
  if (inicioDeA && inicioDeB) return inicioDeB.comparar(inicioDeA) || b.id - a.id;
  // If only `a` has a date, this is 0 - 1 = -1, which puts `a` first. If neither has one, the
  // difference is 0 and the higher id decides.
  return Number(inicioDeB !== undefined) - Number(inicioDeA !== undefined) || b.id - a.id;
}
