import { NavigationContainerRefContext } from '@react-navigation/native';
import { useContext, useLayoutEffect, useSyncExternalStore } from 'react';
import { definirLeitorDeRota } from './sobreposicoes';

/** The screens that lie on each other, the front one last; none outside a navigation container. */
export function useRotas(): readonly string[] {
  const navegacao = useContext(NavigationContainerRefContext);
  const lerRotas = () =>
    navegacao
      ?.getRootState()
      ?.routes.map(({ key }) => key)
      .join('\n') ?? '';
  const rotas = useSyncExternalStore(
    (ouvinte) => navegacao?.addListener('state', ouvinte) ?? (() => undefined),
    lerRotas,
  );
  useLayoutEffect(() => {
    definirLeitorDeRota(() => navegacao?.getRootState()?.routes.at(-1)?.key ?? '');
    return () => definirLeitorDeRota(() => '');
  }, [navegacao]);
  return rotas.split('\n');
}
