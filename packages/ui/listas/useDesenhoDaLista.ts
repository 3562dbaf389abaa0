import { useEffect, useState } from 'react';

/** For lists that open at their end: their first screenful lies above where they begin. */
export const DESENHO = { drawDistance: 400, overrideProps: { initialDrawBatchSize: 8 } };

/** The others draw a screenful at once, and a little of what lies beyond it once people have seen that. */
export function useDesenhoDaLista() {
  const [carregada, definirCarregada] = useState(false);
  const [vista, definirVista] = useState(false);
  useEffect(() => {
    if (!carregada) return;
    const relogio = setTimeout(() => definirVista(true), 200);
    return () => clearTimeout(relogio);
  }, [carregada]);
  const desenho = {
    ...DESENHO,
    ...(!vista && { drawDistance: 0 }),
    onLoad: () => definirCarregada(true),
  };
  return { carregada, desenho };
}
