import { Nome } from '#/base/Escopo';
import type { Licenciado } from '#/models/licenciado';
import type { Sessao } from '#/models/sessao';
import type { Usuario } from '#/models/usuarios';

/** What web pages need of the app: who is logged in, and their authenticator. */
export interface AcessoWeb {
  readonly sessoes: {
    obterSessao(): Promise<Sessao | undefined>;
    /** Logs in again, so that pages get a session that works. */
    renovarSessao(): Promise<Sessao>;
  };
  readonly pessoa: {
    readonly state: {
      readonly usuario?: Usuario | undefined;
      readonly licenciado?: Licenciado | undefined;
    };
  };
  /** Without it, pages that ask for a code get no answer. */
  readonly qtoken?: QTokenDaWeb | undefined;
}

interface QTokenDaWeb {
  /** The secret of the codes; none when the device isn't registered. */
  lerPin(): Promise<string | undefined>;
  /** Shows the codes to the person, who types them in. */
  abrir(): void;
}

export const acessoWeb = new Nome<AcessoWeb>('acessoWeb');
