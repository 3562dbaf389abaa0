import { umMomento } from '#/base/aosPoucos';
import { DataHora } from '#/base/DataHora';
import { Emissor } from '#/base/Emissor';
import { doLogin } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import {
  comFalhasDe,
  foiRecusado,
  GeneralException,
  type NomesDasFalhas,
  SemSessaoException,
} from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { Rascunhos } from '#/core/formularios/Rascunhos';
import type { ListaPublicada } from '#/core/paginacao/ListaPaginada';
import { ConversasParticipantesStore, ConversasStore, PedidoStore } from '#/core/store/caixas';
import { Conversa, MensagemDaConversa, type ParticipanteDaConversa } from '#/models/conversas';
import type { Pedido } from '#/models/pedidos';
import { ConversaApi } from './ConversaApi';
import { Escritos } from './Escritos';
import { htmlDoTexto } from './textoDoHtml';

const UMA_TELA = 8;

/**
 * The conversations about travel orders, which have their numbers. The device keeps each as a whole, and apart from
 * that what the list shows of it. Only what the back-end has confirmed is kept.
 */
export class ConversaRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'chat',
    texto: 'Erro no tratamento de erros em conversa Repository',
  };
  /** The list, whenever something in it has changed. */
  readonly publicacoes = new Emissor<ListaPublicada<Conversa>>();
  /** A whole conversation that has changed. */
  readonly conversasStream = new Emissor<Conversa>();
  readonly #escritos = new Map<string, Escritos>();
  /** Each change finds what the one before it has left. */
  readonly #escrita = new Fila();
  #sincronizada = false;
  #encerrado = false;

  static readonly receita = doLogin(
    (ler) =>
      new ConversaRepository(
        ler(ConversaApi),
        ler(ConversasStore),
        ler(ConversasParticipantesStore),
        ler(PedidoStore),
        ler(Rascunhos),
        ler(ConnectivityService),
      ),
  );

  constructor(
    private readonly api: ConversaApi,
    private readonly inteiras: ConversasStore,
    private readonly resumos: ConversasParticipantesStore,
    private readonly pedidos: PedidoStore,
    private readonly rascunhos: Rascunhos,
    private readonly conexao: Pick<ConnectivityService, 'isConnected'>,
  ) {}

  /** With the last message of each; where people wrote last comes first. */
  consultar(): Promise<ListaPublicada<Conversa>> {
    return comFalhasDe(this, 'consultar participantes', async () => {
      const itens = (await this.resumos.fetchAll()).sort(ordenarConversas);
      // It comes as a whole. As long as there is nothing, only the back-end knows whether there is something.
      return { itens, ehPaginaFinal: this.#sincronizada || itens.length > 0 };
    });
  }

  /** Fetches the list, and what the device lacks of the conversations in it. */
  sincronizar(): Promise<void> {
    return comFalhasDe(this, 'sincronizar conversas', async () => {
      const recebidas = await this.api.consultarConversas();
      await this.#escrita.naVez(async () => {
        const guardadas = new Map((await this.resumos.fetchAll()).map((resumo) => [resumo.id, resumo]));
        await this.resumos.add(
          recebidas.map((recebida) => {
            const guardada = guardadas.get(recebida.id);
            return resumir(mesclarConversa(recebida, guardada), guardada);
          }),
        );
      });
      this.#sincronizada = true;
      this.publicacoes.emitir(await this.consultar());
      await this.#sincronizarConversasCompletas(recebidas);
    });
  }

  /** As the device knows it; a new one when it knows only the travel order. */
  consultarConversaLocal(id: string): Promise<Conversa | undefined> {
    return comFalhasDe(this, 'consultar conversa', async () => {
      // One that has yet to be fetched has at least the message that the list shows.
      const guardada = (await this.inteiras.fetchByKey(id)) ?? (await this.resumos.fetchByKey(id));
      const pedido = guardada ? undefined : await this.pedidos.fetchByKey(Number(id));
      return pedido ? conversaDoPedido(pedido) : guardada;
    });
  }

  /** What people write there. */
  escritos(id: string): Escritos {
    const escritos = this.#escritos.get(id) ?? new Escritos(id, this.rascunhos);
    this.#escritos.set(id, escritos);
    return escritos;
  }

  /** Reads what people may open next: a long conversation takes a moment. Whoever opens it hears of a failure. */
  async lerAntes(conversas: readonly Conversa[]): Promise<void> {
    for (const { id } of conversas.slice(0, UMA_TELA)) {
      await umMomento();
      await this.inteiras.fetchByKey(id).catch(() => undefined);
    }
  }

  sincronizarConversa(id: string): Promise<void> {
    return comFalhasDe(this, 'sincronizar conversa', async () => {
      const escritos = this.escritos(id);
      await escritos.prontos;
      const semResposta = escritos.enviadas.filter(({ falha }) => falha === 'talvez');
      await this.#receber(await this.api.consultarConversa(id));
      // What isn't there after its failure hasn't arrived.
      if (semResposta.length > 0) {
        escritos.marcarFalha(
          semResposta.map(({ mensagem }) => mensagem),
          'certa',
        );
      }
    });
  }

  /**
   * Ends once it is there, or isn't for sure. It stands among `escritos` until then, wherever people are. `depoisDe` is
   * the last message that they saw.
   */
  async enviarMensagem(
    texto: string,
    id: string,
    quem: ParticipanteDaConversa,
    depoisDe = -1,
  ): Promise<void> {
    const escritos = this.escritos(id);
    const mensagem = new MensagemDaConversa({
      idConversa: id,
      mensagem: htmlDoTexto(texto),
      remetente: quem.nome,
      idUsuario: quem.id,
    });
    escritos.juntar({ mensagem, depoisDe });
    let saiu = false;
    const enviar = async () => {
      // The next person must not say what still waited for its turn.
      if (this.#encerrado) throw new SemSessaoException();
      saiu = await this.conexao.isConnected();
      if (!saiu) throw new GeneralException('Sem internet');
      return this.api.enviarMensagem(mensagem.mensagem, id, quem);
    };
    try {
      await comFalhasDe(this, 'enviar mensagem', async () =>
        this.#receber(await escritos.envio.naVez(enviar)),
      );
      escritos.retirar(mensagem);
    } catch (erro) {
      const talvez = saiu && !foiRecusado(erro);
      escritos.marcarFalha([mensagem], talvez ? 'talvez' : 'certa');
      if (talvez) await this.sincronizarConversa(id).catch(() => undefined);
      // Perhaps only the answer got lost.
      if (!escritos.chegaram.has(mensagem)) throw erro;
    }
  }

  /** The login is over. */
  fechar(): void {
    this.#encerrado = true;
  }

  /** Adds what somebody else wrote, unless it is there already. */
  receberMensagem(mensagem: MensagemDaConversa): Promise<void> {
    return comFalhasDe(this, 'salvar mensagem', () =>
      this.#escrita.naVez(async () => {
        const { idConversa: id, tipoConversa } = mensagem;
        const inteira = await this.inteiras.fetchByKey(id);
        const conversa =
          inteira ??
          (await this.resumos.fetchByKey(id)) ??
          new Conversa({ id, tipoConversa, mensagens: [], destino: '' });
        if (mensagem.id !== 0 && conversa.mensagens.some((outra) => outra.id === mensagem.id)) return;
        const nova = comMensagem(conversa, corrigirDataDaMensagem(mensagem));
        await this.#guardar(inteira ? nova : nova.copyWith({ incompleta: true }));
        if (!inteira) void this.sincronizarConversa(id).catch(() => undefined);
      }),
    );
  }

  /** People have seen all of it. How far they read stands in the summary: the messages needn't be written again. */
  marcarLeitura(id: string): Promise<void> {
    return comFalhasDe(this, 'marca leitura', () =>
      this.#escrita.naVez(async () => {
        const resumo = await this.resumos.fetchByKey(id);
        if (!resumo?.quantidadeDeMensagensNaoLidas) return;
        // By the clock that dates messages: people travel, and their device shows another time.
        const ultimaLeitura = resumo.ultimaMensagem?.data.mais({ segundos: 0.001 }) ?? DataHora.agora();
        await this.resumos.put(resumo.copyWith({ ultimaLeitura, _quantidadeDeMensagensNaoLidas: 0 }));
        this.publicacoes.emitir(await this.consultar());
      }),
    );
  }

  /** So that people can read them without a network. One that fails is in no other's way. */
  async #sincronizarConversasCompletas(recebidas: readonly Conversa[]): Promise<void> {
    const falhas: unknown[] = [];
    for (const { id, ultimaMensagem } of recebidas) {
      const guardada = await this.inteiras.fetchByKey(id);
      const temTodas = guardada && !guardada.incompleta;
      if (temTodas && guardada.ultimaMensagem?.id === ultimaMensagem?.id) continue;
      await this.sincronizarConversa(id).catch((erro) => falhas.push(erro));
    }
    if (falhas.length > 0) throw falhas[0];
  }

  #receber(recebida: Conversa): Promise<void> {
    return this.#escrita.naVez(async () =>
      this.#guardar(mesclarConversa(recebida, await this.inteiras.fetchByKey(recebida.id))),
    );
  }

  async #guardar(conversa: Conversa): Promise<void> {
    // What the back-end has taken is there for people, even if the device has no room for it.
    this.escritos(conversa.id).conferir(conversa);
    this.conversasStream.emitir(conversa);
    await this.inteiras.put(conversa);
    await this.resumos.put(resumir(conversa, await this.resumos.fetchByKey(conversa.id)));
    this.publicacoes.emitir(await this.consultar());
  }
}

