import { createContext, useContext } from 'react';
import type { HomeEventosBloc } from './HomeEventosBloc';

export const ContextoDaHome = createContext<HomeEventosBloc | undefined>(undefined);

/** The bloc of the home screen around a component. */
export function useHomeEventos(): HomeEventosBloc {
  const bloc = useContext(ContextoDaHome);
  if (!bloc) throw new Error('Não há HomePage em volta deste componente');
  return bloc;
}
