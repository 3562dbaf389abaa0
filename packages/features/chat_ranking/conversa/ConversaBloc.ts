import { agrupavel, Bloc, type Execucao } from '#/base/Bloc';
import type { Ler } from '#/base/Escopo';
import type { Escrita } from '#/base/Escrita';
import { SemSessaoException } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { ConversaRepository } from '#/features/chat_ranking/dados/ConversaRepository';
import type { MensagemEnviada } from '#/features/chat_ranking/dados/Escritos';
import { type Conversa, ParticipanteDaConversa } from '#/models/conversas';

type ConversaEvent =
  | { readonly caso: 'AbrirConversaEvent' }
  | { readonly caso: 'EnviarMensagemEvent'; readonly texto: string }
  | { readonly caso: 'ConversaAtualizadaEvent'; readonly conversa: Conversa }
  | { readonly caso: 'EscritosMudaramEvent' };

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
    | 'EscritosAtualizados';
  readonly conversa?: Conversa | undefined;
  /** What the back-end has not confirmed. */
  readonly enviadas: readonly MensagemEnviada[];
}

const SINCRONIZACAO = {
  fazendo: 'SincronizandoConversa',
  feito: 'ConversaSincronizada',
  falha: 'FalhaAoSincronizarConversa',
  semConexao: 'ConversaSemConexao',
} as const;

/** One conversation, as long as people look at it: as the device has it at once, then as the back-end does. */
export class ConversaBloc extends Bloc<ConversaEvent, ConversaState> {
  /** `useBlocDaTela(ConversaBloc.de('501'))` */
  static readonly de = (idConversa: string) => (ler: Ler) =>
    new ConversaBloc(
      idConversa,
      consultarUsuarioDoChat(ler),
      ler(ConversaRepository),
      ler(ConnectivityService),
    );

  constructor(
    private readonly idConversa: string,
    /** Who writes here. */
    readonly usuario: ParticipanteDaConversa,
    private readonly conversas: ConversaRepository,
    private readonly connectivity: ConnectivityService,
  ) {
    super({ caso: 'ConversaInicial', enviadas: conversas.escritos(idConversa).enviadas });
    this.tratar({
      AbrirConversaEvent: [this.abrir, agrupavel],
      EnviarMensagemEvent: this.enviarMensagem,
      ConversaAtualizadaEvent: this.atualizar,
      EscritosMudaramEvent: this.mostrarEscritos,
    });
    this.aoFechar(
      conversas.conversasStream.ouvir((conversa) => {
        if (conversa.id === idConversa) this.enviar({ caso: 'ConversaAtualizadaEvent', conversa });
      }),
    );
    this.aoFechar(
      connectivity.statusStream.ouvir((status) => {
        if (status === 'Conectado') this.enviar({ caso: 'AbrirConversaEvent' });
      }),
    );
    const escritos = conversas.escritos(idConversa);
    this.aoFechar(escritos.mudancas.ouvir(() => this.enviar({ caso: 'EscritosMudaramEvent' })));
    this.aoFechar(() => escritos.devolver());
  }

  /** What people have typed and not sent. */
  get rascunho(): Escrita {
    return this.conversas.escritos(this.idConversa).rascunho;
  }

  private async abrir(_: unknown, execucao: Execucao<ConversaState>): Promise<void> {
    try {
      const conversa = this.state.conversa ?? (await this.conversas.consultarConversaLocal(this.idConversa));
      // What has come meanwhile is newer.
      if (conversa && !this.state.conversa) this.mudar(execucao, 'ConversaCarregada', { conversa });
    } catch (erro) {
      execucao.relatar(erro);
    }
    await this.agir(execucao, this.connectivity, SINCRONIZACAO, () =>
      this.conversas.sincronizarConversa(this.idConversa),
    );
    await this.marcarLeitura();
  }

  /** Nobody has read what could not be opened, or what came after they had left. */
  private async marcarLeitura(): Promise<void> {
    if (this.state.conversa && !this.fechado) await this.conversas.marcarLeitura(this.idConversa);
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
      this.mudar(execucao, 'FalhaEnvioMensagem');
      if (await this.connectivity.isConnected()) execucao.relatar(erro);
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

  /** Long conversations are not compared message by message. */
  protected override mesmoEstado(a: ConversaState, b: ConversaState): boolean {
    return a.conversa === b.conversa && a.enviadas === b.enviadas;
  }
}

/** Known on the device as long as somebody is logged in, with a network or without. */
function consultarUsuarioDoChat(ler: Ler): ParticipanteDaConversa {
  const { usuario } = ler(UsuarioBloc).state;
  if (!usuario) throw new SemSessaoException();
  const { id, nome, usuarioAgencia } = usuario;
  return new ParticipanteDaConversa({ id, nome, usuarioAgencia });
}