/** A new one is where people are about to write. */
function ordenarConversas({ ultimaMensagem: a }: Conversa, { ultimaMensagem: b }: Conversa): number {
  if (!a || !b) return Number(Boolean(a)) - Number(Boolean(b));
  return b.data.comparar(a.data);
}

/** The last message, and whether people have read it all. */
function resumir(conversa: Conversa, anterior: Conversa | undefined): Conversa {
  const lida = anterior
    ? conversa.copyWith({ ultimaLeitura: anterior.ultimaLeitura, _quantidadeDeMensagensNaoLidas: 0 })
    : conversa;
  return lida.copyWith({
    mensagens: conversa.mensagens.slice(-1),
    _quantidadeDeMensagensNaoLidas: lida.quantidadeDeMensagensNaoLidas,
  });
}

/** What the back-end says, and what has come since it answered. */
function mesclarConversa(recebida: Conversa, guardada: Conversa | undefined): Conversa {
  const { mensagens, ultimaMensagem: ultima } = recebida;
  const conhecidas = new Set(mensagens.map(({ id }) => id));
  const chegaramDepois = (guardada?.mensagens ?? []).filter(
    ({ id, data }) => id !== 0 && !conhecidas.has(id) && (!ultima || data.comparar(ultima.data) > 0),
  );
  return chegaramDepois.length > 0
    ? recebida.copyWith({ mensagens: [...mensagens, ...chegaramDepois] })
    : recebida;
}

const conversaDoPedido = ({ id, tipoDeServico, itensSolicitados }: Pedido): Conversa =>
  new Conversa({
    id: String(id),
    tipoConversa: tipoDeServico,
    mensagens: [],
    destino: itensSolicitados[0]?.destino ?? '',
  });

/** In its place: what came while the app was closed is told in any order. */
function comMensagem(conversa: Conversa, nova: MensagemDaConversa): Conversa {
  const { mensagens } = conversa;
  const lugar = mensagens.findLastIndex(({ data }) => data.comparar(nova.data) <= 0) + 1;
  return conversa.copyWith({ mensagens: [...mensagens.slice(0, lugar), nova, ...mensagens.slice(lugar)] });
}

/** Some come without a date, which makes them 2000 years old. */
const corrigirDataDaMensagem = (mensagem: MensagemDaConversa): MensagemDaConversa =>
  mensagem.data.comparar(DataHora.agora().mais({ dias: -70_000 })) > 0
    ? mensagem
    : mensagem.copyWith({ data: DataHora.agora() });
