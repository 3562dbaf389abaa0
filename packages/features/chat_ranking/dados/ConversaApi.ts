import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { Conversa, MensagemDaConversa, type ParticipanteDaConversa } from '#/models/conversas';

export class ConversaApi extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/blogs';

  /** Of each at least the last message. */
  async consultarConversas(): Promise<readonly Conversa[]> {
    const resposta = await this.executarGet({ path: 'getconversas' });
    return this.converterLista(Conversa, this.validarResposta(resposta));
  }

  /** With all its messages. */
  async consultarConversa(idConversa: string): Promise<Conversa> {
    const query = { idConversa, conversaType: 0 };
    const resposta = await this.executarGet({ path: 'conversa', query });
    return this.converterObjeto(Conversa, this.validarResposta(resposta));
  }

  /** Gives the whole conversation, the new message last. */
  async enviarMensagem(
    mensagem: string,
    idConversa: string,
    { id: idUsuario, nome: remetente }: ParticipanteDaConversa,
  ): Promise<Conversa> {
    const body = new MensagemDaConversa({ idConversa, mensagem, remetente, idUsuario, tempo: '' });
    return this.converterObjeto(Conversa, this.validarResposta(await this.executarPost({ body })));
  }
}
