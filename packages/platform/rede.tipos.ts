export type TipoDeRede = 'movel' | 'wifi' | 'ethernet' | 'bluetooth' | 'vpn' | 'outra' | 'nenhuma';

/** How the device is connected to the network. It doesn't tell whether a server can be reached. */
export interface Rede {
  /** Headers that keep the connection open, for every request. Browsers add their own. */
  readonly cabecalhos: Readonly<Record<string, string>>;
  /**
   * Whether a reply that broke off looks like a whole one on this platform. Then only its length shows the difference.
   */
  readonly entregaMetades?: boolean;
  tipo(): Promise<TipoDeRede>;
  /** Calls the listener when the device changes to another kind of connection. */
  ouvir(ouvinte: (tipo: TipoDeRede) => void): () => void;
}
