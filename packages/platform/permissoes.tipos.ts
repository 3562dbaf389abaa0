export type PermissaoTipo = 'camera' | 'localizacao' | 'fotos' | 'notificacao' | 'agendarLembrete';

export interface PermissaoService {
  /** Whether the app may use it now; nobody is asked. */
  concedida(permissao: PermissaoTipo): Promise<boolean>;

  /**
   * Asks the user where the system wants that, and tells whether the app may use it. What the system asks for
   * by itself on first use counts as granted.
   */
  solicitarPermissao(permissao: PermissaoTipo): Promise<boolean>;

  /** Whether people can still allow it from the app: when the system asks, or in the settings. */
  podeSerConcedida(permissao: PermissaoTipo): Promise<boolean>;

  /** Whether people should first hear from the app why: there is nothing to explain where they are asked no more. */
  querExplicacao(permissao: PermissaoTipo): Promise<boolean>;

  /** Opens the app's page in the system's settings. Browsers let no page open theirs: nothing happens there. */
  abrirAjustesDoApp(): Promise<void>;
}
