/** The installed app and the device that it runs on. */
export interface InformacoesDoApp {
  readonly pacote: string;
  /** Major, minor and patch: "1.2.3". */
  readonly versao: string;
  /** A number, as text. Empty in browser builds without one. */
  readonly numeroDaBuild: string;

  readonly sistema: 'android' | 'ios' | 'web';
  /** As people read it: "Android 14 (SDK 34)", "iOS 17.4". Empty in the browser. */
  readonly versaoDoSistema: string;

  /** The device's language, such as "pt_BR". It may come without a country. */
  readonly idioma: string;
}
