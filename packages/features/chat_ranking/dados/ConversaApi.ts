import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { Conversa, MensagemDaConversa, type ParticipanteDaConversa } from '#/models/conversas';

export class ConversaApi extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/blogs';

  /** All conversations, each with at least its latest message. */
  async consultarConversas(): Promise<readonly Conversa[]> {
    const resposta = await this.executarGet({ path: 'getconversas' });
    return this.converterLista(Conversa, this.validarResposta(resposta));
  }

  /** A conversation with all its messages. */
  async consultarConversa(idConversa: string): Promise<Conversa> {
    const query = { idConversa, conversaType: 0 };
    const resposta = await this.executarGet({ path: 'conversa', query });
    return this.converterObjeto(Conversa, this.validarResposta(resposta));
  }

  /** Sends a message. Gives the whole conversation, with the new message at the end. */
  async enviarMensagem(
    mensagem: string,
    idConversa: string,
    { id: idUsuario, nome: remetente }: ParticipanteDaConversa,
  ): Promise<Conversa> {
    const body = new MensagemDaConversa({ idConversa, mensagem, remetente, idUsuario, tempo: '' });
    return this.converterObjeto(Conversa, this.validarResposta(await this.executarPost({ body })));
  }
}
