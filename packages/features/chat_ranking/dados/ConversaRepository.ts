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
import { SILENCIO } from '#/core/http/silencio';
import type { ListaPublicada } from '#/core/paginacao/ListaPaginada';
import { ConversasParticipantesStore, ConversasStore, PedidoStore } from '#/core/store/caixas';
import { Conversa, MensagemDaConversa, type ParticipanteDaConversa } from '#/models/conversas';
import type { Pedido } from '#/models/pedidos';
import { ConversaApi } from './ConversaApi';
import { Escritos } from './Escritos';
import { htmlDoTexto } from './textoDoHtml';

const UMA_TELA = 8;

/**
 * The user's conversations. Each belongs to a travel order and has its number. The device stores them twice: as a
 * whole, and as a summary for the list. Only messages that the back-end has confirmed are stored there.
 */
export class ConversaRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'chat',
    texto: 'Erro no tratamento de erros em conversa Repository',
  };
  /** Emits the list of conversations after each change. */
  readonly publicacoes = new Emissor<ListaPublicada<Conversa>>();
  /** Emits each conversation that has changed, with all its messages. */
  readonly conversasStream = new Emissor<Conversa>();
  /** Emits the number of a conversation if a message there has failed after people have left it. */
  readonly naoEnviadas = new Emissor<string>();
  readonly #escritos = new Map<string, Escritos>();
  /** Changes of the stored conversations run one after the other, each on the result of the one before. */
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

  /** The stored list. Each conversation has its latest message; the one with the newest comes first. */
  consultar(): Promise<ListaPublicada<Conversa>> {
    return comFalhasDe(this, 'consultar participantes', async () => {
      const itens = (await this.resumos.fetchAll()).sort(ordenarConversas);
      // The back-end sends the whole list at once. If nothing is stored, it may not have been asked yet.
      return { itens, ehPaginaFinal: this.#sincronizada || itens.length > 0 };
    });
  }

  /** Fetches the list, and those conversations that have new messages. */
  sincronizar(): Promise<void> {
    return comFalhasDe(this, 'sincronizar conversas', async () => {
      const recebidas = await this.api.consultarConversas();
      await this.#escrita.naVez(async () => {
        const guardadas = new Map((await this.resumos.fetchAll()).map((resumo) => [resumo.id, resumo]));
        await this.resumos.add(recebidas.map((recebida) => resumir(recebida, guardadas.get(recebida.id))));
      });
      this.#sincronizada = true;
      this.publicacoes.emitir(await this.consultar());
      await this.sincronizarConversasCompletas(recebidas);
    });
  }

  /** The stored conversation. If there is only a travel order of this number, a new conversation. */
  consultarConversaLocal(id: string): Promise<Conversa | undefined> {
    return comFalhasDe(this, 'consultar conversa', async () => {
      // If the whole conversation wasn't fetched yet, the summary has at least its latest message.
      const guardada = (await this.inteiras.fetchByKey(id)) ?? (await this.resumos.fetchByKey(id));
      const pedido = guardada ? undefined : await this.pedidos.fetchByKey(Number(id));
      return pedido ? conversaDoPedido(pedido) : guardada;
    });
  }

  /** What the user writes in this conversation. */
  escritos(id: string): Escritos {
    const escritos =
      this.#escritos.get(id) ?? new Escritos(id, this.rascunhos, () => this.naoEnviadas.emitir(id));
    this.#escritos.set(id, escritos);
    return escritos;
  }

  /**
   * Loads the first conversations of the list into the memory, since reading a long one takes a moment. Failures don't
   * matter here: opening the conversation will show them.
   */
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
      await this.receber(await this.api.consultarConversa(id));
      // Messages that got no answer and aren't in the conversation now haven't arrived.
      if (semResposta.length > 0) {
        escritos.marcarFalha(
          semResposta.map(({ mensagem }) => mensagem),
          'certa',
        );
      }
    });
  }

  /**
   * Sends a message. Resolves once it has arrived, and fails if it surely hasn't. Until then it is in `escritos`, even
   * if people leave the screen. `depoisDe` is the number of the latest message that they have seen.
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
      // The user has logged out meanwhile: don't send it in the next one's name.
      if (this.#encerrado) throw new SemSessaoException();
      saiu = await this.conexao.isConnected();
      if (!saiu) throw new GeneralException('Sem internet');
      return this.api.enviarMensagem(mensagem.mensagem, id, quem);
    };
    try {
      await comFalhasDe(this, 'enviar mensagem', async () =>
        this.receber(await escritos.envio.naVez(enviar)),
      );
      escritos.retirar(mensagem);
    } catch (erro) {
      const talvez = saiu && !foiRecusado(erro);
      escritos.marcarFalha([mensagem], talvez ? 'talvez' : 'certa');
      if (talvez) {
        // The back-end may still be storing it. If it isn't found, people write it again.
        await new Promise((passou) => setTimeout(passou, SILENCIO.repeticao));
        await this.sincronizarConversa(id).catch(() => undefined);
      }
      // The message has arrived after all; only its answer was lost.
      if (!escritos.chegaram.has(mensagem)) throw erro;
    }
  }

  /** Called when the login ends. */
  fechar(): void {
    this.#encerrado = true;
  }

  /**
   * Adds a message that was pushed to the device, unless it is there already. Others before it may not have been pushed,
   * such as the user's own from another device: so this also fetches the conversation, now or with the next list.
   */
  receberMensagem(mensagem: MensagemDaConversa): Promise<void> {
    return comFalhasDe(this, 'salvar mensagem', () =>
      this.#escrita.naVez(async () => {
        const { idConversa: id, tipoConversa } = mensagem;
        const conversa =
          (await this.inteiras.fetchByKey(id)) ??
          (await this.resumos.fetchByKey(id)) ??
          new Conversa({ id, tipoConversa, mensagens: [], destino: '' });
        if (mensagem.id !== 0 && conversa.mensagens.some((outra) => outra.id === mensagem.id)) return;
        const nova = comMensagem(conversa, corrigirDataDaMensagem(mensagem));
        await this.guardar(nova.copyWith({ incompleta: true }));
        void this.sincronizarConversa(id).catch(() => undefined);
      }),
    );
  }

  /**
   * Marks a conversation as read as far as people see it: the list may have a newer message already. Only the summary
   * says so, so the messages needn't be stored again.
   */
  marcarLeitura({ id, ultimaMensagem }: Conversa): Promise<void> {
    return comFalhasDe(this, 'marca leitura', () =>
      this.#escrita.naVez(async () => {
        const resumo = await this.resumos.fetchByKey(id);
        if (!resumo?.quantidadeDeMensagensNaoLidas) return;
        // Take the time from the latest message, not from the device, whose clock may show another time zone.
        const ultimaLeitura = ultimaMensagem?.data.mais({ segundos: 0.001 }) ?? DataHora.agora();
        await this.resumos.put(resumo.copyWith({ ultimaLeitura, _quantidadeDeMensagensNaoLidas: 0 }));
        this.publicacoes.emitir(await this.consultar());
      }),
    );
  }

  /**
   * Fetches all messages, so that people can read them offline, and finds out what became of those that got no answer.
   * One conversation that fails doesn't stop the others.
   */
  private async sincronizarConversasCompletas(recebidas: readonly Conversa[]): Promise<void> {
    const falhas: unknown[] = [];
    for (const { id, ultimaMensagem } of recebidas) {
      const guardada = await this.inteiras.fetchByKey(id);
      const semResposta = this.#escritos.get(id)?.enviadas.some(({ falha }) => falha === 'talvez');
      const temTodas = guardada && !guardada.incompleta && !semResposta;
      if (temTodas && guardada.ultimaMensagem?.id === ultimaMensagem?.id) continue;
      await this.sincronizarConversa(id).catch((erro) => falhas.push(erro));
    }
    if (falhas.length > 0) throw falhas[0];
  }

  private receber(recebida: Conversa): Promise<void> {
    return this.#escrita.naVez(async () => {
      const guardada = await this.inteiras.fetchByKey(recebida.id);
      // An open conversation asks again and again: mostly there is nothing to store or to draw.
      if (guardada && semNovidades(recebida, guardada)) this.mostrar(guardada);
      else await this.guardar(mesclarConversa(recebida, guardada));
    });
  }

  private mostrar(conversa: Conversa): void {
    this.escritos(conversa.id).conferir(conversa);
    this.conversasStream.emitir(conversa);
  }

  private async guardar(conversa: Conversa): Promise<void> {
    // Show it first: people must see what the back-end has accepted, even if the device has no room to store it.
    this.mostrar(conversa);
    await this.inteiras.put(conversa);
    await this.resumos.put(resumir(conversa, await this.resumos.fetchByKey(conversa.id)));
    this.publicacoes.emitir(await this.consultar());
  }
}

