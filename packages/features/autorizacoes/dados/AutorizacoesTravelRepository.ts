import { doLogin } from '#/base/Escopo';
import { comFalhasDe, GeneralException, type NomesDasFalhas, naoExisteMais } from '#/base/falhas';
import { EnviosSemResposta } from '#/core/http/enviarOuConferir';
import type { FonteDaLista } from '#/core/paginacao/ListaBloc';
import { ListaPaginada } from '#/core/paginacao/ListaPaginada';
import { PaginaStore, PedidoPendenteParaAutorizacaoStore } from '#/core/store/caixas';
import type { Pedido } from '#/models/pedidos';
import { AutorizarPedidoWhatsAppDataSource } from './AutorizarPedidoWhatsAppDataSource';
import {
  comoDecidido,
  type FonteDeAutorizacoes,
  mesmoValor,
  NaoEsperaMaisException,
  ValorMudouException,
} from './FonteDeAutorizacoes';
import { PedidosPendentesParaAutorizacaoDataSource } from './PedidosPendentesParaAutorizacaoDataSource';

/** Nobody's approval waits longer than this to hear whether its order has changed. */
const MAIOR_ESPERA = 5000;

/** The travel orders that wait for this person's approval. */
export class AutorizacoesTravelRepository implements FonteDaLista<Pedido>, FonteDeAutorizacoes<Pedido, void> {
  readonly falhas: NomesDasFalhas = {
    pacote: 'servicos',
    texto: 'Erro no tratamento de erros em Autorizacoes Travel Repository',
  };
  readonly #lista: ListaPaginada<Pedido>;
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

  autorizar(visto: Pedido, idUsuario: number): Promise<void> {
    return comFalhasDe(this, 'autorizar pedido por tokenDeAutorizacao', async () => {
      const { id } = visto;
      const atual = await this.atualizado(visto);
      if (estaAutorizado(atual) || foiCancelado(atual, visto)) throw new NaoEsperaMaisException();
      if (!temValorVisto(atual, visto)) throw new ValorMudouException(atual);
      const token = tokenDoAutorizador(atual, idUsuario);
      const enviar = () => this.autorizacoes.autorizarPedidoWhatsApp(token);
      const foiAutorizado = async () => estaAutorizado(await this.pedidos.buscarPedidoPorId(id));
      await comoDecidido(
        () => this.#semResposta.enviarOuConferir(String(id), enviar, foiAutorizado),
        foiAutorizado,
      );
    });
  }

  /** As it is by now. No approval fails because the order can't be had again, or comes without its tokens. */
  private async atualizado(visto: Pedido): Promise<Pedido> {
    const atual = await this.pedidos.buscarPedidoPorId(visto.id, MAIOR_ESPERA).catch((erro) => {
      if (naoExisteMais(erro)) throw new NaoEsperaMaisException();
      return visto;
    });
    return atual.autorizacoes.length > 0 ? atual : atual.copyWith({ autorizacoes: visto.autorizacoes });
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

const foiCancelado = (atual: Pedido, visto: Pedido): boolean =>
  atual.status === 'Cancelado' && visto.status !== atual.status;

/** Of an order that comes without its booking, nothing is known to have changed. */
function temValorVisto({ reservaEscolhida: atual }: Pedido, { reservaEscolhida: vista }: Pedido): boolean {
  if (!atual) return true;
  const valorDe = ({ moedaTarifa, total }: typeof atual) => ({ moeda: moedaTarifa, total });
  return vista !== undefined && mesmoValor(valorDe(atual), valorDe(vista));
}

function tokenDoAutorizador({ id, autorizacoes }: Pedido, idUsuario: number): string {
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
