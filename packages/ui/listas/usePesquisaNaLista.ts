import { useState } from 'react';
import { EscritaLivre } from '#/base/Escrita';
import { useTexto } from '#/base/react';
import { bastaParaPesquisar } from '#/ui/componentes/BarraDePesquisa';
import { lerQrCode } from '#/ui/componentes/lerQrCode';

/** The number of an item in the address that a QR code holds: "https://host/expense/143/…". */
export const numeroNoCodigo = (codigo: string | undefined): string | undefined => codigo?.split('/')[4];

export interface PesquisaNaLista {
  readonly escrita: EscritaLivre;
  /** Whether the search field is open. */
  readonly aberta: boolean;
  readonly abrir: (sim: boolean) => void;
  /** The text to search for; empty if the whole list is shown. */
  readonly filtro: string;
  /** Whether the text is an item's number that nobody typed: it comes from a code or from the caller. */
  readonly lido: boolean;
  readonly lerCodigo: () => Promise<void>;
}

/** The search in a list that is on the device, by text or by QR code. */
export function usePesquisaNaLista(procurado?: number): PesquisaNaLista {
  const [escrita] = useState(() => new EscritaLivre(procurado?.toString()));
  const [aberta, definirAberta] = useState(procurado !== undefined);
  const [numero, definirNumero] = useState(procurado?.toString());
  const texto = useTexto(escrita);
  const lido = texto === numero;
  return {
    escrita,
    aberta,
    abrir: (sim) => {
      definirAberta(sim);
      definirNumero(undefined);
      escrita.escrever('');
    },
    filtro: lido || bastaParaPesquisar(texto) ? texto.trim() : '',
    lido,
    lerCodigo: async () => {
      const novo = numeroNoCodigo(await lerQrCode());
      if (!novo) return;
      definirNumero(novo);
      escrita.escrever(novo);
    },
  };
}
