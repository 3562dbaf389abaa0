import { DataHora } from '#/base/DataHora';
import { GeneralException, HttpStatusException } from '#/base/falhas';
import type { Objeto } from '#/base/leitura';
import { comPadrao, dentroDe, lista, modelo, quantosVieram, texto } from '#/base/modelo';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import type { Resposta } from '#/core/http/Resposta';
import { SILENCIO } from '#/core/http/silencio';
import { DisponibilidadeDeTrecho, type UsuarioDoSistemaDeReserva } from '#/models/disponibilidade';
import { buildSoapEnvelope, lerResultado, type VersaoDoSoap } from './soap';

/** An element in which the booking engine says why it refuses. */
class ErroSoap extends modelo('ErroSoap', {
  codErro: comPadrao(texto({ lerDe: dentroDe('CodErro', '$') }), ''),
  mensagem: comPadrao(texto({ lerDe: dentroDe('Mensagem', '$') }), ''),
}) {}

interface ConsultaDeTrechos {
  /** The id of the session that `autenticar` has given. */
  readonly sessionId: string;
  readonly idUsuario: number;
  /** The engine's code for the company. */
  readonly codBKO: string;
  /** Codes of airports, such as "GRU". */
  readonly origem: string;
  readonly destino: string;
  readonly dataIda: DataHora;
  /** The day of the way back, for a round trip. */
  readonly dataVolta?: DataHora | undefined;
}

/** The requests to the booking engine, which speaks SOAP. The app only searches for flights there; it doesn't book. */
export class DisponibilidadeDataSource extends RemoteDataSource {
  protected readonly recurso = '/1.21';

  /** Logs in, and gives the id of the session. */
  async autenticar({ userName, password }: UsuarioDoSistemaDeReserva): Promise<string> {
    const { resultado } = await this.chamar('autenticacao.asmx', '1.1', 'Autenticar', {
      'res:AutenticarRQ': { 'res:Usuario': userName, 'res:Senha': password },
    });
    const sessionId = dentroDe('SessionID', '$')(resultado);
    if (typeof sessionId !== 'string' || !sessionId) throw new GeneralException('Login sem sessão');
    return sessionId;
  }

  async consultarTrechos(
    consulta: ConsultaDeTrechos,
    sinal?: AbortSignal,
  ): Promise<readonly DisponibilidadeDeTrecho[]> {
    const { sessionId, idUsuario, codBKO, origem, destino, dataIda, dataVolta } = consulta;
    const ida = solicitacao(dataIda, origem, destino);
    const pedido = {
      'res:Request': {
        'res:SessionID': sessionId,
        'res:Passageiros': { 'res:ID': idUsuario },
        'res:CodBKOEmpresa': codBKO,
        'res:CodBKOEmpresaFaturada': codBKO,
        'res:IDUsuario': idUsuario,
        'res:Solicitacoes': dataVolta ? [ida, solicitacao(dataVolta, destino, origem)] : ida,
        'res:TipoDeVoo': 0,
        'res:TipoDeBusca': 0,
      },
    };
    const { resultado, resposta } = await this.chamar('ReservaAereo.asmx', '1.2', 'Consultar', pedido, sinal);
    const trechos = this.converterLista(DisponibilidadeDeTrecho, resposta, () =>
      varios(dentroDe('Trechos', 'Trecho')(resultado)),
    );
    // Trips that can't be read must not be taken for "no flights found" either.
    const achou = trechos.some(({ viagens }) => quantosVieram(viagens) > 0);
    const leu = trechos.some(({ viagens }) => viagens.some(({ tarifas }) => tarifas.length > 0));
    if (achou && !leu) throw new GeneralException('Nenhuma viagem legível');
    return trechos;
  }

  /** Calls an operation and gives its result. The engine may refuse even with status 200; then "Erros" says why. */
  private async chamar(
    path: string,
    versao: VersaoDoSoap,
    operacao: string,
    pedido: Objeto,
    sinal?: AbortSignal,
  ): Promise<{ readonly resultado: Objeto; readonly resposta: Resposta }> {
    const body = buildSoapEnvelope(versao, { [`res:${operacao}`]: pedido });
    const headers = { 'content-type': 'text/xml' };
    // The engine keeps quiet until all airlines have answered it.
    const opcoes = { path, headers, body, encode: false, sinal, espera: SILENCIO.consulta };
    const resposta = await this.executarPost(opcoes);

    const resultado = lerResultado(operacao, resposta.corpo);
    const erros = lista(() => ErroSoap).deJson(varios(dentroDe('Erros', 'Erro')(resultado ?? {})));
    if (erros.length > 0) {
      const mensagens = erros.map(({ mensagem }) => mensagem).join(', ');
      const linhas = erros.map(({ codErro, mensagem }) => `${codErro}: ${mensagem}`).join('\n');
      throw new HttpStatusException(mensagens, resposta.status, linhas, resposta.pedido.endereco);
    }
    this.validarResposta(resposta);
    // An answer without a result must not be taken for "no flights found".
    if (!resultado) throw new GeneralException(`Resposta sem ${operacao}Result`);
    return { resultado, resposta };
  }
}

/** One way of the trip, on that day from the present hour on. */
const solicitacao = ({ ano, mes, dia }: DataHora, origem: string, destino: string) => ({
  'res:Solicitacao': {
    'res:Data': DataHora.de(ano, mes, dia, DataHora.agora().hora).toJSON(),
    'res:CodigoIataOrigem': origem,
    'res:CodigoIataDestino': destino,
    FaixaDeHorario: 12,
  },
});

/** Gives a list in any case: the parser gives nothing for no element, and a single one without a list. */
const varios = (elementos: unknown): readonly unknown[] => [elementos ?? []].flat();
