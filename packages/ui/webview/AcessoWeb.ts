import { Nome } from '#/base/Escopo';
import type { Licenciado } from '#/models/licenciado';
import type { Sessao } from '#/models/sessao';
import type { Usuario } from '#/models/usuarios';

/** What web pages need to know of the logged-in user. */
export interface AcessoWeb {
  readonly sessoes: {
    obterSessao(): Promise<Sessao | undefined>;
    /** Logs in again, for a session that pages accept. */
    renovarSessao(): Promise<Sessao>;
  };
  readonly pessoa: {
    readonly state: {
      readonly usuario?: Usuario | undefined;
      readonly licenciado?: Licenciado | undefined;
    };
  };
  /** The authenticator; without it, pages that ask for a code get no answer. */
  readonly qtoken?: QTokenDaWeb | undefined;
}

interface QTokenDaWeb {
  /** The secret from which the codes are made; none if the device isn't registered. */
  lerPin(): Promise<string | undefined>;
  /** Shows the codes, for people to type them in. */
  abrir(): void;
}

export const acessoWeb = new Nome<AcessoWeb>('acessoWeb');
