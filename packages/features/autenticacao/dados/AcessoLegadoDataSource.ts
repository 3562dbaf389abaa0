import { GeneralException } from '#/base/falhas';
import { texto } from '#/base/modelo';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import type { Sessao } from '#/models/sessao';

const APARELHO = 2;

/** The login service of the web application, at which devices register for codes. */
export class AcessoLegadoDataSource extends RemoteDataSource {
  protected readonly recurso = '/travel/Acesso.asmx';

  /**
   * Registers the device and gives its PIN, encrypted for it. People who logged in without a password are
   * identified by their number.
   */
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

/** Reads the PIN. The service wraps its JSON in a text of JSON: {"d": "{\"PIN\": \"…\"}"}. */
function lerPin(json: unknown): string {
  try {
    return texto().deJson(JSON.parse(Object(json).d).PIN);
  } catch {
    // Don't pass the parser's error on: its message quotes the reply, and so the PIN.
    throw new GeneralException('PIN não retornado.');
  }
}
