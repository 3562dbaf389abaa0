import { useSyncExternalStore } from 'react';
import { DataHora } from '#/base/DataHora';
import { Emissor } from '#/base/Emissor';
import { cicloDeVida } from '#/platform/cicloDeVida';

const INICIO = DataHora.de(1970);

/**
 * Calls its listeners at this interval, and when people come back to the app: phones stop its timers in the background.
 * There is one timer for all, so that they change at the same moment. The agenda, for one, scrolls to the new day and
 * needs the list to have it.
 */
function aCada(segundos: number) {
  const olhadas = new Emissor();
  const olhar = () => olhadas.emitir();
  let parar: (() => void) | undefined;
  const comecar = () => {
    let relogio = setInterval(olhar, segundos * 1000);
    const pararDeOuvir = cicloDeVida.ouvir(() => {
      // iPhones' timers wait for a time of the clock. If people have set that back, they would stand still for as long.
      clearInterval(relogio);
      relogio = setInterval(olhar, segundos * 1000);
      olhar();
    });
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

/**
 * When the current second, minute or day began, on the device's clock. Draws the component anew
 * when the next one begins.
 */
export function useAgora(passo: keyof typeof PASSOS): DataHora {
  const { segundos, ouvir } = PASSOS[passo];
  const passados = useSyncExternalStore(ouvir, () =>
    Math.floor(DataHora.agora().relogio / (segundos * 1000)),
  );
  return INICIO.mais({ segundos: passados * segundos });
}

/** A value that depends on the time. Draws the component anew only when that value changes. */
export const useConformeAHora = <T extends string | number | boolean>(
  passo: keyof typeof PASSOS,
  olhar: (agora: DataHora) => T,
): T => useSyncExternalStore(PASSOS[passo].ouvir, () => olhar(DataHora.agora()));

/** Seconds since 1970, for what is synchronised with a server, such as codes that change. Time zones don't matter. */
export const useSegundoAtual = (): number =>
  useSyncExternalStore(PASSOS.segundo.ouvir, () => Math.floor(Date.now() / 1000));
