/** A push message as the app handles it. */
export interface MensagemRemota {
  readonly messageId?: string | undefined;
  readonly data: Readonly<Record<string, unknown>>;
}

/** What the back-end sends to this device. */
export interface Push {
  /** Lets messages come. They come until the app is removed, whoever is logged in. */
  iniciar(): Promise<void>;

  /** The device's address for the back-end; none where nobody can send to it. */
  token(): Promise<string | undefined>;
  ouvirToken(ouvinte: (token: string) => void): () => void;
  /** Gives the device another address: what is still under way to the old one reaches nobody. */
  trocarToken(): Promise<void>;

  /** Messages that come while the app is on screen, or open it from the background when they are tapped. */
  ouvirMensagens(ouvinte: (mensagem: MensagemRemota) => void): () => void;

  /**
   * Takes the messages that come while the app is not on screen. Call it once, as the app's code loads: the
   * system may start that code only for a message, in a context where no screen is ever drawn.
   */
  tratarEmSegundoPlano(tratador: (mensagem: MensagemRemota) => Promise<void>): void;

  /** The message that opened the app when it was tapped, unless the background handler was given it. */
  mensagemInicial(): Promise<MensagemRemota | undefined>;
}
