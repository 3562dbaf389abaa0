import { Nome } from '#/base/Escopo';
import type { Novidades } from '#/core/sincronizacao/Novidades';
import type { Licenciado } from '#/models/licenciado';
import type { Sessao } from '#/models/sessao';
import type { Usuario } from '#/models/usuarios';

/** What web pages share with the app. */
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
  /** Hears when a page is closed, since people may have changed anything there. Nobody can without a login. */
  readonly novidades?: Pick<Novidades, 'buscarJa'> | undefined;
}

interface QTokenDaWeb {
  /** The secret from which the codes are made; none if the device isn't registered. */
  lerPin(): Promise<string | undefined>;
  /** Shows the codes, for people to type them in. */
  abrir(): void;
}

export const acessoWeb = new Nome<AcessoWeb>('acessoWeb');
