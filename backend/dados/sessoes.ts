import { createHash, randomBytes } from 'node:crypto';
import { sessaoExpirada, usuarioBloqueado } from '../nucleo/recusas';
import type { Pessoa } from './pessoas';

/** Web pages know their user by this cookie, which holds the token. */
export const COOKIE_DA_SESSAO = 'sessao';

export interface Sessao {
  readonly usuario: Pessoa;
  readonly token: string;
}

/** Base64 always ends in "=" here and holds a "+", so that careless encoding of a token shows at once. */
const novoToken = () => `${randomBytes(12).toString('base64')}+${randomBytes(16).toString('base64')}`;

/** Who is logged in. A user has as many valid tokens as logins; a new one leaves the others alone. */
class Sessoes {
  private readonly tokens = new Map<string, Sessao>();
  private readonly codigos = new Map<string, { readonly usuario: Pessoa; readonly desafio: string }>();

  abrir(usuario: Pessoa): Sessao {
    if (usuario.bloqueado) throw usuarioBloqueado();
    const sessao = { usuario, token: novoToken() };
    this.tokens.set(sessao.token, sessao);
    return sessao;
  }

  doToken(token: string | undefined): Sessao | undefined {
    return token === undefined ? undefined : this.tokens.get(token);
  }

  /** Ends the logins so far, of one user or of all. Passwords and codes still open new ones. */
  expirar(idUsuario?: number): void {
    for (const [token, { usuario }] of this.tokens) {
      if (idUsuario === undefined || usuario.id === idUsuario) this.tokens.delete(token);
    }
  }

  /** A code that logs its user in, again and again, together with the verifier behind the challenge. */
  criarCodigo(usuario: Pessoa, desafio: string): string {
    const codigo = randomBytes(24).toString('base64url');
    this.codigos.set(codigo, { usuario, desafio });
    return codigo;
  }

  usuarioDoCodigo(codigo: string, verificador: string): Pessoa {
    const guardado = this.codigos.get(codigo);
    const desafio = createHash('sha256').update(verificador).digest('base64url');
    if (guardado?.desafio !== desafio) throw sessaoExpirada();
    return guardado.usuario;
  }
}

export const sessoes = () => new Sessoes();
