import { DataHora } from '#/base/DataHora';
import { numeroDoTexto, type Objeto } from '#/base/leitura';
import { comPadrao, dataHora, inteiro, lista, logico, modelo, opcional, texto } from '#/base/modelo';
import { camposDoUsuario } from './usuarios';

/** The id is that of the travel order; the back-end sends it as a number or as a text. */
const idDaConversa = { lerDe: ({ idConversa: id }: Objeto) => (typeof id === 'number' ? String(id) : id) };

export class MensagemDaConversa extends modelo(
  'MensagemDaConversa',
  {
    id: comPadrao(inteiro(), 0),
    idConversa: comPadrao(texto(idDaConversa), '0'),
    tipoConversa: comPadrao(texto(), ''),
    /** May hold HTML. */
    mensagem: texto(),
    remetente: comPadrao(texto(), 'desconhecido'),
    remetenteNome: comPadrao(texto(), ''),
    remetenteSobrenome: comPadrao(texto(), ''),
    tipoUsuario: comPadrao(inteiro(), 0),
    data: comPadrao(dataHora(), DataHora.agora),
    tempo: comPadrao(texto(), '00'),
    /** The sender's; 0 if the sender is no user. */
    idUsuario: comPadrao(
      inteiro({
        lerDe: ({ idUsuario }) => {
          const id = numeroDoTexto(idUsuario);
          return Number.isInteger(id) ? id : 0;
        },
      }),
      0,
    ),
  },
  { tipo: 19 },
) {
  /** Adds what makes the back-end notify everybody in the conversation. */
  override toJson(): Record<string, unknown> {
    return {
      ...super.toJson(),
      notificadoConsultor: true,
      notificadoSolicitante: true,
      notificadoAutorizador: true,
    };
  }
}

/** The messages about one travel order. */
export class Conversa extends modelo(
  'Conversa',
  {
    id: texto(idDaConversa),
    tipoConversa: comPadrao(texto(), ''),
    mensagens: lista(() => MensagemDaConversa),
    /** When the user last read them; only this device knows. */
    ultimaLeitura: opcional(dataHora({ json: false })),
    destino: opcional(texto()),
    /** A pushed message was added, and the conversation not fetched since: others may be missing. */
    incompleta: opcional(logico({ json: false })),
    _quantidadeDeMensagensNaoLidas: comPadrao(inteiro({ json: 'quantidadeDeMensagensNaoLidas' }), 0),
  },
  { tipo: 18 },
) {
  /** The back-end's count, or else the number of messages since the last reading. */
  get quantidadeDeMensagensNaoLidas(): number {
    const { ultimaLeitura, mensagens, _quantidadeDeMensagensNaoLidas: contadas } = this;
    if (contadas !== 0 || !ultimaLeitura) return contadas || mensagens.length;
    return mensagens.filter(({ data }) => data.comparar(ultimaLeitura) >= 0).length;
  }

  get ultimaMensagem(): MensagemDaConversa | undefined {
    return this.mensagens.at(-1);
  }
}

/** The user, as a chat knows them. */
export class ParticipanteDaConversa extends modelo('ParticipanteDaConversa', camposDoUsuario, {
  tipo: 100,
}) {}
