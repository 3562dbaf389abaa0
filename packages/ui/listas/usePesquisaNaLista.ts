import { useState } from 'react';
import { EscritaLivre } from '#/base/Escrita';
import { useTexto } from '#/base/react';
import { bastaParaPesquisar } from '#/ui/componentes/BarraDePesquisa';
import { lerQrCode } from '#/ui/componentes/lerQrCode';

/** Codes hold addresses, which name what they lead to in one place: "https://host/expense/143/…". */
export const numeroNoCodigo = (codigo: string | undefined): string | undefined => codigo?.split('/')[4];

export interface PesquisaNaLista {
  readonly escrita: EscritaLivre;
  /** Whether somebody searches. */
  readonly aberta: boolean;
  readonly abrir: (sim: boolean) => void;
  /** What the list shall show; empty for all of it. */
  readonly filtro: string;
  /** It is the number of an item, from a code or from what opened the list. */
  readonly lido: boolean;
  readonly lerCodigo: () => Promise<void>;
}

/** What people look for in a list that is on the device: typed, or named by a QR code. */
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
