export type TipoDeRede = 'movel' | 'wifi' | 'ethernet' | 'bluetooth' | 'vpn' | 'outra' | 'nenhuma';

/** The link to the network. Whether a server can be reached over it is another question. */
export interface Rede {
  /** Headers that every request carries to keep its connection open. Browsers see to that themselves. */
  readonly cabecalhos: Readonly<Record<string, string>>;
  /** What has come of a reply that broke off is given as if it were all: only its length tells. */
  readonly entregaMetades?: boolean;
  tipo(): Promise<TipoDeRede>;
  /** Tells of every other kind of link that takes over, not of the one there is now. */
  ouvir(ouvinte: (tipo: TipoDeRede) => void): () => void;
}
