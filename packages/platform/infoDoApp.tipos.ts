/** The installed app and the device that it runs on. */
export interface InformacoesDoApp {
  readonly pacote: string;
  /** Major, minor and patch: "1.2.3". */
  readonly versao: string;
  /** A number, as text; empty in a browser build that has none. */
  readonly numeroDaBuild: string;

  readonly sistema: 'android' | 'ios' | 'web';
  /** As people read it: "Android 14 (SDK 34)", "iOS 17.4"; empty in the browser. */
  readonly versaoDoSistema: string;

  /** The language that the device is set to, as "pt_BR"; without a country when it has none. */
  readonly idioma: string;
}
