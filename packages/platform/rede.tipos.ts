export type TipoDeRede = 'movel' | 'wifi' | 'ethernet' | 'bluetooth' | 'vpn' | 'outra' | 'nenhuma';

/** The link to the network. Whether a server can be reached over it is another question. */
export interface Rede {
  tipo(): Promise<TipoDeRede>;
  /** Tells of every other kind of link that takes over, not of the one there is now. */
  ouvir(ouvinte: (tipo: TipoDeRede) => void): () => void;
}
