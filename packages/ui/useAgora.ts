import { useSyncExternalStore } from 'react';
import { DataHora } from '#/base/DataHora';
import { Emissor } from '#/base/Emissor';
import { cicloDeVida } from '#/platform/cicloDeVida';

const INICIO = DataHora.de(1970);

/**
 * Looks at the clock so often, and when people come back to the app: phones stop its timers meanwhile. All hear of it
 * at once: who scrolls to the new day needs the list to have it.
 */
function aCada(segundos: number) {
  const olhadas = new Emissor();
  const olhar = () => olhadas.emitir();
  let parar: (() => void) | undefined;
  const comecar = () => {
    const relogio = setInterval(olhar, segundos * 1000);
    const pararDeOuvir = cicloDeVida.ouvir(olhar);
    return () => {
      clearInterval(relogio);
      pararDeOuvir();
    };
  };
  return (ouvinte: () => void) => {
    const deixar = olhadas.ouvir(ouvinte);
    parar ??= comecar();
    return () => {
      deixar();
      if (olhadas.temOuvintes) return;
      parar?.();
      parar = undefined;
    };
  };
}

const PASSOS = {
  segundo: { segundos: 1, ouvir: aCada(1) },
  minuto: { segundos: 60, ouvir: aCada(5) },
  dia: { segundos: 86_400, ouvir: aCada(30) },
} as const;

/** When the current second, minute or day has begun on the device's clock. What depends on it is drawn anew with the next. */
export function useAgora(passo: keyof typeof PASSOS): DataHora {
  const { segundos, ouvir } = PASSOS[passo];
  const passados = useSyncExternalStore(ouvir, () =>
    Math.floor(DataHora.agora().relogio / (segundos * 1000)),
  );
  return INICIO.mais({ segundos: passados * segundos });
}

/** What follows from the clock, and is told in a plain value. Only when that changes, it is drawn anew. */
export const useConformeAHora = <T extends string | number | boolean>(
  passo: keyof typeof PASSOS,
  olhar: (agora: DataHora) => T,
): T => useSyncExternalStore(PASSOS[passo].ouvir, () => olhar(DataHora.agora()));

/**
 * How many seconds have passed since 1970: for what counts along with a server, whatever the clock on the wall shows.
 */
export const useSegundoAtual = (): number =>
  useSyncExternalStore(PASSOS.segundo.ouvir, () => Math.floor(Date.now() / 1000));
