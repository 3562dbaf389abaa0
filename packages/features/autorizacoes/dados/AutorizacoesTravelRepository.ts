import { doLogin } from '#/base/Escopo';
import { comFalhasDe, GeneralException, type NomesDasFalhas } from '#/base/falhas';
import { enviarOuConferir } from '#/core/http/enviarOuConferir';
import type { FonteDaLista } from '#/core/paginacao/ListaBloc';
import { ListaPaginada } from '#/core/paginacao/ListaPaginada';
import { PaginaStore, PedidoPendenteParaAutorizacaoStore } from '#/core/store/caixas';
import type { Pedido } from '#/models/pedidos';
import { AutorizarPedidoWhatsAppDataSource } from './AutorizarPedidoWhatsAppDataSource';
import type { FonteDeAutorizacoes } from './FonteDeAutorizacoes';
import { PedidosPendentesParaAutorizacaoDataSource } from './PedidosPendentesParaAutorizacaoDataSource';

/** The travel orders that wait for this person's approval. */
export class AutorizacoesTravelRepository implements FonteDaLista<Pedido>, FonteDeAutorizacoes<void> {
  readonly falhas: NomesDasFalhas = {
    pacote: 'servicos',
    texto: 'Erro no tratamento de erros em Autorizacoes Travel Repository',
  };
  readonly #lista: ListaPaginada<Pedido>;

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
    this.#lista = new ListaPaginada(store, paginas, {
      nome: 'pedidosPendentesParaAutorizacao',
      ordem: osUltimosPrimeiro,
    });
  }

  get publicacoes() {
    return this.#lista.publicacoes;
  }

  consultar() {
    return comFalhasDe(this, '_fetchAll', () => this.#lista.consultar());
  }

  sincronizar(idUsuario: number): Promise<void> {
    return comFalhasDe(this, 'sincronizar', () =>
      this.#lista.sincronizar((pagina) => this.pedidos.consultarPendentesParaAutorizacao(idUsuario, pagina)),
    );
  }

  carregarMais(idUsuario: number): Promise<void> {
    return comFalhasDe(this, 'carregarMais', () =>
      this.#lista.carregarMais((pagina) => this.pedidos.consultarPendentesParaAutorizacao(idUsuario, pagina)),
    );
  }

  autorizar(id: number, idUsuario: number): Promise<void> {
    return comFalhasDe(this, 'autorizar pedido por tokenDeAutorizacao', async () => {
      const pedido = (await this.#lista.consultarPorId(id)) ?? (await this.pedidos.buscarPedidoPorId(id));
      const token = tokenDe(pedido, idUsuario);
      await enviarOuConferir(
        () => this.autorizacoes.autorizarPedidoWhatsApp(token),
        async () => estaAutorizado(await this.pedidos.buscarPedidoPorId(id)),
      );
    });
  }

  /** At once, so that nobody approves it again. One that needs another approval comes back. */
  async retirar(id: number): Promise<void> {
    await this.#lista.excluir(id);
    await this.#lista.publicar();
    const pedido = await this.pedidos.buscarPedidoPorId(id).catch(() => undefined);
    if (!pedido || estaAutorizado(pedido)) return;
    await this.#lista.guardar(pedido);
    await this.#lista.publicar();
  }
}

const estaAutorizado = ({ statusAutorizacao }: Pedido): boolean =>
  ['autorizado', 'emitido'].includes(statusAutorizacao?.toLowerCase() ?? '');

function tokenDe({ id, autorizacoes }: Pedido, idUsuario: number): string {
  const sua = autorizacoes.find(
    ({ idAutorizador, tokenDeAutorizacao }) => idAutorizador === idUsuario && tokenDeAutorizacao,
  );
  if (!sua?.tokenDeAutorizacao) throw new GeneralException(`Pedido ${id} sem token de autorização`);
  return sua.tokenDeAutorizacao;
}

/** By the day on which the trip begins; those without a booking come last. */
function osUltimosPrimeiro(a: Pedido, b: Pedido): number {
  const [inicioDeA, inicioDeB] = [a, b].map(({ reservaEscolhida }) => reservaEscolhida?.itens[0]?.dataInicio);
  if (inicioDeA && inicioDeB) return inicioDeB.comparar(inicioDeA) || b.id - a.id;
  return Number(inicioDeB !== undefined) - Number(inicioDeA !== undefined) || b.id - a.id;
}