/** New conversations come first, since people are about to write there; then those with the latest messages. */
function ordenarConversas({ ultimaMensagem: a }: Conversa, { ultimaMensagem: b }: Conversa): number {
  if (!a || !b) return Number(Boolean(a)) - Number(Boolean(b));
  return b.data.comparar(a.data);
}

/** The summary of a conversation: its latest message, and how far people have read. */
function resumir(recebida: Conversa, anterior: Conversa | undefined): Conversa {
  const conversa = mesclarConversa(recebida, anterior);
  const lida = anterior
    ? conversa.copyWith({ ultimaLeitura: anterior.ultimaLeitura, _quantidadeDeMensagensNaoLidas: 0 })
    : conversa;
  return lida.copyWith({
    mensagens: conversa.mensagens.slice(-1),
    _quantidadeDeMensagensNaoLidas: lida.quantidadeDeMensagensNaoLidas,
  });
}

const semNovidades = (recebida: Conversa, guardada: Conversa): boolean =>
  !guardada.incompleta &&
  // The trip may lead elsewhere by now.
  guardada.destino === recebida.destino &&
  guardada.mensagens.length === recebida.mensagens.length &&
  guardada.ultimaMensagem?.id === recebida.ultimaMensagem?.id;

/** Adds messages to the back-end's answer that have arrived since it was sent. */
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

/** Inserts a message by its date: those that came while the app was closed arrive in any order. */
function comMensagem(conversa: Conversa, nova: MensagemDaConversa): Conversa {
  const { mensagens } = conversa;
  const lugar = mensagens.findLastIndex(({ data }) => data.comparar(nova.data) <= 0) + 1;
  return conversa.copyWith({ mensagens: [...mensagens.slice(0, lugar), nova, ...mensagens.slice(lugar)] });
}

/** Gives messages without a date the present time. The back-end sends the year 1 for them. */
const corrigirDataDaMensagem = (mensagem: MensagemDaConversa): MensagemDaConversa =>
  mensagem.data.comparar(DataHora.agora().mais({ dias: -70_000 })) > 0
    ? mensagem
    : mensagem.copyWith({ data: DataHora.agora() });
