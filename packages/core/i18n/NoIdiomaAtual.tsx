import { Fragment, type ReactNode } from 'react';
import { useBloc } from '#/base/react';
import { InternacionalizacaoBloc } from './InternacionalizacaoBloc';
import { idiomaEmUso } from './traducoes';

/**
 * Makes a screen anew when the language changes, so that no part of it keeps an old text. It belongs around
 * each screen, inside the navigator: people stay where they are.
 */
export function NoIdiomaAtual({ children }: { readonly children: ReactNode }) {
  useBloc(InternacionalizacaoBloc);
  return <Fragment key={idiomaEmUso()}>{children}</Fragment>;
}
