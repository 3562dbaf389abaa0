import { type RefObject, useEffect, useEffectEvent, useState } from 'react';
import type { View } from 'react-native';

const JANELA = '[aria-modal="true"]';
const LISTA_ABERTA = '[role="combobox"][aria-expanded="true"]';

/** The element that had the focus before the first of several dialogs in a row. */
let antesDasCamadas: Element | null = null;

function elementoEmFoco(): Element | null {
  const elemento = document.activeElement === document.body ? null : document.activeElement;
  if (!document.querySelector(JANELA)) antesDasCamadas = elemento;
  return elemento;
}

/** Says whether the element took the focus. It can't if it is gone or behind a dialog. */
function focar(elemento: Element | null): boolean {
  if (!(elemento instanceof HTMLElement)) return false;
  elemento.focus({ preventScroll: true });
  return document.activeElement === elemento;
}

/**
 * Lets Escape close the front dialog or sheet, and moves the focus into it. Afterwards the
 * focus returns to where it was.
 */
export function useCamadaModal(
  camada: RefObject<View | null>,
  naFrente: boolean,
  aoVoltar: () => void,
): void {
  // Remember the focus before the dialog is drawn: one of its fields may take it at once.
  const [anterior] = useState(elementoEmFoco);
  const voltar = useEffectEvent(aoVoltar);
  useEffect(() => {
    const elemento = camada.current as unknown as HTMLElement | null;
    if (!naFrente || !elemento) return;
    if (!elemento.contains(document.activeElement)) focar(elemento);

    const aoTeclar = ({ key, target }: KeyboardEvent) => {
      if (key !== 'Escape') return;
      // A dialog in front of this one, and an open list of suggestions, close themselves.
      const aberta = target instanceof Element ? target.closest(`${JANELA}, ${LISTA_ABERTA}`) : null;
      if (!aberta || aberta === elemento) voltar();
    };
    // Listen before the fields do: they don't pass their keys on.
    document.addEventListener('keydown', aoTeclar, true);
    return () => {
      document.removeEventListener('keydown', aoTeclar, true);
      const atual = document.activeElement;
      // If the answer has opened a field, that field keeps the focus.
      if (atual !== document.body && !elemento.contains(atual)) return;
      if (!focar(anterior)) focar(antesDasCamadas);
    };
  }, [camada, naFrente, anterior]);
}
