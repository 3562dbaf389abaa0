import { useEffect, useState } from 'react';
import { ScrollView } from 'react-native';
import { CelulaDaLista } from './CelulaDaLista';

/**
 * How lists scroll, and how much they draw beyond what is in sight. For lists that open at their end, use it as it is:
 * they have their first rows above.
 */
export const DESENHO = {
  drawDistance: 400,
  overrideProps: { initialDrawBatchSize: 8 },
  CellRendererComponent: CelulaDaLista,
  // Otherwise the library animates a scroller that is animated already.
  renderScrollComponent: ScrollView,
  // The list must hear of every frame.
  scrollEventThrottle: 1,
};

/** For all other lists: draws only what is in sight at first, and a little more once people have seen that. */
export function useDesenhoDaLista() {
  const [carregada, definirCarregada] = useState(false);
  const [vista, definirVista] = useState(false);
  useEffect(() => {
    if (!carregada) return;
    const relogio = setTimeout(() => definirVista(true), 200);
    return () => clearTimeout(relogio);
  }, [carregada]);
  return { ...DESENHO, ...(!vista && { drawDistance: 0 }), onLoad: () => definirCarregada(true) };
}
