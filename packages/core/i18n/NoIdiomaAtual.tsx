import { Fragment, type ReactNode, useEffect, useSyncExternalStore } from 'react';
import { useDoEscopo } from '#/base/react';
import { definirIdiomaDaPagina } from '#/platform/idiomaDaPagina';
import { InternacionalizacaoBloc } from './InternacionalizacaoBloc';
import { idiomaEmUso } from './traducoes';

/**
 * Makes a screen anew when the language changes, so that no part of it keeps an old text. It belongs around
 * each screen, inside the navigator: people stay where they are.
 */
export function NoIdiomaAtual({ children }: { readonly children: ReactNode }) {
  const idioma = useSyncExternalStore(useDoEscopo(InternacionalizacaoBloc).ouvir, idiomaEmUso);
  useEffect(() => definirIdiomaDaPagina(idioma), [idioma]);
  return <Fragment key={idioma}>{children}</Fragment>;
}
