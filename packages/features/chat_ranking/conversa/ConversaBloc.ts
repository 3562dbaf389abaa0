import { agrupavel, Bloc, type Execucao } from '#/base/Bloc';
import type { Ler } from '#/base/Escopo';
import type { Escrita } from '#/base/Escrita';
import { SemSessaoException } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { ehMinhaMensagem } from '#/features/chat_ranking/dados/autoria';
import { ConversaRepository } from '#/features/chat_ranking/dados/ConversaRepository';
import { htmlDoTexto, textoDoHtml } from '#/features/chat_ranking/dados/textoDoHtml';
import { type Conversa, MensagemDaConversa, ParticipanteDaConversa } from '#/models/conversas';

type ConversaEvent =
  | { readonly caso: 'AbrirConversaEvent' }
  | { readonly caso: 'EnviarMensagemEvent'; readonly texto: string }
  | { readonly caso: 'ConversaAtualizadaEvent'; readonly conversa: Conversa };

/** What the back-end has not confirmed. Once people leave, what failed is back in the field where they typed it. */
export interface MensagemEnviada {
  readonly mensagem: MensagemDaConversa;
  readonly falhou: boolean;
}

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
    | 'FalhaEnvioMensagem';
  readonly conversa?: Conversa | undefined;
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
    super({ caso: 'ConversaInicial', enviadas: [] });
    this.tratar({
      AbrirConversaEvent: [this.abrir, agrupavel],
      EnviarMensagemEvent: this.enviarMensagem,
      ConversaAtualizadaEvent: this.atualizar,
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
    this.aoFechar(() =>
      this.devolver(this.state.enviadas.filter(({ falhou }) => falhou).map(({ mensagem }) => mensagem)),
    );
  }

  /** What people have typed and not sent. */
  get rascunho(): Escrita {
    return this.conversas.rascunho(this.idConversa);
  }

  private devolver(mensagens: readonly MensagemDaConversa[]): void {
    const textos = mensagens.map(({ mensagem }) => textoDoHtml(mensagem));
    this.rascunho.escrever([...textos, this.rascunho.ler()].filter(Boolean).join('\n'));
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

  /** Nobody has read what could not be opened. */
  private async marcarLeitura(): Promise<void> {
    if (this.state.conversa) await this.conversas.marcarLeitura(this.idConversa);
  }

  private async enviarMensagem(
    { texto }: { readonly texto: string },
    execucao: Execucao<ConversaState>,
  ): Promise<void> {
    const { idConversa, usuario } = this;
    const mensagem = new MensagemDaConversa({
      idConversa,
      mensagem: htmlDoTexto(texto),
      remetente: usuario.nome,
      idUsuario: usuario.id,
    });
    const enviadas = [...this.state.enviadas, { mensagem, falhou: false }];
    this.mudar(execucao, 'EnviandoMensagem', { enviadas });
    try {
      await this.conversas.enviarMensagem(mensagem.mensagem, idConversa, usuario);
      this.mudar(execucao, 'MensagemEnviada', {
        enviadas: this.state.enviadas.filter((enviada) => enviada.mensagem !== mensagem),
      });
    } catch (erro) {
      if (this.fechado) return this.devolver([mensagem]);
      this.mudar(execucao, 'FalhaEnvioMensagem', {
        enviadas: this.state.enviadas.map((enviada) =>
          enviada.mensagem === mensagem ? { mensagem, falhou: true } : enviada,
        ),
      });
      if (!(await this.connectivity.isConnected())) return;
      execucao.relatar(erro);
      // Perhaps only the answer got lost.
      this.enviar({ caso: 'AbrirConversaEvent' });
    }
  }

  private async atualizar(
    { conversa }: { readonly conversa: Conversa },
    execucao: Execucao<ConversaState>,
  ): Promise<void> {
    const enviadas = this.semAsQueChegaram(conversa);
    this.mudar(execucao, 'ConversaAtualizada', { conversa, enviadas });
    await this.marcarLeitura();
  }

  /** What was sent and is in the conversation by now is not shown twice. */
  private semAsQueChegaram({ mensagens }: Conversa): readonly MensagemEnviada[] {
    const { conversa, enviadas } = this.state;
    if (enviadas.length === 0) return enviadas;
    const conhecidas = new Set(conversa?.mensagens.map(({ id }) => id));
    const chegaram = mensagens
      .filter((mensagem) => !conhecidas.has(mensagem.id) && ehMinhaMensagem(mensagem, this.usuario))
      .map(({ mensagem }) => mensagem);
    return enviadas.filter(({ mensagem: { mensagem } }) => {
      const indice = chegaram.indexOf(mensagem);
      if (indice >= 0) chegaram.splice(indice, 1);
      return indice < 0;
    });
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
