import { inteiro, modelo, opcional, texto } from '#/base/modelo';

/** Who is logged in on this device, and what proves it to the back-end. */
export class Sessao extends modelo(
  'Sessao',
  {
    accessToken: texto(),
    licenciado: inteiro(),
    idUsuario: opcional(inteiro()),
    /** The name that the person logs in with. */
    usuario: opcional(texto()),
    /** Kept only until an authorization code can log in again in its place. */
    senha: opcional(texto()),
    nomeCurtoLicenciado: opcional(texto()),
    codeChallenge: opcional(texto()),
    codeVerifier: opcional(texto()),
    authorizationCode: opcional(texto()),
  },
  { tipo: 0 },
) {}
