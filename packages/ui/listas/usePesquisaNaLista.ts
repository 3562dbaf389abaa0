import { useState } from 'react';
import { bastaParaPesquisar } from '#/ui/componentes/BarraDePesquisa';
import { lerQrCode } from '#/ui/componentes/lerQrCode';

/** Codes hold addresses, which name what they lead to in one place: "https://host/expense/143/…". */
export const numeroNoCodigo = (codigo: string | undefined): string | undefined => codigo?.split('/')[4];

export interface PesquisaNaLista {
  /** As typed or read; none while nobody searches. */
  readonly texto: string | undefined;
  /** What the list shall show; empty for all of it. */
  readonly filtro: string;
  /** It is the number of an item, from a code or from what opened the list. */
  readonly lido: boolean;
  readonly mudar: (texto: string | undefined) => void;
  readonly lerCodigo: () => Promise<void>;
}

/** What people look for in a list that is on the device: typed, or named by a QR code. */
export function usePesquisaNaLista(numero?: number): PesquisaNaLista {
  const [{ texto, lido }, definir] = useState<{
    readonly texto?: string | undefined;
    readonly lido: boolean;
  }>({
    texto: numero?.toString(),
    lido: numero !== undefined,
  });
  return {
    texto,
    lido,
    filtro: texto !== undefined && (lido || bastaParaPesquisar(texto)) ? texto.trim() : '',
    mudar: (novo) => definir({ texto: novo, lido: false }),
    lerCodigo: async () => {
      const numero = numeroNoCodigo(await lerQrCode());
      if (numero) definir({ texto: numero, lido: true });
    },
  };
}
