export type PermissaoTipo =
  | 'camera'
  | 'localizacao'
  /** Phones may give an app only an approximate position, which can't measure a drive. */
  | 'localizacaoPrecisa'
  | 'fotos'
  | 'notificacao'
  | 'agendarLembrete';

export interface PermissaoService {
  /** Whether the app has the permission now. The user isn't asked. */
  concedida(permissao: PermissaoTipo): Promise<boolean>;

  /**
   * Asks the user if the system needs that, and tells whether the app has the permission. Where the system asks by
   * itself on first use, the answer is yes.
   */
  solicitarPermissao(permissao: PermissaoTipo): Promise<boolean>;

  /** Whether people can still give the permission, in the system's dialog or in the settings. */
  podeSerConcedida(permissao: PermissaoTipo): Promise<boolean>;

  /** Whether the app should explain the permission before asking. Not if the system won't ask any more. */
  querExplicacao(permissao: PermissaoTipo): Promise<boolean>;

  /**
   * Opens the app's page in the system's settings, and waits until people are back. In browsers nothing happens: no page
   * can open their settings.
   */
  abrirAjustesDoApp(): Promise<void>;
}
