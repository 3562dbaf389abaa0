import { GeneralException } from '#/base/falhas';
import { texto } from '#/base/modelo';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import type { Sessao } from '#/models/sessao';

const APARELHO = 2;

/** The web application's own login service. */
export class AcessoLegadoDataSource extends RemoteDataSource {
  protected readonly recurso = '/travel/Acesso.asmx';

  /** Gives the PIN, enciphered for this device. Who logged in without a password is known by their number. */
  async registrarQToken(sessao: Sessao, idMobile: string): Promise<string> {
    const { nomeCurtoLicenciado: company = null, usuario = null, idUsuario = null, senha } = sessao;
    const quem =
      senha === undefined
        ? { idUsuario, userLogin: null, userPwd: null }
        : { idUsuario: null, userLogin: usuario, userPwd: senha };
    const resposta = await this.executarPost({
      path: senha === undefined ? 'registrarQTokenSSO' : 'registrarQToken',
      body: { company, ...quem, idMobile, idType: APARELHO },
    });
    return this.converter(this.validarResposta(resposta), lerPin);
  }
}

/** The service answers with JSON inside a text of JSON: {"d": "{\"PIN\": \"…\"}"}. */
function lerPin(json: unknown): string {
  try {
    return texto().deJson(JSON.parse(Object(json).d).PIN);
  } catch {
    // The parser's own message would quote the reply, PIN included.
    throw new GeneralException('PIN não retornado.');
  }
}
