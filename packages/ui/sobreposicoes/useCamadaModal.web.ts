import { type RefObject, useEffect, useEffectEvent, useState } from 'react';
import type { View } from 'react-native';

const JANELA = '[aria-modal="true"]';
const LISTA_ABERTA = '[role="combobox"][aria-expanded="true"]';

/** What had the focus before the first of several layers that follow each other. */
let antesDasCamadas: Element | null = null;

function elementoEmFoco(): Element | null {
  const elemento = document.activeElement === document.body ? null : document.activeElement;
  if (!document.querySelector(JANELA)) antesDasCamadas = elemento;
  return elemento;
}

/** Whether it took the focus; what is gone or behind a dialog can't. */
function focar(elemento: Element | null): boolean {
  if (!(elemento instanceof HTMLElement)) return false;
  elemento.focus({ preventScroll: true });
  return document.activeElement === elemento;
}

/** Gives the front layer the Escape key and the focus, which goes back to where it was. */
export function useCamadaModal(
  camada: RefObject<View | null>,
  naFrente: boolean,
  aoVoltar: () => void,
): void {
  // Before the layer is drawn: one of its fields may take the focus at once.
  const [anterior] = useState(elementoEmFoco);
  const voltar = useEffectEvent(aoVoltar);
  useEffect(() => {
    const elemento = camada.current as unknown as HTMLElement | null;
    if (!naFrente || !elemento) return;
    if (!elemento.contains(document.activeElement)) focar(elemento);

    const aoTeclar = ({ key, target }: KeyboardEvent) => {
      if (key !== 'Escape') return;
      // A window of its own over this one and an open list of suggestions close themselves.
      const aberta = target instanceof Element ? target.closest(`${JANELA}, ${LISTA_ABERTA}`) : null;
      if (!aberta || aberta === elemento) voltar();
    };
    // Before the fields, which keep their keys to themselves.
    document.addEventListener('keydown', aoTeclar, true);
    return () => {
      document.removeEventListener('keydown', aoTeclar, true);
      const atual = document.activeElement;
      // A field that an answer has opened is where people go on.
      if (atual !== document.body && !elemento.contains(atual)) return;
      if (!focar(anterior)) focar(antesDasCamadas);
    };
  }, [camada, naFrente, anterior]);
}
