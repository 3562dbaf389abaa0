import { createHash, randomBytes } from 'node:crypto';
import { sessaoExpirada, usuarioBloqueado } from '../nucleo/recusas';
import type { Pessoa } from './pessoas';

/** The cookie by which web pages recognise the user. It contains the token. */
export const COOKIE_DA_SESSAO = 'sessao';

export interface Sessao {
  readonly usuario: Pessoa;
  readonly token: string;
}

/** These tokens contain a "+" and end in "=": an app that doesn't encode them correctly fails at once. */
const novoToken = () => `${randomBytes(12).toString('base64')}+${randomBytes(16).toString('base64')}`;

/** The valid tokens. Each login gets a new one, and the others stay valid. */
class Sessoes {
  readonly #tokens = new Map<string, Sessao>();
  readonly #codigos = new Map<string, { readonly usuario: Pessoa; readonly desafio: string }>();

  abrir(usuario: Pessoa): Sessao {
    if (usuario.bloqueado) throw usuarioBloqueado();
    const sessao = { usuario, token: novoToken() };
    this.#tokens.set(sessao.token, sessao);
    return sessao;
  }

  doToken(token: string | undefined): Sessao | undefined {
    return token === undefined ? undefined : this.#tokens.get(token);
  }

  /** Makes all present tokens invalid, of one user or of all. People can still log in with passwords and codes. */
  expirar(idUsuario?: number): void {
    for (const [token, { usuario }] of this.#tokens) {
      if (idUsuario === undefined || usuario.id === idUsuario) this.#tokens.delete(token);
    }
  }

  /** Makes a code with which the app can log in again and again. It also needs the secret that belongs to `desafio`. */
  criarCodigo(usuario: Pessoa, desafio: string): string {
    const codigo = randomBytes(24).toString('base64url');
    this.#codigos.set(codigo, { usuario, desafio });
    return codigo;
  }

  usuarioDoCodigo(codigo: string, verificador: string): Pessoa {
    const guardado = this.#codigos.get(codigo);
    const desafio = createHash('sha256').update(verificador).digest('base64url');
    if (guardado?.desafio !== desafio) throw sessaoExpirada();
    return guardado.usuario;
  }
}

export const sessoes = () => new Sessoes();
