import { useEffect, useState } from 'react';

/** Lists draw a screenful at once, and a little of what lies beyond it once people have seen that. */
export function useDesenhoDaLista() {
  const [carregada, definirCarregada] = useState(false);
  const [vista, definirVista] = useState(false);
  useEffect(() => {
    if (!carregada) return;
    const relogio = setTimeout(() => definirVista(true), 200);
    return () => clearTimeout(relogio);
  }, [carregada]);
  const desenho = {
    drawDistance: vista ? 400 : 0,
    overrideProps: { initialDrawBatchSize: 8 },
    onLoad: () => definirCarregada(true),
  };
  return { carregada, desenho };
}
