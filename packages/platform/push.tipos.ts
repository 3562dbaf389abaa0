/** The contents of a push message, as far as the app uses them. */
export interface MensagemRemota {
  readonly messageId?: string | undefined;
  readonly data: Readonly<Record<string, unknown>>;
}

/** Receives the messages that the back-end sends to this device. */
export interface Push {
  /** Begins to receive messages. They come until the app is removed, whoever is logged in. */
  iniciar(): Promise<void>;

  /** The address under which the back-end reaches this device; none if it can't be reached. */
  token(): Promise<string | undefined>;
  ouvirToken(ouvinte: (token: string) => void): () => void;
  /** Gives the device a new address. Messages to the old one don't arrive any more. */
  trocarToken(): Promise<void>;

  /**
   * Calls the listener with messages that come while the app is on the screen, and with those that people tap
   * while it is in the background.
   */
  ouvirMensagens(ouvinte: (mensagem: MensagemRemota) => void): () => void;

  /**
   * Sets the handler of messages that come while the app isn't on the screen. Call it once, at the top level of the
   * app's code: the system may run that code only for a message, without drawing any screen.
   */
  tratarEmSegundoPlano(tratador: (mensagem: MensagemRemota) => Promise<void>): void;

  /** The message whose tap has opened the app, unless the background handler has had it already. */
  mensagemInicial(): Promise<MensagemRemota | undefined>;
}
