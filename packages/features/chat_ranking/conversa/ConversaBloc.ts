import { agrupavel, Bloc, type Execucao, reiniciavel } from '#/base/Bloc';
import type { Ler } from '#/base/Escopo';
import type { Escrita } from '#/base/Escrita';
import { SemSessaoException } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { Novidades } from '#/core/sincronizacao/Novidades';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { ConversaRepository } from '#/features/chat_ranking/dados/ConversaRepository';
import type { MensagemEnviada } from '#/features/chat_ranking/dados/Escritos';
import { type Conversa, ParticipanteDaConversa } from '#/models/conversas';

type ConversaEvent =
  | { readonly caso: 'AbrirConversaEvent' }
  | { readonly caso: 'EnviarMensagemEvent'; readonly texto: string }
  | { readonly caso: 'ConversaAtualizadaEvent'; readonly conversa: Conversa }
  | { readonly caso: 'EscritosMudaramEvent' }
  | { readonly caso: 'OlharConversaEvent'; readonly olhando: boolean };

interface ConversaState {
  readonly caso:
    | 'ConversaInicial'
    | 'ConversaCarregada'
    | 'SincronizandoConversa'
    | 'ConversaSincronizada'
    | 'FalhaAoSincronizarConversa'
    | 'ConversaSemConexao'
    | 'ConversaAtualizada'
    | 'EnviandoMensagem'
    | 'MensagemEnviada'
    | 'FalhaEnvioMensagem'
    | 'EnvioSemConexao'
    | 'EscritosAtualizados';
  readonly conversa?: Conversa | undefined;
  /** Messages that the back-end hasn't confirmed yet. */
  readonly enviadas: readonly MensagemEnviada[];
}

const SINCRONIZACAO = {
  fazendo: 'SincronizandoConversa',
  feito: 'ConversaSincronizada',
  falha: 'FalhaAoSincronizarConversa',
  semConexao: 'ConversaSemConexao',
} as const;

/** Milliseconds between two requests for news: without push messages, people would hear of none. */
const INTERVALO = 30_000;

/** One open conversation. It first shows what is stored, and then what the back-end has. */
export class ConversaBloc extends Bloc<ConversaEvent, ConversaState> {
  /** Whether people see the conversation: it is in front, and so is the app. */
  #olhando = false;

  /** Use it like this: `useBlocDaTela(ConversaBloc.de('501'))`. */
  static readonly de = (idConversa: string) => (ler: Ler) =>
    new ConversaBloc(
      idConversa,
      consultarUsuarioDoChat(ler),
      ler(ConversaRepository),
      ler(ConnectivityService),
      ler(Novidades),
    );

  constructor(
    private readonly idConversa: string,
    /** The logged-in user, as the sender of new messages. */
    readonly usuario: ParticipanteDaConversa,
    private readonly conversas: ConversaRepository,
    private readonly conexao: ConnectivityService,
    novidades: Pick<Novidades, 'ouvir'>,
  ) {
    super({ caso: 'ConversaInicial', enviadas: conversas.escritos(idConversa).enviadas });
    this.tratar({
      AbrirConversaEvent: [this.abrir, agrupavel],
      EnviarMensagemEvent: this.enviarMensagem,
      ConversaAtualizadaEvent: this.atualizar,
      EscritosMudaramEvent: this.mostrarEscritos,
      OlharConversaEvent: [this.olhar, reiniciavel],
    });
    this.aoFechar(
      conversas.conversasStream.ouvir((conversa) => {
        if (conversa.id === idConversa) this.enviar({ caso: 'ConversaAtualizadaEvent', conversa });
      }),
    );
    this.aoFechar(
      novidades.ouvir(({ conectado }) => {
        if (conectado) this.enviar({ caso: 'AbrirConversaEvent' });
      }),
    );
    const escritos = conversas.escritos(idConversa);
    this.aoFechar(escritos.mudancas.ouvir(() => this.enviar({ caso: 'EscritosMudaramEvent' })));
    this.aoFechar(() => escritos.devolver());
  }

  /** The text in the field, which people haven't sent yet. */
  get rascunho(): Escrita {
    return this.conversas.escritos(this.idConversa).rascunho;
  }

  private async abrir(_: unknown, execucao: Execucao<ConversaState>): Promise<void> {
    try {
      const conversa = this.state.conversa ?? (await this.conversas.consultarConversaLocal(this.idConversa));
      // If the back-end has answered meanwhile, that is newer.
      if (conversa && !this.state.conversa) this.mudar(execucao, 'ConversaCarregada', { conversa });
    } catch (erro) {
      execucao.relatar(erro);
    }
    await this.agir(execucao, this.conexao, SINCRONIZACAO, () =>
      this.conversas.sincronizarConversa(this.idConversa),
    );
    await this.marcarLeitura();
  }

  /** Marks the conversation as read and asks for news, as long as people look at it. */
  private async olhar(
    { olhando }: { readonly olhando: boolean },
    { relatar, sinal }: Execucao<ConversaState>,
  ): Promise<void> {
    this.#olhando = olhando;
    await this.marcarLeitura();
    while (olhando) {
      await new Promise((passou) => setTimeout(passou, INTERVALO));
      if (sinal.aborted) return;
      if (!(await this.conexao.isConnected())) continue;
      await this.conversas.sincronizarConversa(this.idConversa).catch(relatar);
    }
  }

  /** Marks the conversation as read, if it was opened and people are looking at it. */
  private async marcarLeitura(): Promise<void> {
    const { conversa } = this.state;
    if (conversa && this.#olhando && !this.fechado) await this.conversas.marcarLeitura(conversa);
  }

  private async enviarMensagem(
    { texto }: { readonly texto: string },
    execucao: Execucao<ConversaState>,
  ): Promise<void> {
    const ultima = this.state.conversa?.ultimaMensagem?.id;
    const envio = this.conversas.enviarMensagem(texto, this.idConversa, this.usuario, ultima);
    this.mudar(execucao, 'EnviandoMensagem');
    try {
      await envio;
      this.mudar(execucao, 'MensagemEnviada');
    } catch (erro) {
      const conectado = await this.conexao.isConnected();
      this.mudar(execucao, conectado ? 'FalhaEnvioMensagem' : 'EnvioSemConexao');
      if (conectado) execucao.relatar(erro);
    }
  }

  private mostrarEscritos(_: unknown, execucao: Execucao<ConversaState>): void {
    const { enviadas } = this.conversas.escritos(this.idConversa);
    this.mudar(execucao, 'EscritosAtualizados', { enviadas });
  }

  private async atualizar(
    { conversa }: { readonly conversa: Conversa },
    execucao: Execucao<ConversaState>,
  ): Promise<void> {
    this.mudar(execucao, 'ConversaAtualizada', { conversa });
    await this.marcarLeitura();
  }

  /** Compares by identity: comparing long conversations message by message would take too long. */
  protected override mesmoEstado(a: ConversaState, b: ConversaState): boolean {
    return a.conversa === b.conversa && a.enviadas === b.enviadas;
  }
}

/** The logged-in user, as the chat needs them. No request is needed. */
function consultarUsuarioDoChat(ler: Ler): ParticipanteDaConversa {
  const { usuario } = ler(UsuarioBloc).state;
  if (!usuario) throw new SemSessaoException();
  const { id, nome, usuarioAgencia } = usuario;
  return new ParticipanteDaConversa({ id, nome, usuarioAgencia });
}
